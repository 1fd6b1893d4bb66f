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

/** Key of the text that tells why no station could be made. */
export const stationCreationErrorMessage = (error: unknown) =>
  CREATION_ERRORS[(error instanceof ApiError && error.code) || ''] ?? 'Failed to create station';

/** Asks for a sample of what a station plays. */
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
