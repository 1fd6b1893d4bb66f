import type { AppThunk } from '../../core/store/storeTypes';

/** What fills the queue now: a start, a change of zone, a refill. Never two of them at a time. */
let filling: { startNumber: number; run: Promise<unknown> } | undefined;

export const fillQueueBy =
  (run: Promise<unknown>): AppThunk<Promise<unknown>> =>
  (_, getState) => {
    const { startNumber } = getState().player;
    const own = {
      startNumber,
      run: run.finally(() => {
        if (filling === own) filling = undefined;
      }),
    };
    filling = own;
    return own.run;
  };

/** What fills the queue already, if anything does. */
export const findFilling = (): AppThunk<Promise<unknown> | undefined> => (_, getState) =>
  filling?.startNumber === getState().player.startNumber ? filling.run : undefined;

export const fillQueueOnce =
  (begin: () => Promise<unknown>): AppThunk<Promise<unknown>> =>
  dispatch =>
    dispatch(findFilling()) ?? dispatch(fillQueueBy(begin()));
