import { readSession } from '../service/session';
import { useAppSelector } from '../store/hooks';
import { readStored } from '../store/stored';

/** Set if the impersonating user has an account of their own, such as a reseller. The support team has none. */
export const OWN_ACCOUNT_KEY = 'acts_from_own_account';

/**
 * Tells who impersonates the shown user. During an impersonation, the admin's own session is stored under another key.
 */
export const readImpersonation = () => ({
  isAdminImpersonating: readSession('admin_token') !== null,
  isBrandAdminImpersonating: readSession('brand_admin_token') !== null,
  isOwnAccount: readStored(OWN_ACCOUNT_KEY, value => value === true),
});

/** While an admin impersonates the user, the page opens no tours and sends no review invitations. */
export function isImpersonating() {
  const { isAdminImpersonating, isBrandAdminImpersonating } = readImpersonation();
  return isAdminImpersonating || isBrandAdminImpersonating;
}

export function useImpersonation() {
  // Either the user or the token changes when an impersonation starts or ends, so the component renders again.
  useAppSelector(({ auth }) => auth.user);
  useAppSelector(({ auth }) => auth.tokenData);
  return readImpersonation();
}

/** False for a super admin who impersonates a reseller. */
export function useIsReseller() {
  const hasCustomers = useAppSelector(({ users }) => users.users.length > 0);
  const { isAdminImpersonating } = useImpersonation();
  return hasCustomers && !isAdminImpersonating;
}
