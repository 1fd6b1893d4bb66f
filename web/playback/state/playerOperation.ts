import { createAppAsyncThunk } from '../../core/store/createAppAsyncThunk';
import type { RootState } from '../../core/store/rootState';
import type { AppDispatch, AppThunk } from '../../core/store/storeTypes';
import { moveAsked } from './playerChanges';

export type PlayerApi = {
  getState: () => RootState;
  dispatch: AppDispatch;
  /** Ends the operation here when its outcome is not wanted any more. */
  assertWanted: () => void;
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
      const assertWanted = () => {
        if (getState().player.startNumber === startNumber) return;
        throw new DOMException('The player has begun something else', 'AbortError');
      };
      return run(request, { getState, dispatch, assertWanted }).finally(assertWanted);
    },
    options,
  );

let lastTurn: Promise<unknown> = Promise.resolve();

/** A start waits for nothing; moves that are asked for after it wait for its queue. */
export function beginTurn<Run extends Promise<unknown>>(run: Run): Run {
  lastTurn = run.catch(() => {});
  return run;
}

let announceMove = () => {};

/** Ends when the next move is asked for: one that merely waits gives way to it. */
export const nextMove = () =>
  new Promise<void>(resolve => {
    announceMove = resolve;
  });

/**
 * Moves through the queue take turns: each reads the queue that the one before has left. One that may lead
 * nowhere lets others wait.
 */
export const takeTurn =
  (move: AppThunk<Promise<unknown>>, leadsOn = true): AppThunk<Promise<unknown>> =>
  (dispatch, getState) => {
    dispatch(moveAsked());
    if (leadsOn) announceMove();
    const { startNumber } = getState().player;
    return beginTurn(
      lastTurn.then(() => (getState().player.startNumber === startNumber ? dispatch(move) : undefined)),
    );
  };
