import type { User } from '../auth/authTypes';
import { isGranted } from '../auth/permissions';
import type { Track } from './trackTypes';

export const EXPLICIT_PLAY_PERMISSION = 'track:explicit:play';
export const PLAYLIST_EXPLICIT_OVERRIDE_PERMISSION = 'playlist:explicit:override';

/** Outside catalogues use ids of exactly 22 letters and digits; the service can't play those. */
export const isInternalTrackId = (id: string | null | undefined) =>
  typeof id === 'string' && id.trim() !== '' && !/^[A-Za-z0-9]{22}$/.test(id);

/** `trackFromDevicePlaying` gives these to tracks that come without an id. */
const isMadeUpId = (id: string) => id === 'unknown' || id.startsWith('device:');

/** Whether the service knows the track, and can say where it plays from. */
export const isServedTrack = ({ id, source }: Pick<Track, 'id' | 'source'>) =>
  source !== 'spotify' && isInternalTrackId(id) && !isMadeUpId(id);

/** A track of another catalogue, which can only be previewed and asked for. */
export const isExternalTrack = ({ type, source }: { type?: string; source?: string | null }) =>
  (!type || type === 'TRACK') && Boolean(source) && source !== 'internal';

type TaggedTrack = Partial<Pick<Track, 'isExplicit' | 'genreTags'>>;

export const isExplicitTrack = ({ isExplicit, genreTags }: TaggedTrack) =>
  isExplicit === true || Boolean(genreTags?.includes('explicit'));

type GenreTags = Partial<Pick<Track, 'genreTags' | 'genres'>> & { genresTags?: string[] };

/** Records name them in one of three ways. */
export const getTrackGenreTags = ({ genreTags, genresTags, genres }: GenreTags): string[] =>
  [genreTags, genresTags, genres].find(tags => tags && tags.length > 0) ?? [];

type RightsHolder = Pick<User, 'permissions' | 'role'> | null | undefined;

export const canPlayExplicit = (user: RightsHolder) => isGranted(user, EXPLICIT_PLAY_PERMISSION);

/** Whether they may have a playlist play its explicit tracks: at a location that takes a right of its own. */
export function canOverridePlaylistExplicit(user: RightsHolder) {
  if (!user || !canPlayExplicit(user)) return false;
  const isBound = user.role === 'location' || user.role === 'location-admin';
  return !isBound || isGranted(user, PLAYLIST_EXPLICIT_OVERRIDE_PERMISSION);
}

/** Who listens, and what may not reach them. */
export type Listening = {
  user: RightsHolder;
  /** The playlist leaves explicit tracks out. */
  skipExplicit?: boolean;
  /** By track id. */
  banned?: Readonly<Record<string, true>>;
};

/** "right": the user may hear no explicit tracks; "playlist": this one leaves them out. */
export type Obstacle = 'right' | 'playlist' | 'ban';

/** May this user hear this track? Tells what stands in the way, if anything does. */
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
