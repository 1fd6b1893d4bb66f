import { apiClient } from '../apiClient';
import type { User } from './authTypes';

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

let finishedEdits = 0;

/** An edit that ended while the record was under way may be missing in it: then it is asked for again. */
async function fetchUser(): Promise<User> {
  const editsBefore = finishedEdits;
  const user = await apiClient.get<User>('/user/me');
  return editsBefore === finishedEdits ? user : fetchUser();
}

const edit = (path: string, changes: object) =>
  apiClient.post<unknown>(path, changes).finally(() => {
    finishedEdits += 1;
  });

export const userApi = {
  fetchUser,
  /** Only the given fields change. */
  updateUserSettings: (settings: UserSettings) => edit('/user/settings', settings),
  updateUserEmail: (email: string) => edit('/user/update-email', { email }),
  updateUserProfileImage(file: File) {
    const form = new FormData();
    form.append('profilePicture', file);
    return edit('/profile_picture', form);
  },
  promoteToBrandAdmin: () => apiClient.post<unknown>('/user/me/promote-to-brand-admin'),
  demoteFromBrandAdmin: () => apiClient.post<unknown>('/user/me/demote-from-brand-admin'),
  setPassword: (oldPassword: string, password: string) =>
    apiClient.post<unknown>('/set-password', { oldPassword, password }),
};
