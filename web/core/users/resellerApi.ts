import type { TokenData } from '../auth/authTypes';
import { createEditTracker } from '../requests/editTracker';
import { apiClient } from '../service/apiClient';
import { apiPath } from '../service/apiPath';
import { withoutNulls } from '../service/withoutNulls';
import type { ResellerClient, ResellerSummary } from './userTypes';

const { trackEdit, fetchFresh } = createEditTracker();

export const resellerApi = {
  fetchImpersonatableUsers: () =>
    fetchFresh(async () => withoutNulls(await apiClient.get<ResellerClient[]>('/reseller/users'))),
  fetchResellerSummary: () => fetchFresh(() => apiClient.get<ResellerSummary>('/reseller/summary')),
  /** `resellerBillingPricePerZone` is a string in the request and in the response. */
  updateResellerPricing: (userId: string, price: { resellerBillingPricePerZone: string; currency: string }) =>
    trackEdit(
      apiClient.post<{ resellerBillingPricePerZone: string }>(apiPath`/reseller/pricing/${userId}`, price),
    ),
  inviteBrandAdmin: (email: string) => apiClient.post<unknown>('/invite-brand-admin', { email }),
  /** Uses the reseller's own session, because an impersonated customer may not impersonate others. */
  impersonateUser: (userId: string) =>
    apiClient.post<TokenData>('/impersonate', { userId }, { sessionKey: 'admin_token' }),
};
