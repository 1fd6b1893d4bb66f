import { AppConfig, playerName } from '../../core/config';
import { isDeviceSource, toDeviceSource } from '../../core/zones/zoneRules';
import type { StreamingDevice, Zone } from '../../core/zones/zoneTypes';

/** The name that users see for our own player devices. */
export const PLAYER_DISPLAY_NAME = playerName;

function shortSerial(value: unknown): string | undefined {
  if (typeof value !== 'string') return undefined;
  return (
    value
      .replace(/[^a-z0-9]/gi, '')
      .slice(-4)
      .toUpperCase() || undefined
  );
}

const firstFilled = (...texts: unknown[]) =>
  texts.map(text => (typeof text === 'string' ? text.trim() : '')).find(Boolean);

// Find "4F2A" in "dudezid-4F2A", "SN 4F2A" and "Bar (4F2A)", but not "player" in "dudezid player": it has no digit.
const SERIALS_IN_NAMES = [
  /dudezid[-_ ]?(?=[a-z]*\d)([a-z0-9]+)/i,
  /\bsn[-_ ]?(?=[a-z]*\d)([a-z0-9]+)/i,
  /\(([a-z0-9]{2,8})\)$/i,
];

export function deviceSerial(device: StreamingDevice | null | undefined): string | undefined {
  if (!device) return undefined;
  const { serialNumber, serial_number, serial, deviceId, device_id, name } = device;
  const own = firstFilled(serialNumber, serial_number, serial, deviceId, device_id);
  if (own) return own;
  const text = firstFilled(name) ?? '';
  return SERIALS_IN_NAMES.map(pattern => pattern.exec(text)?.[1]).find(Boolean);
}

type SerialFields = { serialNumber?: string; serial_number?: string };

const KNOWN_SOURCES = ['web', 'dudezid', 'devodoZu', 'devodozu', 'mobile', 'sonos', 'loxone'];

/** If a zone has a device, `source` may contain the device's serial number instead of a type such as "sonos". */
function readSourceSerial({ source }: Zone) {
  const text = firstFilled(source);
  return text && text !== AppConfig.DESKTOP_TAG && !KNOWN_SOURCES.includes(text) ? text : undefined;
}

const findLinkedDevice = ({ streamingDevice }: Zone) =>
  typeof streamingDevice === 'object' ? streamingDevice : undefined;

const zoneDeviceSerial = (zone: Zone & SerialFields) =>
  deviceSerial(zone.device) ??
  readSourceSerial(zone) ??
  deviceSerial(findLinkedDevice(zone)) ??
  firstFilled(zone.serialNumber, zone.serial_number);

const isOwnBrand = (device: StreamingDevice | null | undefined) => device?.brand?.toLowerCase() === 'dudezid';

const nameOwnPlayer = (serial: string | undefined) => {
  const short = shortSerial(serial);
  return short ? `${PLAYER_DISPLAY_NAME} (${short})` : PLAYER_DISPLAY_NAME;
};

export function deviceDisplayName(device: StreamingDevice | null | undefined): string | undefined {
  if (!device) return undefined;
  if (isOwnBrand(device) || /dudezid|player tessiv|tessiv player/i.test(device.name ?? '')) {
    return nameOwnPlayer(deviceSerial(device));
  }
  return device.name || device.serialNumber || device.serial_number;
}

/** `translateLabel`: the label is a key of the namespace "zones". */
type SourceBadge = { sourceIcon: string; label: string; translateLabel: boolean };

/** Which device or application plays a zone; null if it is a browser, or unknown. */
export function deviceSourceBadge(zone: Zone): SourceBadge | null {
  const { device, playing, source } = zone;
  const linked: StreamingDevice | undefined = findLinkedDevice(zone) ?? undefined;
  if (!device && !zone.streamingDevice) {
    if (!source || source === 'web' || isDeviceSource(source)) return null;
    return { sourceIcon: playing?.source || source, label: source, translateLabel: true };
  }
  const isOwnPlayer =
    isOwnBrand(device) ||
    isOwnBrand(linked) ||
    source === 'dudezid' ||
    /dudezid/i.test(device?.name ?? '') ||
    (!device?.brand && playing?.source === 'dudezid');
  if (isOwnPlayer) {
    return { sourceIcon: 'dudezid', label: nameOwnPlayer(zoneDeviceSerial(zone)), translateLabel: false };
  }
  const reported = toDeviceSource(playing?.source);
  const kind = device?.brand?.toLowerCase() === 'devodozu' ? 'devodoZu' : reported;
  const name = device?.name || device?.serialNumber || device?.serial_number;
  return { sourceIcon: kind, label: name || reported, translateLabel: !name };
}
