import { isExternalTrack } from '../../core/search/searchRules';
import type { AppThunk } from '../../core/storeTypes';
import type { Track } from '../../core/tracks/trackTypes';
import { playExternalTrackPreview, playTrackPreview } from '../previews/previewOperations';
import type { PlayRequest } from '../state/playerTypes';
import { startPlayingContext } from './startOperations';

/** What play buttons ask for: a preview, or music for the zone. */
export const playContext =
  ({ previewTrack, ...request }: PlayRequest & { previewTrack?: Track }): AppThunk<Promise<unknown>> =>
  dispatch => {
    if (previewTrack) return dispatch(playTrackPreview(previewTrack));
    const song = request.songs?.[request.index ?? 0];
    if (song && isExternalTrack(song)) return dispatch(playExternalTrackPreview(song));
    return dispatch(startPlayingContext(request));
  };
