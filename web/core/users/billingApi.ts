import { logError } from '../log';
import { apiClient } from '../service/apiClient';
import { asList } from '../service/asList';
import { withoutNulls } from '../service/withoutNulls';
import type {
  BillingAddress,
  BillingSubscriptions,
  PricingPlan,
  SeatChange,
  SubscriptionLevel,
} from './billingTypes';

/** Logs a failure and throws it again. The caller shows its own message. */
async function logged<T>(sentence: string, answer: Promise<T>): Promise<T> {
  try {
    return await answer;
  } catch (error) {
    logError(sentence, error);
    throw error;
  }
}

export const getSubscriptionLevel = () =>
  logged(
    'Error fetching subscription level:',
    apiClient.get<{ level: SubscriptionLevel }>('/billing/subscription-level'),
  );

let plans: Promise<PricingPlan[]> | undefined;

/** Only loaded once, because plans don't change while the page is open. */
function getPlans(): Promise<PricingPlan[]> {
  plans ??= logged('Error fetching plans:', asList(apiClient.get<PricingPlan[]>('/plans'))).catch(error => {
    plans = undefined;
    throw error;
  });
  return plans;
}

export const billingApi = {
  getBillingPortal: () =>
    logged(
      'Error fetching billing portal:',
      apiClient.get<{ portal_session?: { access_url?: string } }>('/billing/portal'),
    ),
  /** The response may be empty for users who have never had a subscription. */
  getSubscriptions: async (): Promise<BillingSubscriptions> =>
    withoutNulls(
      await logged(
        'Error fetching subscriptions:',
        apiClient.get<BillingSubscriptions | undefined>('/billing/subscriptions'),
      ),
    ) ?? { subscribedZones: 0 },
  /** "limite" is the service's own spelling. */
  getSeatChanges: async (params: { page: number; limite: number }) => {
    const changes = asList(apiClient.get<SeatChange[]>('/billing/seat-changes', { params }));
    // Without a date an entry can't be sorted.
    return (await logged('Error fetching seat changes:', changes)).filter(({ createdAt }) => createdAt);
  },
  getSubscriptionLevel,
  getPlans,
  createCheckout: (planId: string) =>
    logged(
      'Error creating checkout:',
      apiClient.post<{ url?: string }>('/billing/full-page-checkout', { planId }),
    ),
  /** Empty until somebody has filled it in. */
  getBillingAddress: async (): Promise<BillingAddress> =>
    withoutNulls(
      await logged(
        'Error fetching billing address:',
        apiClient.get<BillingAddress | undefined>('/billing/billing-address'),
      ),
    ) ?? {},
  updateBillingAddress: (address: BillingAddress) =>
    logged(
      'Error updating billing address:',
      apiClient.patch<BillingAddress>('/billing/billing-address', address),
    ),
  hasSuperAdmin: () =>
    logged('Error checking super-admin link:', apiClient.get<{ hasSuperAdmin: boolean }>('/has-super-admin')),
};
