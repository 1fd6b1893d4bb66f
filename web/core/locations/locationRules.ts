/*
 * Turns the service's location records and a flat list of zones into locations that hold their
 * zones, and sorts and filters them. buildLocations makes the first version, withCurrentZones puts
 * newer zones into it, and reuseLocations compares the result with the held locations to keep
 * unchanged objects. sortLocations and filterLocations work on such locations. Filters about
 * payment also need the table from readPaymentStatus, which is keyed by email. No function changes
 * the arrays it is given.
 */
import type { User } from '../auth/authTypes';
import { formatFullName, getRecordId } from '../auth/userRules';
import { comparable, matches } from '../comparable';
import { AppConfig } from '../config';
import type { OrderDirection } from '../listTypes';
import { reuseEqual } from '../store/reuseEqual';
import type { BillingSubscriptions } from '../users/billingTypes';
import type { Zone } from '../zones/zoneTypes';
import type {
  Location,
  LocationFilters,
  LocationOrder,
  LocationPaymentStatus,
  LocationRecord,
} from './locationTypes';

/** The made-up location of zones that have none. */
const NO_LOCATION_ID = '0';

export const ZONE_SOURCE_VALUES: readonly string[] = [
  'web',
  'devodoZu',
  'dudezid',
  'mobile',
  AppConfig.DESKTOP_TAG,
  'loxone',
  'sonos',
];

const collator = new Intl.Collator();

type Activity = Pick<Zone, 'isStreaming' | 'isZoneNewlyInactive'>;

/**
 * Lower ranks come first. A zone with both flags counts as streaming.
 */
const rankActivity = ({ isStreaming, isZoneNewlyInactive }: Activity) =>
  isStreaming ? 0 : isZoneNewlyInactive ? 1 : 2;

/** Streaming zones first, then those that stopped a short time ago. */
export const sortZonesByStatus = (zones: readonly Zone[]) =>
  zones.toSorted((a, b) => rankActivity(a) - rankActivity(b) || collator.compare(a.name, b.name));

const withZones = <T extends LocationRecord>(location: T, zones: Zone[]): T & Location => ({
  ...location,
  zones: sortZonesByStatus(zones),
  zonesUsed: zones.length,
});

const groupByLocation = (zones: readonly Zone[]) => {
  const groups = new Map<string, Zone[]>();
  for (const zone of zones) {
    // An empty id is treated like a missing one, so all such zones share one group.
    const id = zone.locationId || NO_LOCATION_ID;
    const group = groups.get(id);
    if (group) group.push(zone);
    else groups.set(id, [zone]);
  }
  return groups;
};

export const dropDefaultLocations = <T extends LocationRecord>(locations: T[], isBrandAdmin: boolean) =>
  isBrandAdmin ? locations.filter(({ is_default }) => !is_default) : locations;

/** Adds the zones to the service's locations. Zones without a location get a made-up one, except for brand admins. */
export function buildLocations(
  records: LocationRecord[],
  zones: readonly Zone[],
  user: User | null,
  isBrandAdmin: boolean,
): Location[] {
  // Makes a record from the user's own data, either as the default location of an account without
  // records or as the holder of zones without a location.
  const account = (id: string, is_default: boolean): LocationRecord => ({
    _id: id,
    id,
    is_default,
    email: user?.email ?? '',
    permissions: [],
    company_address: user?.company_address,
    location_name: user?.company_name || formatFullName(user?.first_name, user?.last_name),
    description: '',
  });
  if (records.length === 0) {
    // The single location gets all zones, whatever their locationId. It is marked as default, so
    // withCurrentZones keeps giving it all of them.
    return isBrandAdmin ? [] : [withZones(account(getRecordId(user) ?? '', true), [...zones])];
  }
  const groups = groupByLocation(zones);
  const locations = dropDefaultLocations(records, isBrandAdmin).map(record =>
    withZones(record, groups.get(record._id) ?? []),
  );
  const homeless = groups.get(NO_LOCATION_ID);
  return homeless && !isBrandAdmin
    ? [...locations, withZones(account(NO_LOCATION_ID, false), homeless)]
    : locations;
}

/** The locations with their current zones. */
export function withCurrentZones(locations: Location[], zones: Zone[]): Location[] {
  // An empty list leaves the locations with the zones they had instead of clearing them.
  if (zones.length === 0) return locations;
  const groups = groupByLocation(zones);
  return locations.map(location => {
    // The made-up location has the same id as the group of zones without a location, so this
    // lookup works for it, too.
    const own = groups.get(location._id);
    // The default location gets all zones if it is the only location, or if no zone belongs to it.
    const holdsAll = location.is_default && (!own || locations.length === 1);
    return withZones(location, holdsAll ? zones : (own ?? []));
  });
}

/** Zones change with every track. Unchanged locations stay the same objects, so that they aren't re-rendered. */
export function reuseLocations(held: Location[], fresh: Location[]): Location[] {
  const known = new Map(held.map(location => [location._id, location]));
  const next = fresh.map(location => reuseEqual(known.get(location._id), location));
  // The length must be compared as well: with A and B held and only A fresh, every remaining
  // element matches, and the removed B would stay. Equal locations in another order give the old
  // objects in a new array.
  const isSame = next.length === held.length && next.every((location, at) => location === held[at]);
  return isSame ? held : next;
}

/**
 * A location ranks like its most active zone: ranks 2 and 0 give 0. The constant 2 covers
 * locations without zones, which would otherwise get Infinity and come after the idle ones.
 */
const rankLocation = ({ zones }: Location) => Math.min(2, ...zones.map(rankActivity));
const nameKey = ({ location_name }: Location) => comparable(location_name);
const idKey = ({ id }: Location) => comparable(id);

