import type { User } from '../../core/auth/authTypes';
import { formatFullName, getRecordId } from '../../core/auth/userRules';
import { comparable } from '../../core/comparable';
import type { Station } from '../../core/stations/stationTypes';

/** `createdBy` is an e-mail address, an id or a full name. The first two may have other words around them. */
export function isCreatedByUser(createdBy: string | undefined, user: User | null): boolean {
  const creator = comparable(createdBy);
  if (!creator || !user) return false;
  const marks = [comparable(user.email), comparable(getRecordId(user))].filter(Boolean);
  const fullName = formatFullName(user.first_name, user.last_name);
  return marks.some(mark => creator.includes(mark)) || creator === comparable(fullName);
}

export const isBrandStation = ({ createdBy, userCreated }: Station, user: User | null) =>
  !isCreatedByUser(createdBy, user) && !userCreated;

const NUMBERED_NAME_PATTERN = /^(.+) \((\d+)\)$/s;

/** Splits "Morning (2)" into "Morning" and 2. */
function readName(name: string) {
  const [, base, number] = NUMBERED_NAME_PATTERN.exec(name.trim()) ?? [];
  return base === undefined ? { base: name.trim() } : { base: base.trim(), number: Number(number) };
}

/** Moves numbered copies behind their original, if the list contains it. */
export function orderNumberedCopies<T extends { name: string }>(items: readonly T[]): T[] {
  const named = items.map(item => ({ item, ...readName(item.name) }));
  const copies = new Map<string, typeof named>();
  for (const { base, number } of named) if (number === undefined) copies.set(base, []);
  const others = named.filter(each => {
    const siblings = each.number === undefined ? undefined : copies.get(each.base);
    siblings?.push(each);
    return !siblings;
  });
  return others.flatMap(({ item, base, number }) => {
    if (number !== undefined) return item;
    const followers = copies.get(base) ?? [];
    // If two originals have the same name, only the first one gets the copies.
    copies.delete(base);
    return [item, ...followers.toSorted((a, b) => (a.number ?? 0) - (b.number ?? 0)).map(copy => copy.item)];
  });
}

/** Shorter descriptions may be equal by chance. */
const MIN_MATCH_DESCRIPTION_LENGTH = 40;

/**
 * A brand station with the same description as one of the user's stations counts as a version of it, and moves next to
 * it.
 */
function attachByDescription(own: Station[], brand: Station[]) {
  const isTelling = (description: string) => description.length >= MIN_MATCH_DESCRIPTION_LENGTH;
  const attached = new Map<string, Station[]>();
  for (const station of own) {
    const description = station.description.trim();
    if (isTelling(description)) attached.set(description, []);
  }
  const rest = brand.filter(station => {
    const siblings = attached.get(station.description.trim());
    siblings?.push(station);
    return !siblings;
  });
  const withAttached = own.flatMap(station => {
    const description = station.description.trim();
    const followers = attached.get(description) ?? [];
    attached.delete(description);
    return [station, ...followers];
  });
  return { own: withAttached, brand: rest };
}

type StationGroups = Record<'brand' | 'own' | 'saved', Station[]>;

/** Groups the library's stations by origin: the brand, the user, or pre-made ones. */
export function groupLibraryStations(stations: readonly Station[], user: User | null): StationGroups {
  const ownNames = new Set(
    stations
      .filter(station => !station.preMadeOriginId && !isBrandStation(station, user))
      .map(({ name }) => readName(name).base),
  );
  const groups: StationGroups = { brand: [], own: [], saved: [] };
  for (const station of stations) {
    const { base, number } = readName(station.name);
    const isCopyOfOwn = number !== undefined && ownNames.has(base);
    if (station.preMadeOriginId) groups.saved.push(station);
    else if (isBrandStation(station, user) && !isCopyOfOwn) groups.brand.push(station);
    else groups.own.push(station);
  }
  const { own, brand } = attachByDescription(orderNumberedCopies(groups.own), groups.brand);
  return { own, brand: orderNumberedCopies(brand), saved: orderNumberedCopies(groups.saved) };
}
