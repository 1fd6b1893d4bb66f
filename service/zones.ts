/*
 * Changes what a zone plays and which zones exist in a running world. Adding and removing keep the
 * zone map, the users' lists of zone ids and the payer's seat history in step. Seats are counted
 * from the map at the moment of noting, so the map has to change first.
 */
import { billedTo } from './ownership';
import { findMedia } from './library';
import type { RunningWorld } from './runningWorld';
import type { Id, MediaContext, User, Zone } from './records';
import type { StoredZone, World } from './world';

/** Changes a zone's media and adds the change to its history. */
export function setMedia({ world, now, newId }: RunningWorld, zone: StoredZone, media: MediaContext) {
  // Choosing the current media again leaves no event in the history.
  if (zone.mediaToPlay?.type === media.type && zone.mediaToPlay.id === media.id) return;
  zone.mediaToPlay = media;
  const item = findMedia(world, media);
  world.events.push({
    _id: newId(),
    zoneId: zone.id,
    type:
      media.type === 'premadeStation'
        ? 'station'
        : media.type === 'premadePlaylist'
          ? 'playlist'
          : media.type,
    media: media.id,
    name: item?.name ?? '',
    coverImage: item?.coverImage ?? '',
    date: new Date(now()).toISOString(),
  });
}

type NewZone = Omit<Partial<Zone>, 'mediaToPlay'> & {
  name: string;
  ownerId: Id;
  mediaToPlay?: MediaContext | null;
};

/** Adds an active zone, also to the bill of the user who pays for it. */
export function addZone(live: RunningWorld, by: User, { mediaToPlay, ...given }: NewZone): StoredZone {
  const id = live.newId();
  // `given` comes last and so overrides the defaults, for example `active`.
  const zone: StoredZone = {
    _id: id,
    id,
    description: '',
    active: true,
    hasStreamingDevice: false,
    authorizedStations: [],
    authorizedPlaylists: [],
    authorizedSchedules: [],
    isZoneNewlyInactive: false,
    ...given,
  };
  live.world.zones.set(id, zone);
  // The zone was built without its media, so setMedia sees a change and records the first media as
  // well.
  if (mediaToPlay) setMedia(live, zone, mediaToPlay);
  // Owner, location and acting user can be the same person, who must not list the zone twice.
  for (const userId of new Set([zone.ownerId, zone.locationId, by.id])) {
    if (userId !== undefined) live.world.users.get(userId)?.zones.push(id);
  }
  noteSeats(live, by, payerOfZone(live.world, zone), 'add');
  return zone;
}

export function removeZone(live: RunningWorld, by: User, zone: StoredZone) {
  live.world.zones.delete(zone.id);
  for (const user of live.world.users.values()) user.zones = user.zones.filter(id => id !== zone.id);
  // The zone object is still at hand to find the payer, but no longer counts as a seat.
  noteSeats(live, by, payerOfZone(live.world, zone), 'remove');
}

/**
 * Without an account for its location, a zone is paid for by its owner.
 */
const payerOfZone = (world: World, { locationId = '', ownerId }: StoredZone) =>
  world.accounts.has(locationId) ? billedTo(world, locationId) : ownerId;

export const countSeats = ({ world }: RunningWorld, payerId: Id) =>
  [...world.zones.values()].filter(zone => zone.active && payerOfZone(world, zone) === payerId).length;

function noteSeats(live: RunningWorld, by: User, payerId: Id, action: 'add' | 'remove') {
  // The newest change comes first. For a payer without a billing record, nothing is noted.
  live.world.billing.get(payerId)?.seatChanges.unshift({
    id: live.newId(),
    createdAt: new Date(live.now()).toISOString(),
    action,
    user: { email: by.email },
    quantity: countSeats(live, payerId),
  });
}
