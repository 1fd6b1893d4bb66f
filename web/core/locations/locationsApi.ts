import { apiClient } from '../apiClient';
import { apiPath } from '../apiPath';
import type { Permission, TokenData } from '../auth/authTypes';
import type {
  CreatedLocation,
  LocationChanges,
  LocationInvitation,
  LocationRecord,
  NewLocation,
} from './locationTypes';

const withId = (location: LocationRecord): LocationRecord => ({
  ...location,
  id: location._id || location.id,
});

export const locationsApi = {
  getUserLocations: async () => (await apiClient.get<LocationRecord[]>('/locations')).map(withId),
  getUserLocation: async (id: string) =>
    withId(await apiClient.get<LocationRecord>(apiPath`/locations/${id}`)),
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
