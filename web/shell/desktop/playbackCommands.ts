import { hasPermission } from '../../core/auth/permissions';
import type { AppThunk } from '../../core/store/storeTypes';
import { applyLikeBanChange } from '../../playback/likeBan/likeBanOperations';
import { setVolume } from '../../playback/commands/commandOperations';
import {
  playOrPause,
  seekBy,
  seekTo,
  skipToNext,
  skipToPrevious,
} from '../../playback/commands/systemCommands';

// The commands of the host's menus, the tray and the mini player.

const SEEK_STEP_SECONDS = 10;

export const playNext = (): AppThunk => dispatch => void dispatch(skipToNext());
export const playPrevious = (): AppThunk => dispatch => void dispatch(skipToPrevious());

export const seekForward = () => seekBy(SEEK_STEP_SECONDS);
export const seekBackward = () => seekBy(-SEEK_STEP_SECONDS);

/** The host forwards `value` from the mini player's window unchecked. */
export const runMiniCommand =
  (command: string, value?: unknown): AppThunk =>
  (dispatch, getState) => {
    const isNumber = typeof value === 'number' && Number.isFinite(value);
    if (command === 'play-pause') dispatch(playOrPause());
    else if (command === 'next') dispatch(playNext());
    else if (command === 'previous') dispatch(playPrevious());
    else if (command === 'volume' && isNumber) void dispatch(setVolume({ volume: value }));
    else if (command === 'seek' && isNumber) dispatch(seekTo(value));
    else if (command === 'like' || command === 'unlike' || command === 'ban' || command === 'unban') {
      const isLike = command === 'like' || command === 'unlike';
      const { currentTrack } = getState().player;
      const isAllowed = getState().auth.user && hasPermission(isLike ? 'track:like' : 'track:ban');
      // Errors are ignored, because the next update shows the old state in the mini player again.
      if (isAllowed && typeof value === 'string' && value)
        dispatch(
          applyLikeBanChange(currentTrack?.id === value ? currentTrack : { id: value }, command),
        ).catch(() => {});
    }
  };
