/*
 * Manages the locations of a brand, the invitations to join it and the permissions that its
 * locations get. A location is stored under the same id as its user account, and code in several
 * places relies on this to get from one to the other. Locations come into being directly through a
 * brand admin or when an invited person signs up; both ways end in addLocation, which creates
 * user, location and first zone together. Name, e-mail address and permissions are held by both
 * user and location, so changes must reach both.
 */
import { findOr404, type SignedInRequest, type Routes } from '../http/request';
import { allOf, email, filled, list, number, someOf, text, type Read } from '../http/fields';
import { Refusal, refuse } from '../http/refusal';
import { completeStep } from '../guide';
import { addPerson, removePerson } from '../people';
import { ALL_PERMISSIONS } from '../permissions';
import { omit, showLocation, showZone } from '../present';
import type { RunningWorld, Person } from '../runningWorld';
import type { Permission, User } from '../records';
import { address } from '../requests';
import type { StoredInvitation, StoredLocation } from '../world';
import { addZone, removeZone } from '../zones';

/**
 * Seven days, or 604,800,000 milliseconds.
 */
const INVITATION_LIFE_MS = 7 * 24 * 3600_000;

/** The brand admin's own location. */
export function makeDefaultLocation({ world, me }: SignedInRequest) {
  // Keeps an existing location, so calling this again can't overwrite it.
  if (world.locations.has(me.id)) return;
  // The brand admin is user, location and brand in one, so all three ids are the same.
  world.locations.set(me.id, {
    _id: me.id,
    id: me.id,
    brandId: me.id,
    location_name: me.company_name || `${me.first_name} ${me.last_name}`,
    email: me.email,
    is_default: true,
    permissions: [...ALL_PERMISSIONS],
    company_address: me.company_address,
  });
}

/**
 * Users who are no brand admins get an empty list and not a refusal. The default location is
 * included.
 */
const locationsOf = ({ world, me }: SignedInRequest) =>
  me.role === 'brand-admin' ? [...world.locations.values()].filter(({ brandId }) => brandId === me.id) : [];

function findLocation({ world, me, param }: SignedInRequest): StoredLocation {
  const location = findOr404(world.locations, param('id'), 'location');
  // The brand may see its locations, and a location may see itself. Everyone else gets 404, as for
  // an unknown id.
  return location.brandId === me.id || location.id === me.id
    ? location
    : refuse(404, `There is no location "${location.id}".`);
}

function brandOnly({ me }: SignedInRequest) {
  if (me.role !== 'brand-admin') refuse(403, 'Only brand admins may do this.');
}

/**
 * Until the brand admin has chosen permissions, its locations get all of them. A chosen empty list
 * stays empty, because `??` replaces only a missing one.
 */
const permissionsOf = ({ account }: Person) => account.locationPermissions ?? ALL_PERMISSIONS;

type NewLocation = Pick<StoredLocation, 'location_name' | 'email' | 'description' | 'company_address'> &
  Partial<Pick<User, 'first_name' | 'last_name' | 'language'>> & { password: string };

/** Creates a location with its user account and its first zone. */
function addLocation(live: RunningWorld, by: Person, given: NewLocation) {
  const { me: brand } = by;
  // These three are taken out because the user record needs them under another name or not at all.
  // The remaining fields, such as the e-mail address, go to the user as they are.
  const { password, location_name, description, ...fields } = given;
  // A copy, because the source may be the shared constant or the brand's own setting. The user
  // gets another copy, so no two records share a list.
  const permissions = [...permissionsOf(by)];
  const { me: user } = addPerson(
    live,
    {
      ...fields,
      first_name: fields.first_name ?? '',
      last_name: fields.last_name ?? '',
      language: fields.language ?? brand.language,
      company_name: location_name,
      brandName: brand.brandName ?? brand.company_name,
      business_type: brand.business_type,
      role: 'location-admin',
      permissions: [...permissions],
      timezone: brand.timezone,
    },
    { password, brandId: brand.id },
  );
  // Needs the id of the new user, so the user must be created first.
  const location: StoredLocation = {
    _id: user.id,
    id: user.id,
    brandId: brand.id,
    location_name,
    description,
    email: user.email,
    is_default: false,
    permissions,
    company_address: fields.company_address,
  };
  live.world.locations.set(user.id, location);
  // The zone is owned by the brand and only refers to the location. deleteLocation finds it again
  // by `locationId`.
  const zone = addZone(live, brand, { name: location_name, ownerId: brand.id, locationId: user.id });
  return { user, location, zone };
}

function createLocation(request: SignedInRequest) {
  brandOnly(request);
  const { live, world, me, body } = request;
  const given = {
    ...allOf(body, {
      location_name: filled,
      email,
      password: filled,
      first_name: text,
      last_name: text,
      company_address: address,
    }),
    ...someOf(body, { description: text }),
  };
  const { location, zone } = addLocation(live, request, given);
  completeStep(world, me.id, 'invite_colleague');
  return { ...showLocation(location), zones: [showZone(live, zone)] };
}

