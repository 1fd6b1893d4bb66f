/*
 * Answers the routes for finding tracks, getting preview addresses, keeping liked and banned
 * tracks, and reporting a track. Handlers work directly on the records in `world`, and a track id
 * in a request has to exist there before it is liked, banned or reported. Liked ids are stored on
 * the signed-in user, banned ids on the account. Adding pushes into the stored array, while
 * removing builds a new array that the route has to assign back.
 */
import { hasPermission } from '../ownership';
import { readNumber, findOr404, type SignedInRequest, type Routes } from '../http/request';
import { allOf, filled, list, someOf, text } from '../http/fields';
import { refuse } from '../http/refusal';
import { tracksById } from '../present';
import type { Id, Track, TrackPreview } from '../records';
import { FILES_ORIGIN } from '../world';

const PREVIEW_LIFE_MS = 13 * 60_000;

/**
 * Different filters must all match, while one shared value is enough within a list. A filter that
 * is missing from the query restricts nothing.
 */
function findTracks({ live, world, query }: SignedInRequest): Track[] {
  const genres = query.getAll('genres[]');
  const styles = query.getAll('styles[]');
  const languages = query.getAll('languages[]');
  // Two repeated values give the range, both ends included: 90 and 110 keep a track of 110.
  // Without them, the range is 0 to Infinity.
  const [slowest = 0, fastest = Infinity] = query.getAll('bpmRange[]').map(Number);
  // An unknown playlist gives undefined and thus an empty set, which excludes nothing.
  const excluded = new Set(world.playlists.get(query.get('excludePlaylist') ?? '')?.tracks);
  const isInstrumental = query.get('isInstrumental');
  const fitting = [...world.tracks.values()].filter(
    track =>
      !excluded.has(track.id) &&
      (!genres.length || track.genres.some(genre => genres.includes(genre))) &&
      (!styles.length || track.styles.some(style => styles.includes(style))) &&
      // Instrumental music matches every language.
      (!languages.length ||
        track.isInstrumental ||
        track.languages.some(language => languages.includes(language))) &&
      track.bpm >= slowest &&
      track.bpm <= fastest &&
      (isInstrumental === null || track.isInstrumental === (isInstrumental === 'true')) &&
      (query.get('explicit') !== 'false' || !track.isExplicit),
  );
  // Shuffling comes before the artist filter and the limit, so both work on the random order.
  const ordered = query.get('isRandom') === 'true' ? live.dice.sample(fitting, fitting.length) : fitting;
  const artists = new Set<string>();
  // `add` returns the set, which is truthy, so one expression both keeps an artist's first track
  // and remembers the artist.
  const chosen =
    query.get('noArtistRepetition') === 'true'
      ? ordered.filter(({ artistName }) => !artists.has(artistName) && artists.add(artistName))
      : ordered;
  return chosen.slice(0, readNumber(query, 'limit', 50));
}

function findPreviews({ world, query, now }: SignedInRequest): { previews: TrackPreview[] } {
  // Empty pieces are dropped: "a,,b" gives two codes. Repeated codes stay, and the previews keep
  // the order of the request.
  const wanted = (query.get('isrcs') ?? '').split(',').filter(Boolean);
  // One malformed code refuses the whole request, but a well-formed unknown one gets an empty
  // address and `available_preview: false`.
  for (const isrc of wanted)
    if (!/^[A-Z]{2}[A-Z0-9]{3}\d{7}$/.test(isrc)) refuse(400, `"${isrc}" is no ISRC.`);
  // Titles of other services also have previews. A track without a code adds undefined, which
  // equals no requested code.
  const known = new Set([...world.tracks.values(), ...world.outsideTitles.values()].map(({ isrc }) => isrc));
  const until = now + PREVIEW_LIFE_MS;
  return {
    previews: wanted.map(isrc => ({
      isrc,
      url: known.has(isrc) ? `${FILES_ORIGIN}/audio/${isrc}.wav?until=${until}` : '',
      available_preview: known.has(isrc),
    })),
  };
}

const readSongs = (request: SignedInRequest) => allOf(request.body, { songIds: list(filled) }).songIds;

const without = (ids: Id[], gone: Id[]) => ids.filter(id => !gone.includes(id));

/** Adds the request's tracks to the liked or banned ones, without duplicates. */
function mark(request: SignedInRequest, ids: Id[]) {
  for (const id of readSongs(request)) {
    findOr404(request.world.tracks, id, 'track');
    // This also skips an id that occurs twice in the same request.
    if (!ids.includes(id)) ids.push(id);
  }
}

const REPORT_TYPES = [
  'incorrect-bpm',
  'not-matching-genre',
  'not-matching-style',
  'release-date-incorrect',
  'should-be-explicit',
  'volume-too-loud',
  'volume-too-low',
  'other',
];

export const trackRoutes: Routes = {
  'GET /track/:id': ({ world, param }) => {
    const track = findOr404(world.tracks, param('id'), 'track');
    return { ...track, url: track.file };
  },
  'GET /tracks': findTracks,
  'GET /tracks/previews': findPreviews,

  'GET /liked': ({ world, me }) => ({ songs: tracksById(world, me.love) }),
  'GET /banned': ({ world, account }) => ({ songs: tracksById(world, account.banned) }),
  'PUT /liked': request => {
    mark(request, request.me.love);
    return { localPermission: hasPermission(request.me, 'track:like') };
  },
  'PUT /banned': request => {
    mark(request, request.account.banned);
    return { localPermission: hasPermission(request.me, 'track:ban') };
  },
  'POST /liked/delete': request => {
    request.me.love = without(request.me.love, readSongs(request));
  },
  'POST /banned/delete': request => {
    request.account.banned = without(request.account.banned, readSongs(request));
  },

  'GET /track-reports/types': () => ({ reportTypes: REPORT_TYPES }),
  'POST /track-reports': ({ world, me, body }) => {
    const report = allOf(body, { trackId: filled, reportType: filled });
    findOr404(world.tracks, report.trackId, 'track');
    // The user comes from the session, not from the body. Only the reason may be missing.
    world.trackReports.push({ userId: me.id, ...report, ...someOf(body, { reason: text }) });
  },
};
