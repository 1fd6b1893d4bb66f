import { findPerson, type RunningWorld, type Person } from '../runningWorld';
import type { World } from '../world';
import { bytes } from './answer';
import type { OpenRequest } from './request';
import { isRecord, type Body } from './fields';

/** Optional fields, which are always left out. */
const SPARE = new Set(
  (
    '__v area bpm brandName company_address coverColor coverImage coverImageLarge ' +
    'description genreTags hasCustomCover image imageJpg imageWebp isBrandAdmin isCertified isSeasonal isrc labelPreferences locationName ' +
    'metrics profilePicture releaseYear styles subBusinessType targetGroup timing translations updatedAt'
  ).split(' '),
);

/** Default values: a field with this value is left out. */
const USUAL: Record<string, unknown> = {
  index: 0,
  shuffle: false,
  skipExplicit: false,
  visibility: 'shared',
  sharedWith: [],
  seasons: [],
  permissions: [],
  bpmRange: [],
  source: 'internal',
  instrumentalOnly: false,
  isExplicit: false,
  isInstrumental: false,
  userCreated: false,
  hasStreamingDevice: false,
  isZoneNewlyInactive: false,
  is_default: false,
  online: true,
};

/** Responses of `/zones/:id` leave out the lists of allowed items, which `GET /zones` has. */
const isLeftToList = (name: string, key: string) =>
  name.startsWith('authorized') && key.endsWith('/zones/:id');

/** In these responses, records only have `id`. In all others they only have `_id`. */
const KNOWN_BY_ID = /zones$|timeslots|liked|banned|alerts|plans|seat-changes|sub-business|imports|syncable/;

/** Changes whose response the page uses. All other changes get an empty response. */
const ANSWERED = new Set([
  'POST /v1/token',
  'POST /impersonate',
  'POST /impersonate-location',
  'POST /billing/full-page-checkout',
  'POST /reseller/pricing/:userId',
  'POST /locations',
  'POST /zones/:locationId',
  'PATCH /zones/:id',
  'POST /zones/:id/command',
  'POST /playlists',
  'POST /playlists/from-pre-made',
  'POST /playlists/import',
  'POST /playlists/search',
  'POST /stations',
  'POST /stations/from-playlist',
  'POST /stations/from-track',
  'POST /stations/from-pre-made',
  'POST /stations/suggest',
  'POST /stations/:id/cover',
  'DELETE /stations/:id/cover',
  'POST /calendars',
  'POST /calendars/:id/timeslots',
  'POST /alerts',
  'PUT /alerts/:id',
  'POST /onboarding-guide/dismiss',
  'DELETE /onboarding-guide/dismiss',
  'POST /onboarding-guide/steps/:id/dismiss',
  'DELETE /onboarding-guide/steps/:id/dismiss',
]);

/** Lists that only contain a change after LATE_MS. */
const LATE =
  /^GET \/(stations|playlists|playlists\/shared|playlists\/:id\/tracks|calendars|timeslots\/calendar\/:id|zones|locations|liked|banned|alerts)$/;
const LATE_MS = 1000;

type Handler = (request: OpenRequest, person: Person | undefined) => unknown;

/** Copies of the world from before each change of the last second, oldest first. */
const pasts = new WeakMap<RunningWorld, { until: number; world: World }[]>();

const CHANGING = [
  'users',
  'accounts',
  'zones',
  'locations',
  'stations',
  'playlists',
  'schedules',
  'timeslots',
  'alerts',
] as const;

function recentPasts(live: RunningWorld) {
  const recent = (pasts.get(live) ?? []).filter(({ until }) => until > Date.now() - LATE_MS);
  pasts.set(live, recent);
  return recent;
}

function rememberWorld(live: RunningWorld) {
  const parts = Object.fromEntries(CHANGING.map(name => [name, live.world[name]]));
  const world = { ...live.world, ...structuredClone(parts) };
  recentPasts(live).push({ until: Date.now(), world });
}

/**
 * Makes a handler respond with the least that the page has to cope with: no optional fields, and lists of one second
 * ago.
 */
export function makeSparse(key: string, answer: Handler): Handler {
  const isQuestion = key.startsWith('GET');
  return async (request, person) => {
    const past = LATE.test(key) && recentPasts(request.live)[0];
    if (past) {
      const { world } = past;
      const before = { ...request, world, live: { ...request.live, world } };
      try {
        return thin(await answer(before, findPerson(world, person?.me.id)), key);
      } catch {
        // The request needs data that didn't exist a second ago, so it gets the current data.
      }
    }
    if (!isQuestion) rememberWorld(request.live);
    const result = await answer(request, person);
    return isQuestion || ANSWERED.has(key) ? thin(result, key) : bytes(new Uint8Array(), {});
  };
}

function thin(value: unknown, key: string): unknown {
  if (Array.isArray(value)) return value.map(item => thin(item, key));
  if (!isRecord(value)) return value;
  const record: Body = {};
  for (const [name, field] of Object.entries(value)) {
    const isUsual = name in USUAL && JSON.stringify(field) === JSON.stringify(USUAL[name]);
    if (!isUsual && !SPARE.has(name) && !isLeftToList(name, key))
      // `metadata` comes from the page and is returned unchanged.
      record[name] = name === 'metadata' ? field : thin(field, key);
  }
  if (isRecord(record.owner)) record.owner = record.owner._id;
  if (record._id && record.id) delete record[KNOWN_BY_ID.test(key) ? '_id' : 'id'];
  return record;
}
