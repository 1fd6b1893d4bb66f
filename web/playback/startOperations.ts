import type { Zone } from '../core/zones/zoneTypes';
import type { AppThunk } from '../core/storeTypes';
import type { PlayRequest } from './playerTypes';

const notBuiltYet =
  (...request: unknown[]): AppThunk<Promise<unknown>> =>
  () =>
    Promise.reject(new Error(`Not built yet: ${request.join()}`));

export const startPlayingContext = (request: PlayRequest) => notBuiltYet(request);
export const initializePlayerFromZone = (zone: Zone) => notBuiltYet(zone);
