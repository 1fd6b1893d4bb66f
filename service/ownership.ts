import type { Person } from './runningWorld';
import type { Id, Permission, User } from './records';
import type { Account, StoredZone, World } from './world';

// Rules for who owns an account, who pays for it, and who may see and do what.

/** The brand admin for all locations of a brand, otherwise the user. */
export const accountOwnerOf = (world: World, userId: Id): Id => world.accounts.get(userId)?.brandId ?? userId;

/** Returns the user whose bill contains this user's zones. Some locations of a brand pay for themselves. */
export const billedTo = (world: World, userId: Id): Id =>
  world.accounts.get(userId)?.subscriptionLevel === 'location' ? userId : accountOwnerOf(world, userId);

/** The zones that a user sees: a location of a brand only sees its own. */
export function zonesOf(world: World, { me, account }: Person): StoredZone[] {
  const zones = [...world.zones.values()];
  return account.brandId === undefined
    ? zones.filter(zone => zone.ownerId === me.id)
    : zones.filter(zone => zone.ownerId === account.brandId && zone.locationId === me.id);
}

/**
 * Whether the user may see the stations, playlists and schedules of this owner: either both belong to the same brand,
 * or the user may impersonate the owner or the owner's brand admin.
 */
export function maySee(world: World, { me, account }: Person, ownerId: Id) {
  const accountOwner = accountOwnerOf(world, ownerId);
  return accountOwner === accountOwnerOf(world, me.id) || mayImpersonate(account, accountOwner);
}

/** Super admins may impersonate everybody, also the customers of resellers. */
export const mayImpersonate = ({ isSuperAdmin, clients = [] }: Account, userId: Id) =>
  isSuperAdmin || clients.some(({ id }) => id === userId);

export const hasPermission = (me: User, permission: Permission) =>
  me.role !== 'location-admin' || me.permissions.includes(permission);
