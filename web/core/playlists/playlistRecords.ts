/*
 * Converts playlists, premade playlists and share locations from the service's form into records
 * without gaps. Both kinds of playlist spread the served object first, then the fields of one
 * shared reader, and then their own. This order lets defaults replace null fields, while served
 * fields that are not named here are kept. For the opposite direction, tracks of other catalogues
 * are reduced to the fields the service needs.
 */
import { getRecordId } from '../auth/userRules';
import { isExternalTrack } from '../tracks/trackRules';
import { normalizePremadeTrack } from '../tracks/trackRecords';
import type { OutsideTrackMeta, Served, ServedTrack, Track } from '../tracks/trackTypes';
import type { Playlist, PlaylistMetrics, PremadePlaylist, ShareLocation } from './playlistTypes';

/**
 * Shared by all playlists without metrics, so it must not be changed in place. Its zeros make
 * `refreshRecommendations` leave out the BPM range.
 */
export const NO_METRICS: PlaylistMetrics = { duration: 0, genres: [], maxBPM: 0, minBPM: 0, moods: [] };

type ServedBase = Served<
  Pick<
    Playlist,
    '_id' | 'id' | 'name' | 'description' | 'coverImage' | 'hasCustomCover' | 'shuffle' | '__v' | 'createdBy'
  >
> & { metrics?: ServedMetrics | null; preMadeOriginId?: string };

type ServedMetrics = Omit<PlaylistMetrics, 'genres' | 'moods'> &
  Served<Pick<PlaylistMetrics, 'genres' | 'moods'>>;

/**
 * Only the lists get a fallback. The numbers are passed on as served.
 */
const readMetrics = (served: ServedMetrics): PlaylistMetrics => ({
  ...served,
  genres: served.genres ?? [],
  moods: served.moods ?? [],
});

/**
 * Finds a tag such as `</strong>` or an entity such as `&amp;`. A tag needs a letter after `<` and
 * a closing `>` before the next angle bracket, so `x<y, <3` is not one.
 */
const MARKUP = /<\/?[a-z][^<>]*>|&#?\w+;/i;

/** Descriptions may contain HTML, but the page shows, edits and searches them as plain text. */
const readText = (description: string) =>
  MARKUP.test(description)
    ? (new DOMParser().parseFromString(description, 'text/html').body.textContent ?? '').trim()
    : description.trim();

/**
 * Keeps the description twice: as plain text for the page and unchanged in `servedDescription`.
 */
function readBase(served: ServedBase) {
  // `||` also skips an empty `_id`. Both id fields then get the same value, so either can be used
  // for comparisons.
  const id = served._id || served.id || '';
  return {
    _id: id,
    id,
    name: served.name ?? '',
    description: readText(served.description ?? ''),
    servedDescription: served.description ?? '',
    coverImage: served.coverImage ?? '',
    hasCustomCover: served.hasCustomCover ?? false,
    metrics: served.metrics ? readMetrics(served.metrics) : NO_METRICS,
    shuffle: served.shuffle ?? false,
    __v: served.__v ?? 0,
    createdBy: served.createdBy ?? '',
  };
}

type ServedOwner = string | { _id?: string; id?: string; company_name?: string };

/**
 * The owner may be served as a bare id: 'u1' becomes `{ _id: 'u1' }`. For an object, the id from
 * `getRecordId` replaces the spread one.
 */
const readOwner = (served: ServedOwner): Playlist['owner'] =>
  typeof served === 'string' ? { _id: served } : { ...served, _id: getRecordId(served) };

export type ServedPlaylist = ServedBase &
  Served<Pick<Playlist, 'tracks' | 'index' | 'visibility'>> & { owner?: ServedOwner | null };

/**
 * For example, `{ _id: 'p', tracks: null }` gets the id 'p', no tracks, index 0 and the visibility
 * 'shared'. A null owner becomes undefined.
 */
export const normalizePlaylist = (served: ServedPlaylist): Playlist => ({
  ...served,
  ...readBase(served),
  type: 'PLAYLIST',
  tracks: served.tracks ?? [],
  index: served.index ?? 0,
  visibility: served.visibility ?? 'shared',
  owner: served.owner ? readOwner(served.owner) : undefined,
});

export type ServedPremadePlaylist = ServedBase & Served<Pick<PremadePlaylist, 'skipExplicit' | 'seasons'>>;

/**
 * Its `type` also keeps it out of `refreshPlaylistAndTracks`, which returns at once for anything
 * but 'PLAYLIST'.
 */
export const normalizePremadePlaylist = (served: ServedPremadePlaylist): PremadePlaylist => ({
  ...served,
  ...readBase(served),
  type: 'PREMADE_PLAYLIST',
  skipExplicit: served.skipExplicit ?? false,
  seasons: served.seasons ?? [],
});

/** `GET /pre-mades/playlists/:id` also returns the tracks. */
export const readOpenPremadePlaylist = (
  served: ServedPremadePlaylist & { tracks?: ServedTrack[] | null },
): PremadePlaylist & { tracks: Track[] } => ({
  ...normalizePremadePlaylist(served),
  tracks: (served.tracks ?? []).map(normalizePremadeTrack),
});

export type ServedShareLocation = Served<ShareLocation & { _id: string }>;

/**
 * A null picture becomes undefined, whereas the other missing fields become empty strings.
 */
export const readShareLocation = (served: ServedShareLocation): ShareLocation => ({
  id: served._id || served.id || '',
  location_name: served.location_name ?? '',
  email: served.email ?? '',
  profilePicture: served.profilePicture ?? undefined,
});

/** The service has no record of a track of another catalogue, so it needs these fields. */
export const describeOutsideTrack = (track: Track): OutsideTrackMeta | undefined =>
  isExternalTrack(track)
    ? {
        title: track.title,
        artist: track.artistName,
        coverImage: track.coverImage,
        releaseYear: String(track.releaseYear),
      }
    : undefined;
