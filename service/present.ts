import { deviceOf, readDevice } from './devices';
import { payerOf, zonesOf } from './household';
import type { Live, Person } from './live';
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

// From the records of the world to those of the contract: what follows from other records is worked out here.

export const showUser = (world: World, person: Person): User => {
  const seen = zonesOf(world, person).map(zone => zone.id);
  const inOrder = person.me.zones.filter(id => seen.includes(id));
  return { ...person.me, zones: [...new Set([...inOrder, ...seen])] };
};

export function showZone(live: Live, stored: StoredZone): Zone {
  const { ownerId: _, ...zone } = stored;
  const device = deviceOf(live, stored);
  const shown: Zone = {
    ...zone,
    locationName: live.world.locations.get(zone.locationId ?? '')?.location_name ?? zone.locationName,
    hasStreamingDevice: device !== undefined,
  };
  if (!device) return shown;
  const { online, playing } = readDevice(live, stored, device);
  return { ...shown, online, playing: playing ?? zone.playing };
}

export const showStation = ({ me }: Person, { ownerId, ...station }: StoredStation): Station => ({
  ...station,
  userCreated: ownerId === me.id,
});

export function showPlaylist(world: World, stored: StoredPlaylist): Playlist {
  const { ownerId, waitingTracks: _, copiedFrom: __, ...playlist } = stored;
  const owner = world.users.get(payerOf(world, ownerId));
  return {
    ...playlist,
    metrics: measure(world, playlist.tracks),
    owner: { _id: ownerId, company_name: owner?.company_name ?? '' },
  };
}

export function showPremadePlaylist(
  world: World,
  { tracks, ...playlist }: StoredPremadePlaylist,
): PremadePlaylist {
  return { ...playlist, metrics: measure(world, tracks) };
}

export const showSchedule = ({ ownerId: _, ...schedule }: StoredSchedule): Schedule => schedule;
export const showSlot = ({ scheduleId: _, ...slot }: StoredSlot): TimeSlot => slot;
export const showLocation = ({ brandId: _, ...location }: StoredLocation): Location => location;

export const tracksById = (world: World, ids: readonly Id[]): Track[] =>
  ids.flatMap(id => world.tracks.get(id) ?? []);

function measure(world: World, ids: readonly Id[]): Playlist['metrics'] {
  const tracks = tracksById(world, ids);
  const genres = new Set<string>();
  const moods = new Set<string>();
  let [duration, minBPM, maxBPM] = [0, Infinity, 0];
  for (const track of tracks) {
    duration += track.duration;
    minBPM = Math.min(minBPM, track.bpm);
    maxBPM = Math.max(maxBPM, track.bpm);
    for (const genre of track.genres) genres.add(genre);
    moods.add(moodOf(world.moods, track.bpm));
  }
  moods.delete('');
  return { duration, genres: [...genres], moods: [...moods], minBPM: tracks.length ? minBPM : 0, maxBPM };
}

const moodOf = (moods: Mood[], bpm: number) =>
  moods.find(({ bpmRange: [low = Infinity, high = 0] }) => bpm >= low && bpm < high)?.name ?? '';