/** If this e-mail address was invited by a brand, creates a location of that brand for it. */
export function acceptInvitation(live: RunningWorld, given: NewLocation): User | null {
  const { invitations, users, accounts } = live.world;
  // If several brands have invited this address, the first invitation found decides.
  const invitation = [...invitations.values()].find(({ inviteeEmail }) => inviteeEmail === given.email);
  const me = users.get(invitation?.brandId ?? '');
  const account = accounts.get(invitation?.brandId ?? '');
  // Returns null without changing anything if there is no invitation, the brand is gone or the
  // time is over.
  if (!invitation || !me || !account || Date.parse(invitation.expiresAt) < live.now()) return null;
  const { user } = addLocation(live, { me, account }, given);
  // Comes last, so that the invitation survives if creating the location throws.
  invitations.delete(invitation._id);
  return user;
}

function deleteLocation(request: SignedInRequest) {
  brandOnly(request);
  const { live, world, me } = request;
  const location = findLocation(request);
  if (location.is_default) refuse(409, 'The default location cannot be deleted.');
  // The zones go first, while the location and its user still exist. The loop runs over a separate
  // array, so removing zones can't disturb it.
  for (const zone of [...world.zones.values()].filter(zone => zone.locationId === location.id))
    removeZone(live, me, zone);
  world.locations.delete(location.id);
  removePerson(live, location.id);
}

function invite(request: SignedInRequest) {
  brandOnly(request);
  const { live, world, me, now, body } = request;
  const inviteeEmail = allOf(body, { email }).email;
  // Only brand admins are refused. An address that belongs to another kind of user can still be
  // invited.
  if ([...world.users.values()].some(user => user.email === inviteeEmail && user.role === 'brand-admin'))
    throw new Refusal(409, { code: 'LOCATION_ALREADY_BRAND_ADMIN', message: 'This is a brand admin.' });
  completeStep(world, me.id, 'invite_colleague');
  const known = [...world.invitations.values()].find(
    invitation => invitation.brandId === me.id && invitation.inviteeEmail === inviteeEmail,
  );
  // Inviting the same address again reuses the id, so the entry is replaced and gets a new expiry
  // time. A brand thus has one invitation per address.
  const id = known?._id ?? live.newId();
  world.invitations.set(id, {
    _id: id,
    brandId: me.id,
    inviteeEmail,
    createdAt: new Date(now).toISOString(),
    expiresAt: expiry(now),
  });
}

/**
 * Written as ISO text, which acceptInvitation parses again to compare it with the current time.
 */
const expiry = (now: number) => new Date(now + INVITATION_LIFE_MS).toISOString();

/**
 * An invitation of another brand is answered like one that doesn't exist.
 */
function findInvitation({ world, me, param }: SignedInRequest): StoredInvitation {
  const invitation = world.invitations.get(param('id'));
  return invitation?.brandId === me.id ? invitation : refuse(404, 'This invitation does not exist any more.');
}

/** Reads a permission. There is also one for each genre, such as "genre:jazz". */
const readPermission: Read<Permission> = value => {
  const permission = text(value);
  return ALL_PERMISSIONS.find(known => known === permission) ?? genrePermission(permission);
};
/**
 * "genre:jazz" comes back as the same text, but put together again so that TypeScript accepts it
 * as a permission. Any other unknown text, such as "jazz", gives undefined.
 */
const genrePermission = (permission = ''): Permission | undefined =>
  permission.startsWith('genre:') ? `genre:${permission.slice('genre:'.length)}` : undefined;

export const locationRoutes: Routes = {
  'GET /locations': request => locationsOf(request).map(showLocation),
  'GET /locations/:id': request => showLocation(findLocation(request)),
  'POST /locations': createLocation,
  'PATCH /locations/:id': request => {
    Object.assign(findLocation(request), request.body);
  },
  'DELETE /locations/:id': deleteLocation,
  'PATCH /locations/crossfade-duration': request => {
    brandOnly(request);
    const { crossFadeDuration } = allOf(request.body, { crossFadeDuration: number });
    // The duration is kept by the user and not by the location. The default location has the brand
    // admin's id, so this changes the brand admin's own setting too.
    for (const { id } of locationsOf(request)) {
      const user = request.world.users.get(id);
      if (user) user.crossFadeDuration = crossFadeDuration;
    }
  },

  'GET /locations/invitations': ({ world, me }) => ({
    invitations: [...world.invitations.values()]
      .filter(({ brandId }) => brandId === me.id)
      .map(invitation => ({ ...omit(invitation, 'brandId'), id: invitation._id })),
  }),
  'POST /locations/invite': invite,
  'POST /locations/invitations/:id/resend': request => {
    // Counts seven days from now under the same id, which also revives an invitation that has
    // expired.
    findInvitation(request).expiresAt = expiry(request.now);
  },
  'DELETE /locations/invitations/:id': request => {
    request.world.invitations.delete(findInvitation(request)._id);
  },

  'GET /locations/permissions': request => {
    brandOnly(request);
    return permissionsOf(request);
  },
  'PUT /locations/permissions/replace': request => {
    brandOnly(request);
    const { permissions } = allOf(request.body, { permissions: list(readPermission) });
    // Locations created later start with this list, through permissionsOf.
    request.account.locationPermissions = permissions;
    // The default location is the brand admin's own and keeps its permissions.
    for (const location of locationsOf(request).filter(({ is_default }) => !is_default)) {
      // Location and user each get their own copy, so a later change to one list can't leak into
      // another.
      location.permissions = [...permissions];
      const user = request.world.users.get(location.id);
      if (user) user.permissions = [...permissions];
    }
    completeStep(request.world, request.me.id, 'explicit_configured');
  },
};
