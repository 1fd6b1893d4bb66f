import type { User } from '../auth/authTypes';
import { isGranted } from '../auth/permissions';
import type { Track } from './trackTypes';

export const EXPLICIT_PLAY_PERMISSION = 'track:explicit:play';
export const PLAYLIST_EXPLICIT_OVERRIDE_PERMISSION = 'playlist:explicit:override';

/** Outside catalogues use ids of exactly 22 letters and digits; the service can't play those. */
export const isInternalTrackId = (id: string | null | undefined) =>
  typeof id === 'string' && id.trim() !== '' && !/^[A-Za-z0-9]{22}$/.test(id);

type TaggedTrack = Partial<Pick<Track, 'isExplicit' | 'genreTags'>>;

export const isExplicitTrack = ({ isExplicit, genreTags }: TaggedTrack) =>
  isExplicit === true || Boolean(genreTags?.includes('explicit'));

type GenreTags = Partial<Pick<Track, 'genreTags' | 'genres'>> & { genresTags?: string[] };

/** Records name them in one of three ways. */
export const getTrackGenreTags = ({ genreTags, genresTags, genres }: GenreTags): string[] =>
  [genreTags, genresTags, genres].find(tags => tags && tags.length > 0) ?? [];

type RightsHolder = Pick<User, 'permissions' | 'role'> | null | undefined;

export const canPlayExplicit = (user: RightsHolder) => isGranted(user, EXPLICIT_PLAY_PERMISSION);

export function canOverridePlaylistExplicit(user: RightsHolder) {
  if (!user || !canPlayExplicit(user)) return false;
  const isBound = user.role === 'location' || user.role === 'location-admin';
  return !isBound || isGranted(user, PLAYLIST_EXPLICIT_OVERRIDE_PERMISSION);
}

export const filterExplicitForUser = <T extends TaggedTrack>(tracks: T[], user: RightsHolder) =>
  canPlayExplicit(user) ? tracks : tracks.filter(track => !isExplicitTrack(track));
