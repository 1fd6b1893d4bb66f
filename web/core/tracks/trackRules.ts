import type { User } from '../auth/authTypes';
import { isGranted } from '../auth/permissions';
import type { Track } from './trackTypes';

export const EXPLICIT_PLAY_PERMISSION = 'track:explicit:play';
export const PLAYLIST_EXPLICIT_OVERRIDE_PERMISSION = 'playlist:explicit:override';

/** Other catalogues have ids of exactly 22 letters and digits. The service can't play these tracks. */
export const isInternalTrackId = (id: string | null | undefined) =>
  typeof id === 'string' && id.trim() !== '' && !/^[A-Za-z0-9]{22}$/.test(id);

/** `trackFromDevicePlaying` creates these ids for tracks that have none. */
const isMadeUpId = (id: string) => id === 'unknown' || id.startsWith('device:');

/** Whether the service has a URL for the track. */
export const isServedTrack = ({ id, source }: Pick<Track, 'id' | 'source'>) =>
  source !== 'spotify' && isInternalTrackId(id) && !isMadeUpId(id);

/** A track of another catalogue, which users can only preview or request. */
export const isExternalTrack = ({ type, source }: { type?: string; source?: string | null }) =>
  (!type || type === 'TRACK') && Boolean(source) && source !== 'internal';

type TaggedTrack = Partial<Pick<Track, 'isExplicit' | 'genreTags'>>;

export const isExplicitTrack = ({ isExplicit, genreTags }: TaggedTrack) =>
  isExplicit === true || Boolean(genreTags?.includes('explicit'));

type GenreTags = Partial<Pick<Track, 'genreTags' | 'genres'>> & { genresTags?: string[] };

/** Records may have their tags in any of these fields. */
export const getTrackGenreTags = ({ genreTags, genresTags, genres }: GenreTags): string[] =>
  [genreTags, genresTags, genres].find(tags => tags && tags.length > 0) ?? [];

type RightsHolder = Pick<User, 'permissions' | 'role'> | null | undefined;

export const canPlayExplicit = (user: RightsHolder) => isGranted(user, EXPLICIT_PLAY_PERMISSION);

/**
 * Whether the user may let a playlist play explicit tracks. Users and admins of a location need an extra permission.
 */
export function canOverridePlaylistExplicit(user: RightsHolder) {
  if (!user || !canPlayExplicit(user)) return false;
  const isBound = user.role === 'location' || user.role === 'location-admin';
  return !isBound || isGranted(user, PLAYLIST_EXPLICIT_OVERRIDE_PERMISSION);
}

/** What decides whether the user may hear a track. */
export type Listening = {
  user: RightsHolder;
  /** The playlist skips explicit tracks. */
  skipExplicit?: boolean;
  /** By track id. */
  banned?: Readonly<Record<string, true>>;
};

/**
 * "right": the user lacks the permission for explicit tracks; "playlist": the playlist skips explicit tracks; "ban":
 * the user has banned the track.
 */
export type Obstacle = 'right' | 'playlist' | 'ban';

/** Returns why the user may not hear the track, or null. */
export function findObstacle(
  track: TaggedTrack & Pick<Track, 'id'>,
  { user, skipExplicit = false, banned = {} }: Listening,
): Obstacle | null {
  if (isExplicitTrack(track)) {
    if (!canPlayExplicit(user)) return 'right';
    if (skipExplicit) return 'playlist';
  }
  return banned[track.id] ? 'ban' : null;
}

export const withoutObstacles = <T extends TaggedTrack & Pick<Track, 'id'>>(tracks: T[], to: Listening) =>
  tracks.filter(track => findObstacle(track, to) === null);

export const filterExplicitForUser = <T extends TaggedTrack & Pick<Track, 'id'>>(
  tracks: T[],
  user: RightsHolder,
) => withoutObstacles(tracks, { user });
