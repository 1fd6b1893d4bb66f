/*
 * Decides what a play button starts: a preview of one track or music for the zone. A given preview
 * track comes first, then an external song at the requested index; all else goes to
 * `startPlayingContext`.
 */
import type { AppThunk } from '../../core/store/storeTypes';
import { isExternalTrack } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import { playExternalTrackPreview, playTrackPreview } from '../previews/previewOperations';
import type { PlayRequest } from '../state/playerTypes';
import { startPlayingContext } from './startOperations';
import { findRefusal, tellObstacle } from './tellObstacle';

/**
 * Checks the obstacles before running the preview. If there is one, the user is told and nothing
 * plays.
 */
const preview =
  (track: Track, run: (track: Track) => AppThunk<Promise<void>>): AppThunk<Promise<unknown>> =>
  async (dispatch, getState) => {
    const refusal = findRefusal(getState(), track, null);
    if (refusal) tellObstacle(refusal);
    else await dispatch(run(track));
  };

/** What play buttons ask for: a preview, or music for the zone. */
export const playContext =
  ({ previewTrack, ...request }: PlayRequest & { previewTrack?: Track }): AppThunk<Promise<unknown>> =>
  dispatch => {
    if (previewTrack) return dispatch(preview(previewTrack, playTrackPreview));
    // Without an index the first song counts. Requests without songs skip this check.
    const song = request.songs?.[request.index ?? 0];
    if (song && isExternalTrack(song)) return dispatch(preview(song, playExternalTrackPreview));
    return dispatch(startPlayingContext(request));
  };
