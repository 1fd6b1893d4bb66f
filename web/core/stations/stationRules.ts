import type { User } from '../auth/authTypes';
import { ApiError } from '../service/apiError';
import { canPlayExplicit } from '../tracks/trackRules';
import type { TrackQuery } from '../tracks/trackTypes';
import type { Station } from './stationTypes';

const CREATION_ERRORS: Record<string, string> = {
  E_EMPTY_PLAYLIST: 'The playlist has no tracks',
  E_PLAYLIST_NOT_FOUND: 'Playlist not found',
  E_TRACK_NOT_FOUND: 'Track not found',
};

/** Text key that explains why a station could not be created. */
export const stationCreationErrorMessage = (error: unknown) =>
  CREATION_ERRORS[(error instanceof ApiError && error.code) || ''] ?? 'Failed to create station';

/** The query for a sample of a station's tracks. */
export function buildStationRecommendationParams(
  { bpmRange, genres, languages, targetGroup, instrumentalOnly }: Station,
  user: User | null,
  limit = 30,
): TrackQuery {
  return {
    limit,
    isRandom: true,
    noArtistRepetition: true,
    bpmRange,
    genres,
    styles: targetGroup.styles,
    ...(instrumentalOnly ? { isInstrumental: true } : { languages }),
    ...(canPlayExplicit(user) ? {} : { explicit: false }),
  };
}
