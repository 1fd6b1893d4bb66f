import { hasPermission } from './ownership';
import type { RunningWorld, Person } from './runningWorld';
import { localTime } from './localTime';
import type { Id, MediaContext, Playlist, Station, TimeSlot, Track } from './records';
import type { World } from './world';

const DAYS = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];

type Recipe = Pick<Station, 'genres' | 'bpmRange' | 'languages' | 'instrumentalOnly'>;
type TrackList = Pick<Playlist, 'tracks' | 'index' | 'shuffle' | 'skipExplicit'>;

interface Choice {
  count: number;
  reject?: readonly Id[];
  timezone?: string | null;
}

/** Returns the media itself or, for a schedule, that of its slot at this moment. Between two slots there is none. */
export function sourceOfMedia(
  { world }: RunningWorld,
  media: MediaContext | undefined,
  moment: number,
  timezone?: string | null,
): MediaContext | undefined {
  if (media?.type !== 'schedule') return media;
  const slots = [...world.timeslots.values()].filter(slot => slot.scheduleId === media.id);
  const slot = slotAt(slots, localTime(moment, timezone));
  if (slot?.playlist) return { type: 'playlist', id: slot.playlist };
  return slot?.station ? { type: 'station', id: slot.station } : undefined;
}

/** The next tracks for a zone with this media. Empty if the media doesn't exist or nothing is scheduled. */
export function chooseTracks(
  live: RunningWorld,
  listener: Person,
  chosen: MediaContext | undefined,
  choice: Choice,
): Track[] {
  const media = sourceOfMedia(live, chosen, live.now(), choice.timezone);
  if (!media) return [];
  const { world, dice } = live;
  const banned = new Set(media.id === 'banned-tracks' ? [] : listener.account.banned);
  const playsExplicit = hasPermission(listener.me, 'track:explicit:play');
  const mayPlay = (track: Track) => !banned.has(track.id) && (playsExplicit || !track.isExplicit);

  if (media.type === 'playlist' || media.type === 'premadePlaylist') {
    const playlist = findTrackList(world, listener, media);
    if (!playlist) return [];
    const tracks = inPlayOrder(playlist)
      .flatMap(id => world.tracks.get(id) ?? [])
      .filter(track => mayPlay(track) && !(playlist.skipExplicit && track.isExplicit));
    return playlist.shuffle ? dice.sample(tracks, choice.count) : tracks.slice(0, choice.count);
  }

  const station = world.stations.get(media.id) ?? world.premadeStations.get(media.id);
  if (!station) return [];
  const rejected = new Set(choice.reject);
  const fitting = tracksOfStation(world, station).filter(track => mayPlay(track) && !rejected.has(track.id));
  // Samples twice as many tracks as needed, because a track is left out if the previous one is by the same artist.
  return withoutRepeatedArtists(dice.sample(fitting, choice.count * 2), choice.count);
}

export const tracksOfStation = (world: World, station: Recipe) =>
  [...world.tracks.values()].filter(track => fits(track, station));

function fits(track: Track, { genres, bpmRange, languages, instrumentalOnly }: Recipe) {
  const [slowest, fastest] = bpmRange.length ? bpmRange : [0, Infinity];
  return (
    (!genres.length || track.genres.some(genre => genres.includes(genre))) &&
    track.bpm >= slowest &&
    track.bpm <= fastest &&
    (!instrumentalOnly || track.isInstrumental) &&
    // Instrumental music matches every language.
    (!languages.length ||
      track.isInstrumental ||
      track.languages.some(language => languages.includes(language)))
  );
}

/**
 * Also finds liked tracks, banned tracks and pre-made playlists. Their `index` and `shuffle` are saved for each user.
 */
export function findTrackList(
  world: World,
  { me, account }: Person,
  { id }: MediaContext,
): TrackList | undefined {
  const playlist = world.playlists.get(id);
  if (playlist) return playlist;
  const own = { index: 0, shuffle: false, ...account.lists?.[id] };
  if (id === 'liked-tracks') return { ...own, tracks: me.love };
  if (id === 'banned-tracks') return { ...own, tracks: account.banned };
  const premade = world.premadePlaylists.get(id);
  return premade && { ...premade, ...own };
}

function inPlayOrder({ tracks, index }: TrackList) {
  const first = tracks.length ? index % tracks.length : 0;
  return [...tracks.slice(first), ...tracks.slice(0, first)];
}

/** An end at 23:59 includes the last minute of the day. */
const endOf = ({ timeSlot: { end } }: TimeSlot) => (end.hour.startsWith('23:59') ? '24:00' : end.hour);

/** Finds the current slot. Slots of today come before one of last night. */
export function slotAt<S extends TimeSlot>(slots: S[], { day, time }: { day: string; time: string }) {
  const yesterday = DAYS.at(DAYS.indexOf(day) - 1) ?? '';
  const isOvernight = (slot: S) => endOf(slot) <= slot.timeSlot.start.hour;
  return (
    slots.find(slot => {
      const hasBegun = slot.days.includes(day) && time >= slot.timeSlot.start.hour;
      return hasBegun && (isOvernight(slot) || time < endOf(slot));
    }) ?? slots.find(slot => slot.days.includes(yesterday) && isOvernight(slot) && time < endOf(slot))
  );
}

function withoutRepeatedArtists(tracks: Track[], count: number) {
  const rest = [...tracks];
  const chosen: Track[] = [];
  while (chosen.length < count && rest.length) {
    const last = chosen.at(-1)?.artistName;
    const at = rest.findIndex(track => track.artistName !== last);
    if (at < 0) break;
    chosen.push(...rest.splice(at, 1));
  }
  return chosen;
}
