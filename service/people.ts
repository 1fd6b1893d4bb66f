/*
 * Creates and removes users. A person consists of two records with the same id, the `User` that
 * the API shows and the `Account` with password and brand, so both are stored and deleted
 * together. A user without a brand also gets an empty billing record.
 */
import type { RunningWorld, Person } from './runningWorld';
import type { User } from './records';
import { refuse } from './http/refusal';
import type { Account } from './world';

type NewUser = Pick<User, 'email' | 'first_name' | 'last_name' | 'role' | 'permissions'> & Partial<User>;

export const fullName = ({ first_name, last_name, email }: User) =>
  `${first_name} ${last_name}`.trim() || email;

/** Creates a user. With `brandId`, the user is a location of that brand. */
export function addPerson(
  { world, newId }: RunningWorld,
  user: NewUser,
  { password, brandId }: Pick<Account, 'password' | 'brandId'>,
): Person {
  // Runs before an id is taken or a record stored. The comparison is exact, so upper and lower
  // case count as different.
  if ([...world.users.values()].some(({ email }) => email === user.email))
    refuse(409, 'Another account has this e-mail address.');
  const id = newId();
  // Fields of `user` replace the defaults above them, but cannot replace the new id below.
  const me: User = {
    zones: [],
    language: 'en',
    timezone: null,
    crossFadeDuration: 0,
    love: [],
    subscriptionState: brandId === undefined ? 'TRIAL' : 'SUBSCRIBED',
    ...user,
    _id: id,
    id,
  };
  // A location takes over its brand's subscription level; without a brand, it is `brand-admin`.
  const account: Account = {
    id,
    password,
    brandId,
    isSuperAdmin: false,
    subscriptionLevel: world.accounts.get(brandId ?? '')?.subscriptionLevel ?? 'brand-admin',
    banned: [],
    reviewInvites: [],
  };
  world.users.set(id, me);
  world.accounts.set(id, account);
  if (brandId === undefined)
    world.billing.set(id, {
      subscriptions: { brandAdminSubscriptions: [], locationSubscriptions: [], subscribedZones: 0 },
      seatChanges: [],
      address: {},
      hasPortal: false,
    });
  return { me, account };
}

export function removePerson({ world }: RunningWorld, id: string) {
  world.users.delete(id);
  world.accounts.delete(id);
  world.guides.delete(id);
}
