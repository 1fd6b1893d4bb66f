import type { Person } from './runningWorld';
import type { Id, Permission, User } from './records';
import type { Account, StoredZone, World } from './world';

// A household is what is paid for together: a brand with its locations, or a user with a single location.

export const payerOf = (world: World, userId: Id): Id => world.accounts.get(userId)?.brandId ?? userId;

/** A location that is billed by itself has a bill of its own, the others share their household's. */
export const billedTo = (world: World, userId: Id): Id =>
  world.accounts.get(userId)?.subscriptionLevel === 'location' ? userId : payerOf(world, userId);

/** The zones that a user sees: a location those of its own, everyone else all of the household. */
export function zonesOf(world: World, { me, account }: Person): StoredZone[] {
  const zones = [...world.zones.values()];
  return account.brandId === undefined
    ? zones.filter(zone => zone.ownerId === me.id)
    : zones.filter(zone => zone.ownerId === account.brandId && zone.locationId === me.id);
}

/** Things of one's own household, and of the customers whom one may act as. */
export function maySee(world: World, { me, account }: Person, ownerId: Id) {
  const payer = payerOf(world, ownerId);
  return payer === payerOf(world, me.id) || mayImpersonate(account, payer);
}

/** Support goes on to the customers of a reseller whom it acts as, too. */
export const mayImpersonate = ({ isSuperAdmin, clients = [] }: Account, userId: Id) =>
  isSuperAdmin || clients.some(({ id }) => id === userId);

export const hasPermission = (me: User, permission: Permission) =>
  me.role !== 'location-admin' || me.permissions.includes(permission);
