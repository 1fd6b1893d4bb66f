import { startLatest } from '../../core/requests/latest';
import { getSubscriptionLevel } from '../../core/users/billingApi';
import { useIsMounted } from '../../kit/screen/useIsMounted';

/** Call this when a dialog about zones opens. Others that still wait for `useFindPayer` then don't open. */
export const startZoneDialog = () => startLatest('dialog about zones');

/**
 * Loads who pays, for a dialog that opens afterwards. Resolves to `null` if that dialog must not open any more: the
 * user has left the page, or opened another one about zones.
 */
export function useFindPayer() {
  const isMounted = useIsMounted();
  return async () => {
    const isLatest = startZoneDialog();
    const answer = await getSubscriptionLevel();
    return isMounted.current && isLatest() ? answer : null;
  };
}
