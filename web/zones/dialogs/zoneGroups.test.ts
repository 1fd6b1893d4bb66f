/*
 * Checks how zones are grouped and in which order groups and zones come out.
 */
import { expect, it } from 'vitest';
import type { Zone } from '../../core/zones/zoneTypes';
import { compareTexts, groupByLocation } from './zoneGroups';

const zone = (name: string, place: Pick<Zone, 'locationId' | 'locationName'> = {}): Zone => ({
  _id: name,
  id: name,
  name,
  active: true,
  isStreaming: false,
  ...place,
});

it('groups zones by location, even if two have the same name; zones without one are last', () => {
  // "gone" has no entry in `names`, so Attic has an id but no known location. Bar precedes
  // Terrace, so "l2" is met before "l1".
  const zones = [
    zone('Roof'),
    zone('Bar', { locationId: 'l2' }),
    zone('Attic', { locationId: 'gone' }),
    zone('Terrace', { locationId: 'l1', locationName: ' Old Town ' }),
    zone('Lobby', { locationId: 'l3' }),
    zone('Cellar', { locationId: 'l1' }),
    zone('Dock', { locationId: 'l2' }),
  ];
  const names = new Map([
    ['l1', 'Old Town'],
    ['l2', 'Old Town'],
    ['l3', 'Harbour'],
  ]);
  const groups = groupByLocation(zones, names, (a, b) => compareTexts(a.name, b.name));
  // The two Old Town groups compare as equal and keep the order in which they were met. Roof and
  // Attic both lack a name but have different keys, so they stay apart.
  expect(groups.map(group => [group.locationName, ...group.zones.map(({ name }) => name)])).toEqual([
    ['Harbour', 'Lobby'],
    ['Old Town', 'Bar', 'Dock'],
    ['Old Town', 'Cellar', 'Terrace'],
    [undefined, 'Roof'],
    [undefined, 'Attic'],
  ]);
});
