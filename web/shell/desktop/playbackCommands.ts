import { hasPermission } from '../../core/auth/permissions';
import type { AppThunk } from '../../core/storeTypes';
import { applyLikeBanChange } from '../../playback/likeBan/likeBanOperations';
import { playerActions } from '../../playback/playerActions';
import { isRemotePlaybackActive } from '../../playback/playerSelectors';
import { readPlayerTime } from './desktopState';

// What the host's menus, the tray and the mini player ask of the player.

const SEEK_STEP_SECONDS = 10;

export const playOrPause = (): AppThunk => (dispatch, getState) => {
  void dispatch(getState().player.playing ? playerActions.setPause() : playerActions.resumePlaying());
};

export const playNext = (): AppThunk => dispatch => void dispatch(playerActions.nextTrack());
export const playPrevious = (): AppThunk => dispatch => void dispatch(playerActions.previousTrack());

export const changeVolume =
  (step: number): AppThunk =>
  (dispatch, getState) => {
    const volume = Math.min(1, Math.max(0, getState().player.volume + step));
    // 0.1 + 0.2 is a little more than 0.3.
    void dispatch(playerActions.setVolume({ volume: Math.round(volume * 100) / 100 }));
  };

const seekTo =
  (time: number): AppThunk =>
  (dispatch, getState) => {
    // An outside device can't be told to seek.
    if (!isRemotePlaybackActive(getState())) dispatch(playerActions.setTime({ time, shouldSeek: true }));
  };

const seekBy =
  (seconds: number): AppThunk =>
  (dispatch, getState) => {
    const { currentTime, duration } = readPlayerTime(getState());
    if (duration) dispatch(seekTo(Math.min(duration, Math.max(0, currentTime + seconds))));
  };

export const seekForward = () => seekBy(SEEK_STEP_SECONDS);
export const seekBackward = () => seekBy(-SEEK_STEP_SECONDS);

/** The host passes on whatever the mini player's window sent. */
export const runMiniCommand =
  (command: string, value?: unknown): AppThunk =>
  (dispatch, getState) => {
    const isNumber = typeof value === 'number' && Number.isFinite(value);
    if (command === 'play-pause') dispatch(playOrPause());
    else if (command === 'next') dispatch(playNext());
    else if (command === 'previous') dispatch(playPrevious());
    else if (command === 'volume' && isNumber) void dispatch(playerActions.setVolume({ volume: value }));
    else if (command === 'seek' && isNumber) dispatch(seekTo(value));
    else if (command === 'like' || command === 'unlike' || command === 'ban' || command === 'unban') {
      const isLike = command === 'like' || command === 'unlike';
      const isAllowed = getState().auth.user && hasPermission(isLike ? 'track:like' : 'track:ban');
      // The next state record shows the mini player what became of it.
      if (isAllowed && typeof value === 'string' && value)
        dispatch(applyLikeBanChange(value, command)).catch(() => {});
    }
  };
