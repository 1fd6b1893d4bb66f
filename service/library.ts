/*
 * Connects stations, playlists and schedules with the zones that may play them or do play them.
 * `ALLOWED` turns a kind into the zone's matching list, so the same code serves all three kinds.
 * Being allowed and being played are separate: `allowOnZones` and `forbidEverywhere` change the
 * lists but leave `mediaToPlay` and the time slots alone, and `usesOf` reads just those two.
 */
import { accountOwnerOf, zonesOf } from './ownership';
import type { RunningWorld, Person } from './runningWorld';
import type { Id, MediaContext } from './records';
import type { StoredZone, World } from './world';

type Kind = 'station' | 'playlist' | 'schedule';
type AllowedList = 'authorizedStations' | 'authorizedPlaylists' | 'authorizedSchedules';
const ALLOWED: Record<Kind, AllowedList> = {
  station: 'authorizedStations',
  playlist: 'authorizedPlaylists',
  schedule: 'authorizedSchedules',
};

/** Finds an item that a zone can play. */
export function findMedia(
  world: World,
  { type, id }: MediaContext,
): { id: Id; name: string; coverImage?: string } | undefined {
  if (type === 'schedule') return world.schedules.get(id);
  // Either type searches both maps, so a pre-made station is also found under the type "station".
  if (type === 'station' || type === 'premadeStation')
    return world.stations.get(id) ?? world.premadeStations.get(id);
  if (id === 'liked-tracks') return { id, name: 'Liked tracks' };
  if (id === 'banned-tracks') return { id, name: 'Banned tracks' };
  return world.playlists.get(id) ?? world.premadePlaylists.get(id);
}

/** The user's own items. In a location of a brand, also the brand's items that its zones may play. */
export function libraryOf<T extends { id: Id; ownerId: Id }>(
  world: World,
  person: Person,
  kind: Kind,
  items: Map<Id, T>,
): T[] {
  const { account, me } = person;
  // An item counts as allowed if at least one of the person's zones lists it. Without a brand the
  // set stays empty, and just the user's own items remain.
  const allowed = new Set(
    account.brandId === undefined ? [] : zonesOf(world, person).flatMap(zone => zone[ALLOWED[kind]]),
  );
  return [...items.values()].filter(
    item => item.ownerId === me.id || (item.ownerId === account.brandId && allowed.has(item.id)),
  );
}

export function allowOnZones(world: World, person: Person, kind: Kind, id: Id) {
  for (const zone of zonesOf(world, person)) {
    // This is the zone's own array, so `push` changes the zone. The check keeps duplicates out.
    const allowed = zone[ALLOWED[kind]];
    if (!allowed.includes(id)) allowed.push(id);
  }
}

/** Removes a deleted item from the zones' lists of allowed items. */
export function forbidEverywhere(world: World, kind: Kind, id: Id) {
  // Goes through the zones of all owners, because a brand's item can be allowed in zones of other
  // accounts.
  for (const zone of world.zones.values()) {
    const name = ALLOWED[kind];
    if (zone[name].includes(id)) zone[name] = zone[name].filter(other => other !== id);
  }
}

/** The zones and schedules that play an item. Being allowed in a zone doesn't count. */
export function usesOf({ world }: RunningWorld, ownerId: Id, kind: 'station' | 'playlist', id: Id) {
  const accountOwner = accountOwnerOf(world, ownerId);
  const zones = [...world.zones.values()].filter(
    zone => zone.ownerId === accountOwner && plays(zone, kind) && zone.mediaToPlay?.id === id,
  );
  // `kind` is also the name of the slot's field, which is why schedules aren't accepted here.
  const slots = [...world.timeslots.values()].filter(slot => slot[kind] === id);
  // The set lists a schedule once even if several of its slots play the item. Ids without a
  // schedule are dropped below.
  const schedules = new Set(slots.map(slot => slot.scheduleId));
  return {
    zones: zones.map(({ id, name }) => ({ id, name })),
    schedules: [...schedules]
      .flatMap(id => world.schedules.get(id) ?? [])
      .map(({ id, name }) => ({ id, name })),
  };
}

/**
 * The type must be equal: a zone playing a schedule that contains the playlist doesn't count as
 * playing the playlist.
 */
const plays = ({ mediaToPlay }: StoredZone, kind: Kind) => mediaToPlay?.type === kind;
