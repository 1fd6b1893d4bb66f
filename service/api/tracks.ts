import { hasPermission } from '../household';
import { count, one, type Ask, type Routes } from '../http/ask';
import { allOf, filled, list, someOf, text } from '../http/fields';
import { refuse } from '../http/refusal';
import { tracksById } from '../present';
import type { Id, Track, TrackPreview } from '../records';
import { FILES } from '../world';

const PREVIEW_LIFE_MS = 13 * 60_000;

function findTracks({ live, world, query }: Ask): Track[] {
  const genres = query.getAll('genres[]');
  const styles = query.getAll('styles[]');
  const languages = query.getAll('languages[]');
  const [slowest = 0, fastest = Infinity] = query.getAll('bpmRange[]').map(Number);
  const excluded = new Set(world.playlists.get(query.get('excludePlaylist') ?? '')?.tracks);
  const isInstrumental = query.get('isInstrumental');
  const fitting = [...world.tracks.values()].filter(
    track =>
      !excluded.has(track.id) &&
      (!genres.length || track.genres.some(genre => genres.includes(genre))) &&
      (!styles.length || track.styles.some(style => styles.includes(style))) &&
      (!languages.length || track.languages.some(language => languages.includes(language))) &&
      track.bpm >= slowest &&
      track.bpm <= fastest &&
      (isInstrumental === null || track.isInstrumental === (isInstrumental === 'true')) &&
      (query.get('explicit') !== 'false' || !track.isExplicit),
  );
  const ordered = query.get('isRandom') === 'true' ? live.dice.sample(fitting, fitting.length) : fitting;
  const artists = new Set<string>();
  const chosen =
    query.get('noArtistRepetition') === 'true'
      ? ordered.filter(({ artistName }) => !artists.has(artistName) && artists.add(artistName))
      : ordered;
  return chosen.slice(0, count(query, 'limit', 50));
}

function findPreviews({ world, query, now }: Ask): { previews: TrackPreview[] } {
  const wanted = (query.get('isrcs') ?? '').split(',').filter(Boolean);
  for (const isrc of wanted)
    if (!/^[A-Z]{2}[A-Z0-9]{3}\d{7}$/.test(isrc)) refuse(400, `"${isrc}" is no ISRC.`);
  const known = new Set([...world.tracks.values(), ...world.outsideTitles.values()].map(({ isrc }) => isrc));
  const until = now + PREVIEW_LIFE_MS;
  return {
    previews: wanted.map(isrc => ({
      isrc,
      url: known.has(isrc) ? `${FILES}/audio/${isrc}.wav?until=${until}` : '',
      available_preview: known.has(isrc),
    })),
  };
}

const readSongs = (ask: Ask) => allOf(ask.body, { songIds: list(filled) }).songIds;

const without = (ids: Id[], gone: Id[]) => ids.filter(id => !gone.includes(id));

/** Adds known tracks to a list of marks, once each. */
function mark(ask: Ask, ids: Id[]) {
  for (const id of readSongs(ask)) {
    one(ask.world.tracks, id, 'track');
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
    const track = one(world.tracks, param('id'), 'track');
    return { ...track, url: track.file };
  },
  'GET /tracks': findTracks,
  'GET /tracks/previews': findPreviews,

  'GET /liked': ({ world, me }) => ({ songs: tracksById(world, me.love) }),
  'GET /banned': ({ world, account }) => ({ songs: tracksById(world, account.banned) }),
  'PUT /liked': ask => {
    mark(ask, ask.me.love);
    return { localPermission: hasPermission(ask.me, 'track:like') };
  },
  'PUT /banned': ask => {
    mark(ask, ask.account.banned);
    return { localPermission: hasPermission(ask.me, 'track:ban') };
  },
  'POST /liked/delete': ask => {
    ask.me.love = without(ask.me.love, readSongs(ask));
  },
  'POST /banned/delete': ask => {
    ask.account.banned = without(ask.account.banned, readSongs(ask));
  },

  'GET /track-reports/types': () => ({ reportTypes: REPORT_TYPES }),
  'POST /track-reports': ({ world, me, body }) => {
    const report = allOf(body, { trackId: filled, reportType: filled });
    one(world.tracks, report.trackId, 'track');
    world.trackReports.push({ userId: me.id, ...report, ...someOf(body, { reason: text }) });
  },
};
