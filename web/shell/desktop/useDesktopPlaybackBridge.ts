/*
 * Joins the store and the desktop host in both directions. Outward, selectors watch parts of the
 * state and effects send a part once it has changed, with the playback time on its own path
 * because it changes far more often. Inward, the host's events are turned into dispatched actions
 * while a user is signed in. Both host objects may be absent, and then nothing is sent or
 * registered.
 */
import { useEffect } from 'react';
import { isOffline, useIsOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { reuseEqual } from '../../core/store/reuseEqual';
import type { AppThunk } from '../../core/store/storeTypes';
import { uiActions } from '../../core/ui/uiActions';
import { changeVolume, playOrPause } from '../../playback/commands/systemCommands';
import {
  readPlayerTime,
  selectDesktopAuthState,
  selectDesktopTrackState,
  selectMiniPlayerState,
} from './desktopState';
import { playNext, playPrevious, runMiniCommand, seekBackward, seekForward } from './playbackCommands';

const VOLUME_STEP = 0.1;

/** Objects in the store are often replaced by equal ones. Only real changes are sent to the host. */
const isEqual = (one: unknown, other: unknown) => reuseEqual(one, other) === one;

/**
 * Reads the store when it runs, so a mini player that has just opened gets the current values and
 * not those of the last render.
 */
const sendWholeState = (): AppThunk => (_, getState) => {
  window.miniPlayer?.syncState({
    ...selectMiniPlayerState(getState()),
    ...readPlayerTime(getState()),
    isOffline: isOffline(),
  });
};

const sendTime = (): AppThunk => (_, getState) => window.miniPlayer?.syncState(readPlayerTime(getState()));

/** Sends the player's state to the host's menus and the mini player, and runs their commands. */
export function useDesktopPlaybackBridge() {
  useReports();
  useTimeReports();
  useCommands();
}

function useReports() {
  const language = useAppSelector(state => state.language.language);
  const authState = useAppSelector(selectDesktopAuthState, isEqual);
  const token = useAppSelector(({ auth }) => auth.tokenData?.token);
  const isPlaying = useAppSelector(({ player }) => player.playing);
  const trackState = useAppSelector(selectDesktopTrackState, isEqual);
  // The selector returns a new object each time. With isEqual the hook keeps the previous one
  // while the content is equal, so the effect that depends on it does not run again.
  const miniState = useAppSelector(selectMiniPlayerState, isEqual);
  const isOfflineNow = useIsOffline();

  useEffect(() => window.desktopPlayback?.setLanguage(language), [language]);
  // Also after a token refresh: the host then writes the new session to disk.
  useEffect(() => window.desktopPlayback?.setAuthState(authState), [authState, token]);
  useEffect(() => window.desktopPlayback?.setPlaying(isPlaying), [isPlaying]);
  useEffect(() => window.desktopPlayback?.setTrackState(trackState), [trackState]);
  useEffect(
    () => window.miniPlayer?.syncState({ ...miniState, isOffline: isOfflineNow }),
    [miniState, isOfflineNow],
  );
}

function useTimeReports() {
  const dispatch = useAppDispatch();
  // Rounding down limits the reports during playback to one per second: 12.2 and 12.9 both give
  // 12, and 13.0 causes the next.
  const second = useAppSelector(({ player }) => Math.floor(player.currentTime));
  const duration = useAppSelector(({ player }) => player.duration);
  const isPlaying = useAppSelector(({ player }) => player.playing);

  // isPlaying is listed although sendTime does not take it: pausing at 12.7 then sends 12.7, where
  // the last report was made when the second became 12.
  useEffect(() => dispatch(sendTime()), [dispatch, second, duration, isPlaying]);
  useEffect(() => window.desktopPlayback?.onMiniOpened(() => dispatch(sendWholeState())), [dispatch]);
}

function useCommands() {
  const dispatch = useAppDispatch();
  const isSignedIn = useAppSelector(({ auth }) => auth.user !== null);

  useEffect(() => {
    const host = window.desktopPlayback;
    if (!host || !isSignedIn) return undefined;
    const stops = [
      host.onPlayPause(() => dispatch(playOrPause())),
      host.onNext(() => dispatch(playNext())),
      host.onPrevious(() => dispatch(playPrevious())),
      host.onVolumeUp(() => dispatch(changeVolume(VOLUME_STEP))),
      host.onVolumeDown(() => dispatch(changeVolume(-VOLUME_STEP))),
      host.onSeekForward(() => dispatch(seekForward())),
      host.onSeekBackward(() => dispatch(seekBackward())),
      host.onToggleQueue(() => dispatch(uiActions.toggleQueue())),
      host.onMiniCmd((_, command, value) => dispatch(runMiniCommand(command, value))),
    ];
    // Without this, signing out and in again would leave two listeners, and one press of next
    // would skip twice.
    return () => stops.forEach(stop => stop());
  }, [dispatch, isSignedIn]);
}
