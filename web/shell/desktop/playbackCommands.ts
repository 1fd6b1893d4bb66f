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

// What the host's menus, the tray and the mini player ask of the player.

const SEEK_STEP_SECONDS = 10;

export const playNext = (): AppThunk => dispatch => void dispatch(skipToNext());
export const playPrevious = (): AppThunk => dispatch => void dispatch(skipToPrevious());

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
    else if (command === 'volume' && isNumber) void dispatch(setVolume({ volume: value }));
    else if (command === 'seek' && isNumber) dispatch(seekTo(value));
    else if (command === 'like' || command === 'unlike' || command === 'ban' || command === 'unban') {
      const isLike = command === 'like' || command === 'unlike';
      const { currentTrack } = getState().player;
      const isAllowed = getState().auth.user && hasPermission(isLike ? 'track:like' : 'track:ban');
      // The next state record shows the mini player what became of it.
      if (isAllowed && typeof value === 'string' && value)
        dispatch(
          applyLikeBanChange(currentTrack?.id === value ? currentTrack : { id: value }, command),
        ).catch(() => {});
    }
  };
