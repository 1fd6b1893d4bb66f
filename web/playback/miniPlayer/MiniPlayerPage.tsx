/*
 * Mirrors the playback state of the main window into this window's store and sends button presses
 * back. State comes in through `miniPlayer.onState`, and `followMainWindow` spreads it over zone,
 * network, player, language, likes and bans, where `MiniPlayerContent` reads it. Presses go out
 * through `CONTROLS`, which reaches the buttons by context.
 */
import { useEffect } from 'react';
import type { MiniPlayerState } from '../../../src/bridgeTypes';
import { languageActions } from '../../core/auth/languageSlice';
import { bannedSongsActions } from '../../core/library/bannedSongsSlice';
import { likedSongsActions } from '../../core/library/likedSongsSlice';
import { setServiceUnreachable } from '../../core/service/network';
import { useAppDispatch } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import type { Track } from '../../core/tracks/trackTypes';
import { currentZoneChosen } from '../../core/zones/zonesActions';
import { PlaybackControlsContext } from '../controls/playbackControlsContext';
import { syncFromMiniPlayer } from '../state/playerChanges';
import { MiniPlayerContent } from './MiniPlayerContent';

/** The buttons command the main window, which makes the sound. */
const CONTROLS = {
  isMiniPlayer: true,
  onNext: () => window.miniPlayer?.next(),
  onPrevious: () => window.miniPlayer?.previous(),
  onPlayPause: () => window.miniPlayer?.playPause(),
};

/**
 * A message without a zone, language, offline flag or mark leaves that part of the store alone.
 * The flag and the marks are compared with `undefined`, because `false` is news too: it takes back
 * a like or a ban.
 */
const followMainWindow =
  (state: MiniPlayerState<Track>): AppThunk =>
  dispatch => {
    const { zone } = state;
    // `...zone` comes last, so what the main window sends replaces these fill-in values.
    if (zone)
      dispatch(currentZoneChosen({ _id: zone.id, name: '', active: true, isStreaming: false, ...zone }));
    if (state.isOffline !== undefined) setServiceUnreachable(state.isOffline);
    dispatch(syncFromMiniPlayer(state));
    const { currentTrack, language, isTrackLiked: liked, isTrackBanned: banned } = state;
    if (language) dispatch(languageActions.setLanguage({ language }));
    const trackId = currentTrack?.id;
    // The marks are stored by track id, so without a track there is nothing to store them under.
    if (!trackId) return;
    if (liked !== undefined) dispatch(likedSongsActions.setTrackLiked({ trackId, liked }));
    if (banned !== undefined) dispatch(bannedSongsActions.setTrackBanned({ trackId, banned }));
  };

/** The mini player of the desktop application. It shows what the main window sends. */
export function MiniPlayerPage() {
  const dispatch = useAppDispatch();
  useEffect(() => {
    const { miniPlayer } = window;
    // The host passes on the track from the main window unchanged.
    miniPlayer?.onState((_, state) => dispatch(followMainWindow(state as MiniPlayerState<Track>)));
    // Comes after `onState`, so that the listener is in place before the host can answer.
    miniPlayer?.ready();
    return () => miniPlayer?.removeListeners();
  }, [dispatch]);

  return (
    <PlaybackControlsContext value={CONTROLS}>
      <MiniPlayerContent isDesktopWindow />
    </PlaybackControlsContext>
  );
}
