import { isStreamingDeviceZone } from './zoneRules';
import type { DeviceKind, Zone, ZoneCommandType } from './zoneTypes';

type DeviceCapabilities = {
  commands: readonly ZoneCommandType[];
  /** Reports position, duration, volume and state. */
  liveStatus: boolean;
  /** Play, pause, skip, volume and crossfade can be steered from here. */
  remoteControls: boolean;
  /** Its track is shown; without live status by reading the zone again. */
  nowPlaying: boolean;
};

export const deviceCapabilities: Record<DeviceKind | 'default', DeviceCapabilities> = {
  devodozu: { commands: ['refresh_content'], liveStatus: false, remoteControls: false, nowPlaying: true },
  dudezid: {
    commands: [
      'pause',
      'resume',
      'next',
      'previous',
      'stop',
      'set_volume',
      'set_crossfade',
      'refresh_content',
    ],
    liveStatus: true,
    remoteControls: true,
    nowPlaying: true,
  },
  default: { commands: ['refresh_content'], liveStatus: false, remoteControls: false, nowPlaying: false },
};

type MaybeZone = Zone | null | undefined;

const isDeviceKind = (text: string | null | undefined): text is DeviceKind =>
  text === 'devodozu' || text === 'dudezid';

export const getDeviceKindCapabilities = (kind: string | null | undefined): DeviceCapabilities =>
  deviceCapabilities[isDeviceKind(kind) ? kind : 'default'];

/** `hasLiveProgress`: the device has already answered with a position, so it is no DevodoZu. */
export function getZoneDeviceKind(zone: MaybeZone, hasLiveProgress?: boolean): DeviceKind | null {
  if (!zone || !isStreamingDeviceZone(zone)) return null;
  const brand = zone.device?.brand?.toLowerCase();
  if (isDeviceKind(brand)) return brand;
  if (zone.playing?.source === 'dudezid') return 'dudezid';
  if (zone.playing?.source === 'devodoZu') return 'devodozu';
  return hasLiveProgress ? 'dudezid' : 'devodozu';
}

export function getZoneDeviceCapabilities(
  zone: MaybeZone,
  hasLiveProgress?: boolean,
): DeviceCapabilities | null {
  const kind = getZoneDeviceKind(zone, hasLiveProgress);
  return kind && getDeviceKindCapabilities(kind);
}

/** Of the zones whose devices tell all the time what they do; as a text it changes only with them. */
export const joinLiveZoneIds = (zones: readonly Zone[]) =>
  zones
    .filter(zone => getZoneDeviceCapabilities(zone)?.liveStatus)
    .map(({ id }) => id)
    .sort()
    .join();

export const zoneSupportsCommand = (zone: MaybeZone, command: ZoneCommandType, hasLiveProgress?: boolean) =>
  Boolean(getZoneDeviceCapabilities(zone, hasLiveProgress)?.commands.includes(command));

export function areRemoteControlsDisabled(zone: MaybeZone, hasLiveProgress: boolean, remoteMode: boolean) {
  if (!remoteMode && !isStreamingDeviceZone(zone)) return false;
  return !(getZoneDeviceCapabilities(zone, hasLiveProgress) ?? deviceCapabilities.default).remoteControls;
}

export const isDevodozuZone = (zone: MaybeZone, hasLiveProgress?: boolean) =>
  getZoneDeviceKind(zone, hasLiveProgress) === 'devodozu';
