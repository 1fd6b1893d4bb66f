/*
 * Turns stored records into what the API returns. Internal fields such as the owner are left out,
 * and values that depend on other records are calculated anew: a zone's device state, a user's
 * visible zones, the metrics of a playlist. The stored records are not changed, but the results
 * are shallow copies that share nested arrays and objects with them.
 */
import { deviceOf, readDevice } from './devices';
import { zonesOf } from './ownership';
import type { RunningWorld, Person } from './runningWorld';
import type {
  Id,
  Location,
  Mood,
  Playlist,
  PremadePlaylist,
  Schedule,
  Station,
  TimeSlot,
  Track,
  User,
  Zone,
} from './records';
import type {
  StoredLocation,
  StoredPlaylist,
  StoredPremadePlaylist,
  StoredSchedule,
  StoredSlot,
  StoredStation,
  StoredZone,
  World,
} from './world';

/** Returns a copy of the object without these fields. */
export function omit<T extends object, K extends keyof T>(record: T, ...names: K[]): Omit<T, K> {
  const copy = { ...record };
  for (const name of names) delete copy[name];
  return copy;
}

/** Some parts of the page read `id`, others `_id`. */
export const withBothIds = <T extends { id: Id }>(record: T) => ({ _id: record.id, ...record });

// These functions turn stored records into those of the API, and calculate what depends on other records.

export const showUser = (world: World, person: Person): User => {
  // Keeps the user's own order, since the first zone is the active one at sign-in, drops ids that
  // are no longer visible and appends the others. With zones z3, z9, z1 and visible z1, z2, z3,
  // the result is z3, z1, z2.
  const seen = zonesOf(world, person).map(zone => zone.id);
  const inOrder = person.me.zones.filter(id => seen.includes(id));
  return { ...person.me, zones: [...new Set([...inOrder, ...seen])] };
};

export function showZone(live: RunningWorld, stored: StoredZone): Zone {
  const zone = omit(stored, 'ownerId');
  // Needs the stored zone, because `zone` has lost its owner.
  const device = deviceOf(live, stored);
  const { locations, users } = live.world;
  const { locationId = '' } = zone;
  const shown: Zone = {
    ...zone,
    // A user with a single location has no location record.
    locationName: locations.get(locationId)?.location_name ?? users.get(locationId)?.company_name,
    hasStreamingDevice: device !== undefined,
  };
  if (!device) return shown;
  const { online, playing } = readDevice(live, stored, device);
  // If the device reports no track, the zone's last stored report remains.
  return { ...shown, online, playing: playing ?? zone.playing };
}

export const showStation = ({ me }: Person, { ownerId, ...station }: StoredStation): Station => ({
  ...station,
  userCreated: ownerId === me.id,
});

/**
 * The stored metrics are replaced by measured ones, so they need no update when tracks change. If
 * the owner is gone, the company name is empty.
 */
export function showPlaylist(world: World, stored: StoredPlaylist): Playlist {
  const owner = world.users.get(stored.ownerId);
  return {
    ...omit(stored, 'ownerId', 'waitingTracks', 'copiedFrom'),
    metrics: measure(world, stored.tracks),
    owner: { _id: stored.ownerId, company_name: owner?.company_name ?? '' },
  };
}

/**
 * Leaves out the track ids, because the API type expects full track records there.
 */
export function showPremadePlaylist(
  world: World,
  { tracks, ...playlist }: StoredPremadePlaylist,
): PremadePlaylist {
  return { ...playlist, metrics: measure(world, tracks) };
}

export const showSchedule = (schedule: StoredSchedule): Schedule => omit(schedule, 'ownerId');
export const showSlot = (slot: StoredSlot): TimeSlot => omit(slot, 'scheduleId');
export const showLocation = (location: StoredLocation): Location => omit(location, 'brandId');

/**
 * Skips ids without a track and keeps order and duplicates.
 */
export const tracksById = (world: World, ids: readonly Id[]): Track[] =>
  ids.flatMap(id => world.tracks.get(id) ?? []);

export function measure(world: World, ids: readonly Id[]): Playlist['metrics'] {
  const tracks = tracksById(world, ids);
  const genres = new Set<string>();
  const moods = new Set<string>();
  // `minBPM` starts at infinity so that the first track lowers it. Without tracks it would stay
  // there, and JSON would turn it into null, so the result is 0 then.
  let [duration, minBPM, maxBPM] = [0, Infinity, 0];
  for (const track of tracks) {
    duration += track.duration;
    minBPM = Math.min(minBPM, track.bpm);
    maxBPM = Math.max(maxBPM, track.bpm);
    for (const genre of track.genres) genres.add(genre);
    moods.add(moodOf(world.moods, track.bpm));
  }
  // `moodOf` returns an empty name for a tempo outside all ranges, which must not appear as a
  // mood.
  moods.delete('');
  return { duration, genres: [...genres], moods: [...moods], minBPM: tracks.length ? minBPM : 0, maxBPM };
}

/**
 * The lower bound is included and the upper one is not: with ranges 60–90 and 90–120, a tempo of
 * 90 belongs to the second. If ranges overlap, the first wins; one without bounds matches nothing.
 */
const moodOf = (moods: Mood[], bpm: number) =>
  moods.find(({ bpmRange: [low = Infinity, high = 0] }) => bpm >= low && bpm < high)?.name ?? '';
