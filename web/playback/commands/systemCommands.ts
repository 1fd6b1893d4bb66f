import type { AppThunk } from '../../core/store/storeTypes';
import { selectNextLock, selectPreviousLock } from '../controls/controlSelectors';
import { nextTrack, previousTrack } from '../queue/queueOperations';
import { resumePlaying, setPause, setVolume } from './commandOperations';
import { setTime } from '../state/playerChanges';
import { isRemotePlaybackActive, selectIsPlayingOrLoading } from '../state/playerSelectors';
import { clamp } from '../state/playerStateRules';

// Commands of keyboard shortcuts, menus and the system's media controls.

export const playOrPause = (): AppThunk<Promise<unknown>> => (dispatch, getState) =>
  dispatch(selectIsPlayingOrLoading(getState()) ? setPause() : resumePlaying());

/** Does nothing during the last track, so that it plays to its end. */
export const skipToNext = (): AppThunk<Promise<unknown>> => async (dispatch, getState) => {
  if (selectNextLock(getState()) === null) await dispatch(nextTrack());
};

export const skipToPrevious = (): AppThunk<Promise<unknown>> => async (dispatch, getState) => {
  if (selectPreviousLock(getState()) === null) await dispatch(previousTrack());
};

/** `time` is the new position in the track, in seconds. */
export const seekTo =
  (time: number): AppThunk =>
  (dispatch, getState) => {
    const { duration } = getState().player;
    // Devices can't seek.
    if (!Number.isFinite(time) || !duration || isRemotePlaybackActive(getState())) return;
    dispatch(setTime({ time: clamp(time, duration), shouldSeek: true }));
  };

export const seekBy =
  (seconds: number): AppThunk =>
  (dispatch, getState) =>
    dispatch(seekTo(getState().player.currentTime + seconds));

export const changeVolume =
  (step: number): AppThunk =>
  (dispatch, getState) => {
    const volume = clamp(getState().player.volume + step, 1);
    // Rounded, because 0.1 + 0.2 is 0.30000000000000004.
    void dispatch(setVolume({ volume: Math.round(volume * 100) / 100 }));
  };
