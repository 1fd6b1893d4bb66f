import { currentSession } from '../../core/service/session';
import { readStored, writeStored } from '../../core/store/stored';
import type { DeviceKind } from '../../core/zones/zoneTypes';

const ZONES_KEY = 'zone-selection-tour-dismissed';
const DEVICES_KEY = 'remote-device-tour-dismissed';
const KINDS: DeviceKind[] = ['devodozu', 'dudezid'];

type UserId = string | null | undefined;

const readTexts = (value: unknown): string[] =>
  Array.isArray(value) ? value.filter(each => typeof each === 'string') : [];

const readZoneDismissals = () => readStored(ZONES_KEY, readTexts);

export const isZoneSelectionTourDismissed = (userId: UserId) =>
  Boolean(userId) && readZoneDismissals().some(id => id === userId);

export function dismissZoneSelectionTour(userId: string) {
  writeStored(ZONES_KEY, [...new Set([...readZoneDismissals(), userId])]);
}

/** By user id: the types of devices whose tour the user has dismissed for good. */
export const readRemoteDeviceTourDismissals = () =>
  readStored(DEVICES_KEY, (value): Record<string, DeviceKind[]> => {
    // Earlier releases stored a list of user ids, which stood for all types of devices.
    if (Array.isArray(value)) return Object.fromEntries(readTexts(value).map(id => [id, KINDS]));
    if (typeof value !== 'object' || !value) return {};
    const entries = Object.entries(value);
    return Object.fromEntries(
      entries.map(([id, kinds]) => [id, KINDS.filter(kind => readTexts(kinds).includes(kind))]),
    );
  });

export const isRemoteDeviceTourDismissed = (userId: UserId, kind: DeviceKind | null) =>
  Boolean(userId && kind && readRemoteDeviceTourDismissals()[userId]?.includes(kind));

export function dismissRemoteDeviceTour(userId: string, kind: DeviceKind) {
  const all = readRemoteDeviceTourDismissals();
  writeStored(DEVICES_KEY, { ...all, [userId]: [...new Set([...(all[userId] ?? []), kind])] });
}

let opened = { session: currentSession(), tours: new Set<string>() };

/** Which tours about zones and devices have been opened since the last sign-in or reload. */
export function openedTours(): Set<string> {
  const session = currentSession();
  if (opened.session !== session) opened = { session, tours: new Set() };
  return opened.tours;
}
