import type { AppThunk } from '../core/storeTypes';
import type { Track } from '../core/tracks/trackTypes';
import type { PlayRequest } from './playerTypes';

const notBuiltYet =
  (...request: unknown[]): AppThunk<Promise<unknown>> =>
  () =>
    Promise.reject(new Error(`Not built yet: ${request.join()}`));

export const playContext = (request: PlayRequest & { previewTrack?: Track }) => notBuiltYet(request);
export const playTrackPreview = (track: Track) => notBuiltYet(track);
export const playExternalTrackPreview = (track: Track) => notBuiltYet(track);
