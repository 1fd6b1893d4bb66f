import { apiClient } from '../apiClient';
import { apiPath } from '../apiPath';
import type { Permission, TokenData } from '../auth/authTypes';
import type {
  CompanyAddress,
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

export const locationsApi = {
  getUserLocations: async () => (await apiClient.get<ServedLocation[]>('/locations')).map(readLocation),
  getUserLocation: async (id: string) =>
    readLocation(await apiClient.get<ServedLocation>(apiPath`/locations/${id}`)),
  createLocation: (location: NewLocation) => apiClient.post<CreatedLocation>('/locations', location),
  updateLocation: (id: string, changes: LocationChanges) =>
    apiClient.patch<Partial<LocationRecord>>(apiPath`/locations/${id}`, changes),
  deleteLocation: (id: string) => apiClient.delete(apiPath`/locations/${id}`),

  getLocationsPermissions: () => apiClient.get<Permission[]>('/locations/permissions'),
  updateLocationsPermissions: (permissions: Permission[]) =>
    apiClient.put('/locations/permissions/replace', { permissions }),

  inviteLocation: (email: string) => apiClient.post('/locations/invite', { email }),
  async getPendingLocationInvitations() {
    const { invitations } = await apiClient.get<{ invitations: LocationInvitation[] }>(
      '/locations/invitations',
    );
    return invitations;
  },
  cancelLocationInvitation: (id: string) => apiClient.delete(apiPath`/locations/invitations/${id}`),
  resendLocationInvitation: (id: string, email?: string) =>
    apiClient.post(apiPath`/locations/invitations/${id}/resend`, email ? { email } : {}),

  updateCrossfadeDurationForAllLocations: (seconds: number) =>
    apiClient.patch('/locations/crossfade-duration', { crossFadeDuration: seconds }),

  /** Gives a session of the location's own account. */
  impersonateLocation: (locationId: string) =>
    apiClient.post<TokenData>('/impersonate-location', { locationId }),
};
