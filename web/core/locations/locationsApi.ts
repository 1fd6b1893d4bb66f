/*
 * Sends the requests about locations, their permissions and their invitations, and turns served
 * locations into complete records. Loads of locations and invitations go through `fetchFresh`,
 * while creating, changing, deleting, inviting and cancelling go through `trackEdit`. Both come
 * from one tracker created here and belong together, so a new call that edits these lists has to
 * use the same pair. The other calls go straight to `apiClient`.
 */
import type { Permission, TokenData } from '../auth/authTypes';
import { createEditTracker } from '../requests/editTracker';
import { apiClient } from '../service/apiClient';
import { apiPath } from '../service/apiPath';
import type {
  CreatedLocation,
  LocationChanges,
  LocationInvitation,
  LocationRecord,
  NewLocation,
} from './locationTypes';

/** A location as the service sends it: any field may be missing or null. */
type ServedLocation = { [Field in keyof LocationRecord]?: LocationRecord[Field] | null };

/**
 * The served fields are spread first, so unknown ones survive and the defaults below replace null
 * or missing values. A record `{ id: 'l2' }` comes out with `l2` in both id fields and an empty
 * name.
 */
function readLocation(served: ServedLocation): LocationRecord {
  // With `||` an empty `_id` also falls back to `id`, which `??` would not do.
  const id = served._id || served.id || '';
  return {
    ...served,
    _id: id,
    id,
    location_name: served.location_name ?? '',
    description: served.description ?? '',
    email: served.email ?? '',
    is_default: served.is_default ?? false,
    permissions: served.permissions ?? [],
    company_address: served.company_address ?? {},
  };
}

const { trackEdit, fetchFresh } = createEditTracker();

export const locationsApi = {
  getUserLocations: () =>
    fetchFresh(async () => {
      const served = await apiClient.get<ServedLocation[]>('/locations');
      // A record with neither id has got an empty string from `readLocation`, which is falsy, so
      // it is dropped here.
      return served.map(readLocation).filter(({ id }) => id);
    }),
  getUserLocation: (id: string) =>
    fetchFresh(async () => readLocation(await apiClient.get<ServedLocation>(apiPath`/locations/${id}`))),
  /** Resolves to the ids of the zones that the service has created with the location. */
  async createLocation(location: NewLocation): Promise<string[]> {
    const created = await trackEdit(apiClient.post<CreatedLocation | undefined>('/locations', location));
    // Returning `[]` from `flatMap` leaves a zone without an id out: `[{ _id: 'z1' }, {}]` gives
    // `['z1']`. An answer without a body or zones gives an empty list.
    return created?.zones?.flatMap(({ _id, id }) => _id || id || []) ?? [];
  },
  updateLocation: (id: string, changes: Partial<LocationChanges>) =>
    trackEdit(apiClient.patch<unknown>(apiPath`/locations/${id}`, changes)),
  deleteLocation: (id: string) => trackEdit(apiClient.delete(apiPath`/locations/${id}`)),

  getLocationsPermissions: () => apiClient.get<Permission[]>('/locations/permissions'),
  updateLocationsPermissions: (permissions: Permission[]) =>
    apiClient.put('/locations/permissions/replace', { permissions }),

  inviteLocation: (email: string) => trackEdit(apiClient.post('/locations/invite', { email })),
  getPendingLocationInvitations: () =>
    fetchFresh(async () => {
      const { invitations } = await apiClient.get<{ invitations?: LocationInvitation[] }>(
        '/locations/invitations',
      );
      return invitations ?? [];
    }),
  cancelLocationInvitation: (id: string) =>
    trackEdit(apiClient.delete(apiPath`/locations/invitations/${id}`)),
  // Without an e-mail, or with an empty one, the body is an empty object rather than one with a
  // blank address.
  resendLocationInvitation: (id: string, email?: string) =>
    apiClient.post(apiPath`/locations/invitations/${id}/resend`, email ? { email } : {}),

  updateCrossfadeDurationForAllLocations: (seconds: number) =>
    apiClient.patch('/locations/crossfade-duration', { crossFadeDuration: seconds }),

  /** Resolves to a session of the location's own account. */
  impersonateLocation: (locationId: string) =>
    apiClient.post<TokenData>('/impersonate-location', { locationId }),
};
