import { createEditTracker } from '../requests/editTracker';
import { apiClient } from '../service/apiClient';
import type { User } from './authTypes';
import { readUser } from './userRules';

export type UserSettings = Partial<
  Pick<
    User,
    | 'first_name'
    | 'last_name'
    | 'company_name'
    | 'company_address'
    | 'business_type'
    | 'sub_business_type'
    | 'brandName'
    | 'language'
    | 'timezone'
    | 'crossFadeDuration'
    | 'labelPreferences'
    | 'productTours'
  >
> & { subscriptionLevel?: 'brand-admin' | 'location'; deleteAccountAt?: string };

const { trackEdit, fetchFresh } = createEditTracker();

export const userApi = {
  fetchUser: () => fetchFresh(async () => readUser(await apiClient.get('/user/me'))),
  /** Only the given fields change. */
  updateUserSettings: (settings: UserSettings) =>
    trackEdit(apiClient.post<unknown>('/user/settings', settings)),
  updateUserEmail: (email: string) => trackEdit(apiClient.post<unknown>('/user/update-email', { email })),
  updateUserProfileImage(file: File) {
    const form = new FormData();
    form.append('profilePicture', file);
    return trackEdit(apiClient.post<unknown>('/profile_picture', form));
  },
  promoteToBrandAdmin: () => apiClient.post<unknown>('/user/me/promote-to-brand-admin'),
  demoteFromBrandAdmin: () => apiClient.post<unknown>('/user/me/demote-from-brand-admin'),
  setPassword: (oldPassword: string, password: string) =>
    apiClient.post<unknown>('/set-password', { oldPassword, password }),
};
