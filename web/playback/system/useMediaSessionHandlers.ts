import { useEffect } from 'react';
import { assetUrl } from '../../core/config';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import type { Track } from '../../core/tracks/trackTypes';
import { resumePlaying, setPause } from '../commands/commandOperations';
import { clamp } from '../state/playerStateRules';
import { seekBy, seekTo, skipToNext, skipToPrevious } from '../commands/systemCommands';

const MEDIA_SESSION_SEEK_S = 10;
const MEDIA_METADATA_DELAY_MS = 1_000;
const MEDIA_POSITION_INTERVAL_MS = 1_000;

/**
 * These handlers are never removed. Without handlers, the browser would react to media keys itself, and after a
 * sign-out resume the last user's music.
 */
const installHandlers = (): AppThunk => (dispatch, getState) => {
  const answer = (action: MediaSessionAction, run: (details: MediaSessionActionDetails) => unknown) =>
    navigator.mediaSession.setActionHandler(action, details => {
      if (getState().auth.user) run(details);
    });
  answer('play', () => dispatch(resumePlaying()));
  answer('pause', () => dispatch(setPause()));
  answer('previoustrack', () => dispatch(skipToPrevious()));
  answer('nexttrack', () => dispatch(skipToNext()));
  answer('seekto', ({ seekTime = NaN }) => dispatch(seekTo(seekTime)));
  answer('seekforward', ({ seekOffset = MEDIA_SESSION_SEEK_S }) => dispatch(seekBy(seekOffset)));
  answer('seekbackward', ({ seekOffset = MEDIA_SESSION_SEEK_S }) => dispatch(seekBy(-seekOffset)));
};

const toMetadata = ({ title, artistName, coverImage }: Track) =>
  new MediaMetadata({
    title: title || 'Orvalia',
    artist: artistName,
    artwork: [
      {
        src: coverImage || assetUrl('icons/icon-512x512.png'),
        sizes: '512x512',
        type: coverImage ? 'image/jpeg' : 'image/png',
      },
    ],
  });

const showCurrentTrack = (): AppThunk => (_, getState) => {
  const { currentTrack } = getState().player;
  if (currentTrack) navigator.mediaSession.metadata = toMetadata(currentTrack);
};

const reportPosition = (): AppThunk => (_, getState) => {
  const { duration, currentTime } = getState().player;
  if (!Number.isFinite(duration) || duration <= 0) return;
  try {
    navigator.mediaSession.setPositionState({
      duration,
      playbackRate: 1,
      position: clamp(currentTime, duration),
    });
  } catch {
    // An error only means that the system's media panel shows no position.
  }
};

/** Connects the system's media panel and media keys with the player. */
export function useMediaSessionHandlers(): void {
  const dispatch = useAppDispatch();
  const isActive = useAppSelector(({ auth }) => auth.user !== null) && 'mediaSession' in navigator;
  const trackId = useAppSelector(({ player }) => player.currentTrack?.id);
  const isPlaying = useAppSelector(({ player }) => player.playing);

  useEffect(() => {
    if (!isActive) return;
    dispatch(installHandlers());
    // After a sign-out, the next user must not see the last track.
    return () => {
      navigator.mediaSession.metadata = null;
    };
  }, [dispatch, isActive]);

  useEffect(() => {
    if (!isActive || !trackId) return;
    // When a new sound starts, the browser shows the page's title. The delay lets the track replace it.
    const timer = setTimeout(() => dispatch(showCurrentTrack()), MEDIA_METADATA_DELAY_MS);
    return () => clearTimeout(timer);
  }, [dispatch, isActive, trackId]);

  useEffect(() => {
    if (!isActive || !isPlaying) return;
    dispatch(reportPosition());
    const timer = setInterval(() => dispatch(reportPosition()), MEDIA_POSITION_INTERVAL_MS);
    return () => clearInterval(timer);
  }, [dispatch, isActive, isPlaying, trackId]);
}