/** By character codes, so that the order is the same in every language. */
const compareTexts = (a: string, b: string) => (a < b ? -1 : a > b ? 1 : 0);

function compareNames({ location_name: a }: Location, { location_name: b }: Location) {
  // Locations without a name come last: if only b lacks one, the result is 0 - 1 = -1 and a goes
  // first. Two nameless ones are equal.
  return a && b ? collator.compare(a, b) : Number(!a) - Number(!b);
}

const comparators: Record<LocationOrder, (a: Location, b: Location) => number> = {
  id: (a, b) => compareTexts(idKey(a), idKey(b)),
  name: (a, b) => compareTexts(nameKey(a), nameKey(b)),
  // The names only decide when the counts are equal, since a difference of 0 falls through to the
  // second comparison.
  zones: (a, b) => a.zones.length - b.zones.length || compareTexts(nameKey(a), nameKey(b)),
  status: (a, b) => rankLocation(a) - rankLocation(b) || compareNames(a, b),
};

export function sortLocations(
  locations: readonly Location[],
  orderBy: LocationOrder = 'id',
  orderDirection: OrderDirection = 'asc',
): Location[] {
  // The default parameter only covers undefined. An order without a comparator falls back to the
  // id here.
  const sorted = locations.toSorted(comparators[orderBy] ?? comparators.id);
  // Reversing the sorted copy also turns ties and nameless locations round, so by status those
  // come first within their rank.
  return orderDirection === 'desc' ? sorted.reverse() : sorted;
}

export const hasFilters = ({ search, status, source, subscription, paymentDue }: LocationFilters) =>
  Boolean(search || status || source || subscription || paymentDue);

/**
 * "issues" selects zones that stopped a short time ago. Any value other than "issues" and
 * "streaming" selects all zones that aren't streaming, including those.
 */
const matchesStatus = (zone: Zone, status: string) => {
  if (status === 'issues') return Boolean(zone.isZoneNewlyInactive);
  return status === 'streaming' ? zone.isStreaming : !zone.isStreaming;
};

/**
 * The source of what is playing always counts. The zone's own source only counts if it is one of
 * the listed values.
 */
const matchesSource = (zone: Zone, source: string) =>
  zone.playing?.source === source || (zone.source === source && ZONE_SOURCE_VALUES.includes(source));

const matchesSearch = (location: Location, search: string) => {
  const { email, description, location_name, company_address, zones } = location;
  const zoneNames = zones.map(({ name }) => name);
  return matches(search, email, description, location_name, company_address?.city, ...zoneNames);
};

/** Removes the zones and locations that don't match. */
export function filterLocations(
  locations: Location[],
  filters: LocationFilters,
  paymentStatus: LocationPaymentStatus,
): Location[] {
  const { search, status, source, subscription, paymentDue } = filters;
  const isCancelled = ({ email }: Location) => Boolean(paymentStatus[email]?.isCancelled);

  // Makes new location objects with a new count, so the given ones keep their zones. Locations
  // that end up empty are still included, and the calls below drop them.
  const keepZones = (list: Location[], keep: (zone: Zone, location: Location) => boolean) =>
    list.map(location => {
      const zones = location.zones.filter(zone => keep(zone, location));
      return { ...location, zones, zonesUsed: zones.length };
    });
  const hasZones = ({ zones }: Location) => zones.length > 0;

  let kept = locations;
  if (subscription) {
    // A cancelled location counts as unsubscribed as a whole. With two active zones it is missing
    // under "subscribed", but appears with both under "unsubscribed", and it even stays there
    // without zones. In other locations each zone is judged by its own active flag.
    const isWhole = (location: Location) => subscription === 'unsubscribed' && isCancelled(location);
    kept = keepZones(kept, (zone, location) =>
      subscription === 'subscribed'
        ? zone.active && !isCancelled(location)
        : !zone.active || isWhole(location),
    ).filter(location => hasZones(location) || isWhole(location));
  }
  if (status) kept = keepZones(kept, zone => matchesStatus(zone, status)).filter(hasZones);
  if (source) kept = keepZones(kept, zone => matchesSource(zone, source)).filter(hasZones);
  // An email without an entry has nothing due, so its location is dropped.
  if (paymentDue) kept = kept.filter(({ email }) => paymentStatus[email]?.hasUnpaidInvoices);
  // Comes last, so a zone name only matches if its zone passed the filters above. The search keeps
  // or drops whole locations and removes no single zones.
  return kept.filter(location => matchesSearch(location, search));
}

/** Only contains locations with unpaid invoices or cancelled subscriptions. */
export function readPaymentStatus({
  locationSubscriptions = [],
}: BillingSubscriptions): LocationPaymentStatus {
  const entries = locationSubscriptions.map(({ email, subscriptions = [] }) => {
    const dueInvoicesCount = subscriptions.reduce(
      (sum, { due_invoices_count = 0 }) => sum + due_invoices_count,
      0,
    );
    // An empty list would pass "every", so without the check of the length a location without
    // subscriptions would count as cancelled. A single subscription with another status, or with
    // none, makes this false.
    const isCancelled =
      subscriptions.length > 0 && subscriptions.every(({ status }) => status?.toLowerCase() === 'cancelled');
    return [email, { hasUnpaidInvoices: dueInvoicesCount > 0, dueInvoicesCount, isCancelled }] as const;
  });
  // If an email occurs more than once among the kept entries, the last one wins.
  return Object.fromEntries(
    entries.filter(([, { hasUnpaidInvoices, isCancelled }]) => hasUnpaidInvoices || isCancelled),
  );
}
