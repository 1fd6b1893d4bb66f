import { createAppAsyncThunk } from '../core/createAppAsyncThunk';
import type { RootState } from '../core/rootState';
import type { AppDispatch, AppThunk } from '../core/storeTypes';

type PlayerApi = { getState: () => RootState; dispatch: AppDispatch };

/**
 * An operation of the player that ends as aborted, which changes nothing, when the player has begun
 * something else meanwhile: another start, another zone, or nobody is signed in any more.
 */
export function createPlayerOperation<Result, Request = void>(
  name: string,
  run: (request: Request, api: PlayerApi) => Promise<Result>,
  condition?: (request: Request, api: { getState: () => RootState }) => boolean,
) {
  return createAppAsyncThunk(
    `player/${name}`,
    (request: Request, { getState, dispatch }) => {
      const { generation } = getState().player;
      return run(request, { getState, dispatch }).finally(() => {
        if (getState().player.generation !== generation) {
          throw new DOMException('The player has begun something else', 'AbortError');
        }
      });
    },
    { condition },
  );
}

let lastTurn: Promise<unknown> = Promise.resolve();

/** Starts and initialisations do not wait for anything; what is pressed after them waits for them. */
export function beginAtOnce<Run extends Promise<unknown>>(run: Run): Run {
  lastTurn = run;
  return run;
}

/** Moves through the queue take turns: each reads the queue that the one before has left. */
export const takeTurn =
  <Outcome>(move: () => AppThunk<Promise<Outcome>>): AppThunk<Promise<Outcome | undefined>> =>
  (dispatch, getState) => {
    const { generation } = getState().player;
    const turn = lastTurn.then(() =>
      getState().player.generation === generation ? dispatch(move()) : undefined,
    );
    lastTurn = turn;
    return turn;
  };
