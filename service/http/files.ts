import type { OpenRequest } from './request';
import { bytes, text, type Answer } from './answer';
import { Refusal, refuse } from './refusal';
import { geocode } from '../geocoder';
import { picture } from '../pictures';
import { soundPart, soundSize } from '../sound';
import type { SoundParameters, World } from '../world';

const PREVIEW_SECONDS = 30;

/** The track with this id, or 30 seconds of the track with this ISRC. */
function findSound({ world, query, now, param }: OpenRequest): SoundParameters {
  const id = param('id');
  const track = world.tracks.get(id);
  if (track) return track;
  const title = findByIsrc(world, id) ?? refuse(404, `There is no sound "${id}".`);
  if (Number(query.get('until')) < now) refuse(410, 'This preview has expired.');
  return { ...title, duration: Math.min(title.duration, PREVIEW_SECONDS) };
}

function findByIsrc(world: World, isrc: string): SoundParameters | undefined {
  for (const titles of [world.tracks, world.outsideTitles])
    for (const title of titles.values()) if (title.isrc === isrc) return title;
  return undefined;
}

/** "bytes=0-", "bytes=100-199" or "bytes=-500"; `to` is excluded. */
function readRange(range: string | undefined, size: number) {
  const [, first, last] = /^bytes=(\d*)-(\d*)$/.exec(range ?? '') ?? [];
  if (!first && !last) return undefined;
  const from = first ? Number(first) : Math.max(0, size - Number(last));
  const to = first && last ? Math.min(Number(last) + 1, size) : size;
  if (from >= to) throw new Refusal(416, { message: `The sound has ${size} bytes.` });
  return { from, to };
}

function sound(request: OpenRequest): Answer {
  const track = { ...findSound(request) }; // a copy: the duration may change while the sound is sent
  const size = soundSize(track);
  const range = readRange(request.headers.range, size);
  const { from, to } = range ?? { from: 0, to: size };
  return {
    status: range ? 206 : 200,
    headers: {
      'Content-Type': 'audio/wav',
      'Accept-Ranges': 'bytes',
      // The track's duration may change, so a cached file could have the wrong length.
      'Cache-Control': 'no-store',
      ...(range && { 'Content-Range': `bytes ${from}-${to - 1}/${size}` }),
    },
    size: to - from,
    part: (start, end) => soundPart(track, from + start, from + end - 1),
  };
}

const DAY = { 'Cache-Control': 'max-age=86400' };

function cover({ world, param }: OpenRequest): Answer {
  const upload = world.uploads.get(param('id'));
  return upload ? bytes(upload.bytes, { 'Content-Type': upload.type, ...DAY }) : drawn(param('id'));
}
const drawn = (name: string) => bytes(picture(name), { 'Content-Type': 'image/png', ...DAY });

const json = (value: object) => text(JSON.stringify(value), 'application/json');

/** Requests outside of the API that also appear in the log and can be changed by rules. */
export const fileRoutes: Record<string, (request: OpenRequest) => Answer> = {
  'GET /audio/:id.wav': sound,
  'GET /covers/:id': cover,
  'GET /default.jpg': () => drawn('default'),
  'GET /mood_:name.jpg': ({ param }) => drawn(`mood_${param('name')}`),
  'GET /geo/country_code': () => json({ country_code: 'DE' }),
  'GET /geo/countryCode': () => json({ countryCode: 'DE' }),
  'GET /geo/addresses': request => json(geocode(request)),
  'GET /pricing-table.js': () => text('// The real script draws a table of prices.\n', 'text/javascript'),
};
