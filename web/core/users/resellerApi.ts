import type { TokenData } from '../auth/authTypes';
import { followEdits } from '../requests/followEdits';
import { apiClient } from '../service/apiClient';
import { apiPath } from '../service/apiPath';
import { withoutNulls } from '../service/withoutNulls';
import type { ResellerClient, ResellerSummary } from './userTypes';

const { edit, afterEdits } = followEdits();

export const resellerApi = {
  fetchImpersonatableUsers: () =>
    afterEdits(async () => withoutNulls(await apiClient.get<ResellerClient[]>('/reseller/users'))),
  fetchResellerSummary: () => afterEdits(() => apiClient.get<ResellerSummary>('/reseller/summary')),
  /** `resellerBillingPricePerZone` is text both ways. */
  updateResellerPricing: (userId: string, price: { resellerBillingPricePerZone: string; currency: string }) =>
    edit(
      apiClient.post<{ resellerBillingPricePerZone: string }>(apiPath`/reseller/pricing/${userId}`, price),
    ),
  inviteBrandAdmin: (email: string) => apiClient.post<unknown>('/invite-brand-admin', { email }),
  /** Who already acts as a customer asks as themselves: the customer may not act as anybody. */
  impersonateUser: (userId: string) =>
    apiClient.post<TokenData>('/impersonate', { userId }, { asOwner: 'admin_token' }),
};
