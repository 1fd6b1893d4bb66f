import type { UserRole } from '../../core/auth/authTypes';
import type { RootState } from '../../core/store/rootState';
import type { SubscriptionLevel } from '../../core/users/billingTypes';

export type AccountTab =
  | 'business'
  | 'billing-address'
  | 'language'
  | 'privacy'
  | 'subscription'
  | 'advanced';

type Account = {
  role: UserRole | undefined;
  /** The user is a customer of a super admin, and can't see plan and billing. */
  hasSuperAdmin: boolean;
  /** Who pays for a location admin's location; `undefined` until it is loaded. */
  level: SubscriptionLevel | undefined;
};

/** In the order in which the menu shows them. */
export function getAccountTabs({ role, hasSuperAdmin, level }: Account): AccountTab[] {
  if (role === 'location-admin') {
    return level === 'location'
      ? ['business', 'billing-address', 'language', 'privacy']
      : ['business', 'language', 'privacy'];
  }
  return hasSuperAdmin
    ? ['business', 'language', 'privacy', 'advanced']
    : ['business', 'language', 'privacy', 'subscription', 'advanced'];
}

/** Users without the subscription tab can't buy a plan. `undefined` while `hasSuperAdmin` is loading. */
export function selectPaysForPlan({ auth: { user, hasSuperAdmin, hasSuperAdminLoading } }: RootState) {
  if (hasSuperAdminLoading) return undefined;
  return getAccountTabs({ role: user?.role, hasSuperAdmin, level: undefined }).includes('subscription');
}
