import { readSession } from '../service/session';
import { useAppSelector } from '../store/hooks';
import { readStored } from '../store/stored';

/** Set while the session that waits as "admin_token" is of somebody with an account of their own. */
export const OWN_ACCOUNT_KEY = 'acts_from_own_account';

/** Whose own session waits while the shown user's is at work. */
export const readImpersonation = () => ({
  isAdminImpersonating: readSession('admin_token') !== null,
  isBrandAdminImpersonating: readSession('brand_admin_token') !== null,
  isOwnAccount: readStored(OWN_ACCOUNT_KEY, value => value === true),
});

/** What is remembered of a person, and sent to them, is theirs alone. */
export function isImpersonating() {
  const { isAdminImpersonating, isBrandAdminImpersonating } = readImpersonation();
  return isAdminImpersonating || isBrandAdminImpersonating;
}

export function useImpersonation() {
  // Storage doesn't tell the window that writes to it; one of these changes with every switch.
  useAppSelector(({ auth }) => auth.user);
  useAppSelector(({ auth }) => auth.tokenData);
  return readImpersonation();
}

/** Manages customers, and isn't a super admin who acts as somebody that does. */
export function useIsReseller() {
  const hasCustomers = useAppSelector(({ users }) => users.users.length > 0);
  const { isAdminImpersonating } = useImpersonation();
  return hasCustomers && !isAdminImpersonating;
}
