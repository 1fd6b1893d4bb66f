/*
 * Answers requests about the signed-in user's own account: profile, settings, password, role and
 * sessions. Each handler gets the request's records and changes them in place, so there is no
 * separate step for saving. Data is split between `me`, the user record, and `account`, which
 * holds such things as the password, the subscription level and a reseller's clients. Renewing a
 * session is in a table of its own, because it must work without a signed-in user.
 */
import { completeStep } from '../guide';
import { mayImpersonate, accountOwnerOf } from '../ownership';
import { findOr404, type SignedInRequest, type OpenRoutes, type Routes } from '../http/request';
import { allOf, email, filled, oneOf, text, type Body } from '../http/fields';
import { Refusal, refuse } from '../http/refusal';
import { findPerson } from '../runningWorld';
import { ALL_PERMISSIONS } from '../permissions';
import { showUser } from '../present';
import { keepPicture } from '../uploads';
import { makeDefaultLocation } from './locations';

/**
 * Opens a session as the customer, so the caller gets the same kind of answer as from a renewal.
 * The user is looked up first: an unknown id is refused before the question of permission arises.
 */
function impersonate({ live, world, account }: SignedInRequest, userId: string) {
  const customer = findOr404(world.users, userId, 'user');
  if (!mayImpersonate(account, userId)) refuse(403, 'This is none of your customers.');
  return live.sessions.open(customer);
}

/**
 * Takes only `live` and `world`, since nobody is signed in yet: the refresh token alone tells
 * whose session goes on. If it leads to no person, the answer is 401.
 */
function renew({ live, world, body }: { body: Body } & Pick<SignedInRequest, 'live' | 'world'>) {
  const { refresh_token } = allOf(body, { grant_type: oneOf('refresh_token'), refresh_token: text });
  const person = findPerson(world, live.sessions.spend(refresh_token));
  return person ? live.sessions.open(person.me) : refuse(401, 'The session has ended.');
}

export const openAccountRoutes: OpenRoutes = {
  'POST /v1/token': renew,
};

export const accountRoutes: Routes = {
  'GET /user/me': request => showUser(request.world, request),
  'POST /user/settings': ({ me, account, body }) => {
    // The whole body goes to one of the two records. If it has either of these keys, its other
    // fields are stored in the account too.
    const isHidden = 'subscriptionLevel' in body || 'deleteAccountAt' in body;
    Object.assign(isHidden ? account : me, body);
  },

  'POST /user/update-email': ({ world, me, body }) => {
    const wanted = allOf(body, { email }).email;
    // The comparison with `me` lets users send their present address again without a conflict.
    if ([...world.users.values()].some(user => user.email === wanted && user !== me))
      refuse(409, 'Another account has this e-mail address.');
    me.email = wanted;
    // A location has the same id as its user and keeps its own copy of the e-mail address, so both
    // must change together.
    const location = world.locations.get(me.id);
    if (location) location.email = wanted;
  },

  'POST /profile_picture': request => {
    // 2 MiB, which is 2,097,152 bytes.
    const maxBytes = 2 * 1024 * 1024;
    request.me.profilePicture = keepPicture(request, 'profilePicture', ['image/jpeg', 'image/png'], maxBytes);
  },

  'POST /set-password': ({ account, body }) => {
    const { oldPassword, password } = allOf(body, { oldPassword: text, password: filled });
    if (oldPassword !== account.password)
      throw new Refusal(400, { error: 'The current password is not right.' });
    account.password = password;
  },

  'POST /user/me/promote-to-brand-admin': request => {
    const { me, account } = request;
    // The account of a location that was created for a brand carries that brand's id. Such a
    // location can't become a brand itself.
    if (account.brandId !== undefined) refuse(409, 'A location of a brand has its brand admin already.');
    Object.assign(me, { role: 'brand-admin', isBrandAdmin: true, permissions: [...ALL_PERMISSIONS] });
    // The brand admin hasn't decided yet who will pay for the locations.
    account.subscriptionLevel = 'none';
    // Does nothing if the user has a default location already.
    makeDefaultLocation(request);
  },

  'POST /user/me/demote-from-brand-admin': ({ world, me, account }) => {
    if (me.role !== 'brand-admin') refuse(409, 'Only a brand admin can become a single location again.');
    // The default location belongs to the brand as well, so it is in this list and is deleted
    // below. The check for other locations comes before any change, so a refusal leaves everything
    // as it was.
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
        isSuperAdmin && clients.some(({ id }) => id === accountOwnerOf(world, me.id)),
    ),
  }),

  'POST /impersonate': request => impersonate(request, allOf(request.body, { userId: filled }).userId),

  'POST /impersonate-location': ({ live, world, me, body }) => {
    const location = findOr404(world.locations, allOf(body, { locationId: filled }).locationId, 'location');
    if (location.brandId !== me.id) refuse(403, 'This location belongs to another brand.');
    // A location's id is also the id of its user, so no other link between the two is needed.
    return live.sessions.open(findOr404(world.users, location.id, 'user'));
  },

  'GET /me/trustpilot-invites': ({ account }) =>
    Object.fromEntries(account.reviewInvites.map(trigger => [trigger, true])),

  'POST /me/trustpilot-invites/:trigger': ({ account, me, param }) => {
    const trigger = param('trigger');
    // Each trigger is accepted once per account. The list also feeds the GET route, which turns it
    // into an object such as { trigger: true }.
    if (account.reviewInvites.includes(trigger)) refuse(409, 'This invitation was sent before.');
    account.reviewInvites.push(trigger);
    return { referenceId: `${me.id}-${trigger}` };
  },
};

/** Completes the step "get_app" of the onboarding guide as soon as a request comes from the desktop application. */
export function noteRequest({ world, me, headers }: SignedInRequest) {
  if (headers['x-app-platform'] === 'desktop') completeStep(world, me.id, 'get_app');
}
