/*
 * Checks in three tables how a serial number is found, how a device is named, and which badge a
 * zone gets from both.
 */
import { expect, it } from 'vitest';
import type { Zone } from '../../core/zones/zoneTypes';
import { deviceDisplayName, deviceSerial, deviceSourceBadge, PLAYER_DISPLAY_NAME } from './deviceLabels';

const zone = (fields: Partial<Zone>): Zone => ({
  _id: 'z',
  id: 'z',
  name: 'Bar',
  active: true,
  isStreaming: true,
  ...fields,
});

// The "sn" in "Disney" doesn't start a word, and "(K)" is shorter than the two characters that
// brackets need. In the last row the blank serial number is skipped, and the trimmed `deviceId`
// wins over the name.
it.each([
  { device: { name: 'Dudezid_7F3A' }, serial: '7F3A' },
  { device: { name: 'Dudezid Player' }, serial: undefined },
  { device: { name: 'Disney Lounge' }, serial: undefined },
  { device: { name: 'Hall SN-40218' }, serial: '40218' },
  { device: { name: 'Lobby (K9)' }, serial: 'K9' },
  { device: { name: 'Lobby (K)' }, serial: undefined },
  { device: { name: 'Lobby (K9)', serialNumber: ' ', deviceId: 'x1 ' }, serial: 'x1' },
])('the serial number of $device is $serial', ({ device, serial }) => {
  expect(deviceSerial(device)).toBe(serial);
});

const own = (serial: string) => `${PLAYER_DISPLAY_NAME} (${serial})`;

// "ab-12 34x9" loses its separators, and the last four characters become "34X9".
it.each([
  { device: { brand: 'Dudezid', serialNumber: 'ab-12 34x9' }, name: own('34X9') },
  { device: { brand: 'dudezid' }, name: PLAYER_DISPLAY_NAME },
  { device: { brand: 'devodozu', name: 'Bar' }, name: 'Bar' },
])('$device is called $name', ({ device, name }) => {
  expect(deviceDisplayName(device)).toBe(name);
});

// "DZ-40218" is no known source type, so it is read as a serial number and shortened to "0218". In
// the last row the device has a brand of its own, so the playing source "dudezid" changes the
// label but not the icon.
it.each([
  { of: { source: 'web' }, badge: null },
  { of: { source: 'sonos' }, badge: { sourceIcon: 'sonos', label: 'sonos', translateLabel: true } },
  {
    of: { source: 'DZ-40218', streamingDevice: 'd', device: { brand: 'dudezid' } },
    badge: { sourceIcon: 'dudezid', label: own('0218'), translateLabel: false },
  },
  {
    of: { streamingDevice: 'd', device: { brand: 'devodoZu', name: 'Bar' } },
    badge: { sourceIcon: 'devodoZu', label: 'Bar', translateLabel: false },
  },
  {
    of: { streamingDevice: 'd' },
    badge: { sourceIcon: 'devodoZu', label: 'devodoZu', translateLabel: true },
  },
  {
    of: { streamingDevice: 'd', device: { brand: 'devodozu' }, playing: { source: 'dudezid' } },
    badge: { sourceIcon: 'devodoZu', label: 'dudezid', translateLabel: true },
  },
])('the badge of $of', ({ of, badge }) => {
  expect(deviceSourceBadge(zone(of))).toEqual(badge);
});
