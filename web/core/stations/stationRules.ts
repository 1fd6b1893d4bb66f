import type { User } from '../auth/authTypes';
import { canPlayExplicit } from '../tracks/trackRules';
import type { TrackQuery } from '../tracks/trackTypes';
import type { Station } from './stationTypes';

const CREATION_ERRORS: Record<string, string> = {
  E_EMPTY_PLAYLIST: 'The playlist has no tracks',
  E_PLAYLIST_NOT_FOUND: 'Playlist not found',
  E_TRACK_NOT_FOUND: 'Track not found',
};

/** Key of the text that tells why no station could be made. */
export function stationCreationErrorMessage(error: unknown) {
  // A rejected operation gives a plain record instead of the error; both carry the service's code.
  const code = typeof error === 'object' && error && 'code' in error ? String(error.code) : '';
  return CREATION_ERRORS[code] ?? 'Failed to create station';
}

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
