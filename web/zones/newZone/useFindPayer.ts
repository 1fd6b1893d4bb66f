import { startLatest } from '../../core/latest';
import { getSubscriptionLevel } from '../../core/users/billingApi';
import { useIsMounted } from '../../kit/base/screen/useIsMounted';

/**
 * Finds out who pays, for a question that is asked then. Answers null to whoever has left or pressed something
 * else meanwhile: the question would seem to be about what is on screen by now.
 */
export function useFindPayer() {
  const isMounted = useIsMounted();
  return async () => {
    const isLatest = startLatest('question about zones');
    const answer = await getSubscriptionLevel();
    return isMounted.current && isLatest() ? answer : null;
  };
}
