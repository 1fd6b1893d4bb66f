import { selectLocationsWithZones } from '../../core/locations/locationsSelectors';
import { withValues } from '../../core/pages/useQueryChange';
import type { RootState } from '../../core/store/rootState';

export type HistoryMode = 'tracks' | 'objects';

export const HISTORY_SEARCH_ID = 'history-search';

export const readMode = (address: URLSearchParams): HistoryMode =>
  address.get('section') === 'objects' ? 'objects' : 'tracks';

/** Returns the zones in the account's order. The `zones` of a location are sorted by status, so their order changes. */
export function selectZoneOptions(state: RootState, locationId: string | undefined) {
  const locations = selectLocationsWithZones(state);
  const held = new Set(
    locations
      .filter(({ id }) => !locationId || id === locationId)
      .flatMap(({ zones }) => zones.map(({ id }) => id)),
  );
  // Without `locationId`, returns the zones that belong to no location.
  return state.zones.zones.filter(({ id }) => held.has(id) === Boolean(locationId));
}

function findLocation(state: RootState, address: URLSearchParams) {
  const locations = selectLocationsWithZones(state);
  const asked = address.get('locationId');
  if (asked) return locations.find(({ id }) => id === asked);
  const zoneId = address.get('zoneId');
  if (!state.zones.zones.some(({ id }) => id === zoneId)) return locations[0];
  return locations.find(({ zones }) => zones.some(({ id }) => id === zoneId));
}

/** Returns location and zone from the URL. By default, the first zone of the first location. */
export function choosePlace(state: RootState, address: URLSearchParams) {
  const locationId = findLocation(state, address)?.id;
  const asked = address.get('zoneId');
  const zones = locationId || asked ? selectZoneOptions(state, locationId) : [];
  return { locationId, zoneId: (asked ? zones.find(({ id }) => id === asked) : zones[0])?.id };
}

/** Adds the search and the selected dates to the query of the URL, and removes ids that don't exist. */
export function writeHistoryAddress(
  { playbackHistory, zones, locations }: RootState,
  before: URLSearchParams,
) {
  const { search, dates, areDatesChosen } = playbackHistory;
  const [from, to] = areDatesChosen ? dates : [];
  const address = withValues(before, { search, from, to });
  if (readMode(address) === 'tracks') address.delete('section');
  for (const [key, records] of Object.entries({ locationId: locations.locations, zoneId: zones.zones })) {
    const isKnown = records.length === 0 || records.some(({ id }) => id === address.get(key));
    if (!isKnown) address.delete(key);
  }
  return address;
}

/** Returns `undefined` if the URL has no valid dates. */
export function readDates(address: URLSearchParams): [string, string] | undefined {
  const from = address.get('from') ?? '';
  const to = address.get('to') ?? '';
  return Date.parse(from) <= Date.parse(to) ? [from, to] : undefined;
}
