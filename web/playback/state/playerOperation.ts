import { createAppAsyncThunk } from '../../core/store/createAppAsyncThunk';
import type { RootState } from '../../core/store/rootState';
import type { AppDispatch } from '../../core/store/storeTypes';

export type PlayerApi = {
  getState: () => RootState;
  dispatch: AppDispatch;
  /** Throws an `AbortError` if the player has started something else since the operation began. */
  throwIfAborted: () => void;
};

/**
 * Creates an async thunk that ends as aborted if the user starts other music, changes the zone or signs out meanwhile.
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
