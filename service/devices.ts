import { findPerson, type RunningWorld } from './runningWorld';
import { chooseTracks, sourceOfMedia } from './music';
import type { DeviceStatus, Id, LiveMetadata, ZonePlaying } from './records';
import type { DevicePlayer, StoredDevice, StoredZone } from './world';

const TURN_MS = 1000; // how long a device takes to change the track
const QUEUE = 100;
const LONG_AGO_MS = 6 * 3600_000;

const SOURCES: Record<string, string> = { dudezid: 'dudezid', devodozu: 'devodoZu' };
export const sourceOf = (device: StoredDevice) => SOURCES[device.brand.toLowerCase()] ?? device.brand;
export const hasLiveStatus = (device: StoredDevice) => sourceOf(device) === 'dudezid';

const findListener = ({ world }: RunningWorld, { locationId, ownerId }: StoredZone) =>
  findPerson(world, locationId) ?? findPerson(world, ownerId);

const findSource = (live: RunningWorld, zone: StoredZone, moment: number) =>
  sourceOfMedia(live, zone.mediaToPlay, moment, findListener(live, zone)?.me.timezone);

/** Fills the device's player with the music of its zone. */
export function loadPlayer(live: RunningWorld, zone: StoredZone, device: StoredDevice): DevicePlayer {
  const listener = findListener(live, zone);
  const source = findSource(live, zone, live.now());
  const tracks = listener ? chooseTracks(live, listener, source, { count: QUEUE }) : [];
  device.player = {
    tracks: tracks.map(track => track.id),
    sourceId: source?.id,
    at: 0,
    // Between two slots, a schedule counts as playing, and goes on with the next slot.
    isPlaying: tracks.length > 0 || zone.mediaToPlay?.type === 'schedule',
    positionMs: 0,
    since: live.now(),
    busyUntil: 0,
  };
  return device.player;
}

/** Advances the player to the current time. When the last track has ended, loads new ones. */
function bringUpToDate(live: RunningWorld, zone: StoredZone, device: StoredDevice): DevicePlayer {
  let player = device.player ?? loadPlayer(live, zone, device);
  while (player.isPlaying) {
    const endsAt = player.since + durationMs(live, player) - player.positionMs;
    if (live.now() < endsAt) break;
    // A schedule changes to its next slot when the current track ends.
    const isOver = findSource(live, zone, endsAt)?.id !== player.sourceId;
    if (isOver || live.now() - endsAt > LONG_AGO_MS || player.at + 1 >= player.tracks.length) {
      player = loadPlayer(live, zone, device);
      break;
    }
    Object.assign(player, { at: player.at + 1, positionMs: 0, since: endsAt });
  }
  return player;
}

const trackOf = ({ world }: RunningWorld, { tracks, at }: DevicePlayer) => world.tracks.get(tracks[at] ?? '');
const durationMs = (live: RunningWorld, player: DevicePlayer) =>
  Math.max(10, (trackOf(live, player)?.duration ?? 0) * 1000);
const positionMs = (now: number, player: DevicePlayer) =>
  player.positionMs + (player.isPlaying ? Math.max(0, now - player.since) : 0);

/** The status report of a zone's device. */
export function readDevice(live: RunningWorld, zone: StoredZone, device: StoredDevice): DeviceStatus {
  if (!device.reachable) return { online: false, state: 'offline', crossfade: zone.crossfade };
  const player = bringUpToDate(live, zone, device);
  const now = live.now();
  const isTurning = now < player.busyUntil;
  const state = isTurning ? 'transitioning' : player.isPlaying ? 'playing' : 'paused';
  const track = trackOf(live, player);
  if (!track) return { online: true, state: 'stopped', crossfade: zone.crossfade };
  const position = positionMs(now, player);
  const metadata: LiveMetadata = {
    durationMs: durationMs(live, player),
    positionMs: position,
    volume: device.volume,
    state,
  };
  const playing: ZonePlaying = {
    track: track.id,
    title: track.title,
    artistName: track.artistName,
    coverImage: track.coverImage,
    started: new Date(now - position).toISOString(),
    source: sourceOf(device),
    metadata,
  };
  return { online: true, state, playing, crossfade: zone.crossfade };
}

type PlayerCommand = 'pause' | 'resume' | 'next' | 'previous' | 'stop';

export function command(live: RunningWorld, zone: StoredZone, device: StoredDevice, type: PlayerCommand) {
  const player = bringUpToDate(live, zone, device);
  const now = live.now();
  const turnTo = (at: number) =>
    Object.assign(player, {
      at,
      positionMs: 0,
      since: now + TURN_MS,
      busyUntil: now + TURN_MS,
      isPlaying: true,
    });
  if (type === 'pause') {
    Object.assign(player, { positionMs: positionMs(now, player), since: now, isPlaying: false });
  } else if (type === 'stop') {
    Object.assign(player, { positionMs: 0, since: now, isPlaying: false });
  } else if (type === 'resume') {
    if (!player.isPlaying) Object.assign(player, { since: now, isPlaying: player.tracks.length > 0 });
  } else if (player.tracks.length) {
    const step = type === 'next' ? 1 : -1;
    turnTo((player.at + step + player.tracks.length) % player.tracks.length);
  }
}

export const deviceOf = ({ world }: RunningWorld, zone: StoredZone): StoredDevice | undefined =>
  world.devices.get(zone.streamingDevice ?? '');

export function unlinkDevice({ world }: RunningWorld, deviceId: Id) {
  for (const zone of world.zones.values()) {
    if (zone.streamingDevice === deviceId) delete zone.streamingDevice;
  }
}
