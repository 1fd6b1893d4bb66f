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
  /** `resellerBillingPricePerZone` is text both ways. */
  updateResellerPricing: (userId: string, price: { resellerBillingPricePerZone: string; currency: string }) =>
    trackEdit(
      apiClient.post<{ resellerBillingPricePerZone: string }>(apiPath`/reseller/pricing/${userId}`, price),
    ),
  inviteBrandAdmin: (email: string) => apiClient.post<unknown>('/invite-brand-admin', { email }),
  /** Who already acts as a customer asks as themselves: the customer may not act as anybody. */
  impersonateUser: (userId: string) =>
    apiClient.post<TokenData>('/impersonate', { userId }, { sessionKey: 'admin_token' }),
};
