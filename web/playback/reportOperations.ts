import type { AppThunk } from '../core/storeTypes';

const notBuiltYet =
  (...request: unknown[]): AppThunk<Promise<unknown>> =>
  () =>
    Promise.reject(new Error(`Not built yet: ${request.join()}`));

export const increaseTime = () => notBuiltYet();
