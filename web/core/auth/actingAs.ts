import { useAppSelector } from '../hooks';
import { readSession } from '../session';

/** Whose own session waits while the shown user's is at work. */
export const readActingAs = () => ({
  isAdminActing: readSession('admin_token') !== null,
  isBrandAdminActing: readSession('brand_admin_token') !== null,
});

export function useActingAs() {
  // Storage doesn't tell the window that writes to it; one of these changes with every switch.
  useAppSelector(({ auth }) => auth.user);
  useAppSelector(({ auth }) => auth.tokenData);
  return readActingAs();
}

/** Manages customers, and isn't a super admin who acts as somebody that does. */
export function useIsReseller() {
  const hasCustomers = useAppSelector(({ users }) => users.users.length > 0);
  const { isAdminActing } = useActingAs();
  return hasCustomers && !isAdminActing;
}
