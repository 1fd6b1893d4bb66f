import type { Permission, TokenData } from '../auth/authTypes';
import { followEdits } from '../requests/followEdits';
import { apiClient } from '../service/apiClient';
import { apiPath } from '../service/apiPath';
import type { CompanyAddress } from './addressTypes';
import type {
  CreatedLocation,
  LocationChanges,
  LocationInvitation,
  LocationRecord,
  NewLocation,
} from './locationTypes';

type ServedLocation = Omit<LocationRecord, 'company_address'> & { company_address?: CompanyAddress | null };

const readLocation = (served: ServedLocation): LocationRecord => ({
  ...served,
  id: served._id || served.id,
  company_address: served.company_address ?? undefined,
});

const { edit, afterEdits } = followEdits();

export const locationsApi = {
  getUserLocations: () =>
    afterEdits(async () => (await apiClient.get<ServedLocation[]>('/locations')).map(readLocation)),
  getUserLocation: (id: string) =>
    afterEdits(async () => readLocation(await apiClient.get<ServedLocation>(apiPath`/locations/${id}`))),
  createLocation: (location: NewLocation) => edit(apiClient.post<CreatedLocation>('/locations', location)),
  updateLocation: (id: string, changes: LocationChanges) =>
    edit(apiClient.patch<Partial<LocationRecord>>(apiPath`/locations/${id}`, changes)),
  deleteLocation: (id: string) => edit(apiClient.delete(apiPath`/locations/${id}`)),

  getLocationsPermissions: () => apiClient.get<Permission[]>('/locations/permissions'),
  updateLocationsPermissions: (permissions: Permission[]) =>
    apiClient.put('/locations/permissions/replace', { permissions }),

  inviteLocation: (email: string) => edit(apiClient.post('/locations/invite', { email })),
  getPendingLocationInvitations: () =>
    afterEdits(async () => {
      const { invitations } = await apiClient.get<{ invitations: LocationInvitation[] }>(
        '/locations/invitations',
      );
      return invitations;
    }),
  cancelLocationInvitation: (id: string) => edit(apiClient.delete(apiPath`/locations/invitations/${id}`)),
  resendLocationInvitation: (id: string, email?: string) =>
    apiClient.post(apiPath`/locations/invitations/${id}/resend`, email ? { email } : {}),

  updateCrossfadeDurationForAllLocations: (seconds: number) =>
    apiClient.patch('/locations/crossfade-duration', { crossFadeDuration: seconds }),

  /** Gives a session of the location's own account. */
  impersonateLocation: (locationId: string) =>
    apiClient.post<TokenData>('/impersonate-location', { locationId }),
};
