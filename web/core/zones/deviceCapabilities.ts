import { isStreamingDeviceZone } from './zoneRules';
import type { DeviceKind, Zone, ZoneCommandType } from './zoneTypes';

type DeviceCapabilities = {
  commands: readonly ZoneCommandType[];
  /** Reports position, duration, volume and state. */
  liveStatus: boolean;
  /** The page can control playback, volume and crossfade. */
  remoteControls: boolean;
};

export const deviceCapabilities: Record<DeviceKind | 'default', DeviceCapabilities> = {
  devodozu: { commands: ['refresh_content'], liveStatus: false, remoteControls: false },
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
  },
  default: { commands: ['refresh_content'], liveStatus: false, remoteControls: false },
};

type MaybeZone = Zone | null | undefined;

const isDeviceKind = (text: string | null | undefined): text is DeviceKind =>
  text === 'devodozu' || text === 'dudezid';

/** `hasLiveProgress`: the device has already reported a position, which a DevodoZu never does. */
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
  return kind && deviceCapabilities[kind];
}

/**
 * Ids of all zones whose devices report their state continuously. A string, so that it only changes when these zones
 * do.
 */
export const joinLiveZoneIds = (zones: readonly Zone[]) =>
  zones
    .filter(zone => getZoneDeviceCapabilities(zone)?.liveStatus)
    .map(({ id }) => id)
    .sort()
    .join();
