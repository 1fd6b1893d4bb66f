import { LANGUAGES } from '../../web/texts/languages';
import { readAddress } from '../address';
import { completeStep } from '../guide';
import { mayActAs, payerOf } from '../household';
import { one, type Ask, type OpenRoutes, type Routes } from '../http/ask';
import {
  allOf,
  boolean,
  email,
  filled,
  number,
  oneOf,
  orNull,
  shape,
  someOf,
  text,
  type Body,
  type Read,
} from '../http/fields';
import { Refusal, refuse } from '../http/refusal';
import { findPerson } from '../live';
import { ALL_PERMISSIONS } from '../permissions';
import { showUser } from '../present';
import type { User } from '../records';
import { keepPicture } from '../uploads';
import { makeDefaultLocation } from './locations';

/** Tours that were taken; the others open by themselves. */
const readTours: Read<User['productTours']> = value => {
  const tours = shape({ web: boolean, 'admin-dashboard': boolean })(value);
  return (
    tours && { ...(tours.web && { web: true }), ...(tours['admin-dashboard'] && { 'admin-dashboard': true }) }
  );
};

function changeSettings({ me, account, body }: Ask) {
  const { subscriptionLevel, deleteAccountAt, ...settings } = someOf(body, {
    first_name: text,
    last_name: text,
    company_name: text,
    company_address: readAddress,
    business_type: text,
    sub_business_type: orNull(text),
    brandName: orNull(text),
    language: oneOf(...LANGUAGES),
    timezone: orNull(text),
    crossFadeDuration: number,
    labelPreferences: shape({
      zone: oneOf('zone', 'device', 'user'),
      location: oneOf('location', 'team', 'user'),
    }),
    productTours: readTours,
    subscriptionLevel: oneOf('brand-admin', 'location'),
    deleteAccountAt: text,
  });
  const { labelPreferences, ...rest } = settings;
  Object.assign(me, rest);
  if (labelPreferences) {
    me.labelPreferences = { zone: 'zone', location: 'location', ...me.labelPreferences, ...labelPreferences };
  }
  if (subscriptionLevel) account.subscriptionLevel = subscriptionLevel;
  if (deleteAccountAt) account.deleteAccountAt = deleteAccountAt;
}

function actAs({ live, world, account }: Ask, userId: string) {
  const customer = one(world.users, userId, 'user');
  if (!mayActAs(account, userId)) refuse(403, 'This is none of your customers.');
  return live.sessions.open(customer);
}

function renew({ live, world, body }: { body: Body } & Pick<Ask, 'live' | 'world'>) {
  const { refresh_token } = allOf(body, { grant_type: oneOf('refresh_token'), refresh_token: text });
  const person = findPerson(world, live.sessions.spend(refresh_token));
  return person ? live.sessions.open(person.me) : refuse(401, 'The session has ended.');
}

export const openAccountRoutes: OpenRoutes = {
  'POST /v1/token': renew,
};

export const accountRoutes: Routes = {
  'GET /user/me': ask => showUser(ask.world, ask),
  'POST /user/settings': changeSettings,

  'POST /user/update-email': ({ world, me, body }) => {
    const wanted = allOf(body, { email }).email;
    if ([...world.users.values()].some(user => user.email === wanted && user !== me))
      refuse(409, 'Another account has this e-mail address.');
    me.email = wanted;
    const location = world.locations.get(me.id);
    if (location) location.email = wanted;
  },

  'POST /profile_picture': ask => {
    const maxBytes = 2 * 1024 * 1024;
    ask.me.profilePicture = keepPicture(ask, 'profilePicture', ['image/jpeg', 'image/png'], maxBytes);
  },

  'POST /set-password': ({ account, body }) => {
    const { oldPassword, password } = allOf(body, { oldPassword: text, password: filled });
    if (oldPassword !== account.password)
      throw new Refusal(400, { error: 'The current password is not right.' });
    account.password = password;
  },

  'POST /user/me/promote-to-brand-admin': ask => {
    const { me, account } = ask;
    if (account.brandId !== undefined) refuse(409, 'A location of a brand has its brand admin already.');
    Object.assign(me, { role: 'brand-admin', isBrandAdmin: true, permissions: [...ALL_PERMISSIONS] });
    // Who pays for the locations to come is still to be decided.
    account.subscriptionLevel = 'none';
    makeDefaultLocation(ask);
  },

  'POST /user/me/demote-from-brand-admin': ({ world, me, account }) => {
    if (me.role !== 'brand-admin') refuse(409, 'Only a brand admin can become a single location again.');
    const own = [...world.locations.values()].filter(location => location.brandId === me.id);
    if (own.some(location => !location.is_default))
      refuse(409, 'Delete your other locations first: only the default one can stay.');
    for (const location of own) world.locations.delete(location.id);
    Object.assign(me, { role: 'location', isBrandAdmin: false });
    account.subscriptionLevel = 'brand-admin';
  },

  'GET /has-super-admin': ({ world, me }) => ({
    hasSuperAdmin: [...world.accounts.values()].some(
      ({ isSuperAdmin, clients = [] }) =>
        isSuperAdmin && clients.some(({ id }) => id === payerOf(world, me.id)),
    ),
  }),

  'POST /impersonate': ask => actAs(ask, allOf(ask.body, { userId: filled }).userId),

  'POST /impersonate-location': ({ live, world, me, body }) => {
    const location = one(world.locations, allOf(body, { locationId: filled }).locationId, 'location');
    if (location.brandId !== me.id) refuse(403, 'This location belongs to another brand.');
    return live.sessions.open(one(world.users, location.id, 'user'));
  },

  'GET /me/trustpilot-invites': ({ account }) =>
    Object.fromEntries(account.reviewInvites.map(trigger => [trigger, true])),

  'POST /me/trustpilot-invites/:trigger': ({ account, me, param }) => {
    const trigger = param('trigger');
    if (account.reviewInvites.includes(trigger)) refuse(409, 'This invitation was sent before.');
    account.reviewInvites.push(trigger);
    return { referenceId: `${me.id}-${trigger}` };
  },
};

/** Steps that any request may complete. */
export function noteRequest({ world, me, headers }: Ask) {
  if (headers['x-app-platform'] === 'desktop') completeStep(world, me.id, 'get_app');
}
