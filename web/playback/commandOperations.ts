import type { AppThunk } from '../core/storeTypes';
import type { RemoteCrossfade } from './playerTypes';

const notBuiltYet =
  (...request: unknown[]): AppThunk<Promise<unknown>> =>
  () =>
    Promise.reject(new Error(`Not built yet: ${request.join()}`));

export const setPause = () => notBuiltYet();
export const resumePlaying = () => notBuiltYet();
export const setVolume = (change: { volume: number }) => notBuiltYet(change);
export const toggleMute = () => notBuiltYet();
export const setRemoteCrossfade = (crossfade: RemoteCrossfade) => notBuiltYet(crossfade);
