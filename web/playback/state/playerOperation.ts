import { createAppAsyncThunk } from '../../core/store/createAppAsyncThunk';
import type { RootState } from '../../core/store/rootState';
import type { AppDispatch } from '../../core/store/storeTypes';

export type PlayerApi = {
  getState: () => RootState;
  dispatch: AppDispatch;
  /** Ends the operation here when its outcome is not wanted any more. */
  throwIfAborted: () => void;
};

/**
 * An operation whose outcome counts only until the player begins something else: another start,
 * another zone, or nobody is signed in any more. Then it ends as aborted and changes nothing.
 */
export const createPlayerOperation = <Result, Request = void>(
  name: string,
  run: (request: Request, api: PlayerApi) => Promise<Result>,
  options?: { condition?: (request: Request, api: { getState: () => RootState }) => boolean },
) =>
  createAppAsyncThunk(
    `player/${name}`,
    (request: Request, { getState, dispatch }) => {
      const { startNumber } = getState().player;
      const throwIfAborted = () => {
        if (getState().player.startNumber === startNumber) return;
        throw new DOMException('The player has begun something else', 'AbortError');
      };
      return run(request, { getState, dispatch, throwIfAborted }).finally(throwIfAborted);
    },
    options,
  );
