import { startLatest } from '../../core/requests/latest';
import { getSubscriptionLevel } from '../../core/users/billingApi';
import { useIsMounted } from '../../kit/screen/useIsMounted';

/** Whoever is asked about zones now no longer waits for another question about them. */
export const startZoneQuestion = () => startLatest('question about zones');

/**
 * Finds out who pays, for a question that is asked then. Answers null to whoever has left or pressed something
 * else meanwhile: the question would seem to be about what is on screen by now.
 */
export function useFindPayer() {
  const isMounted = useIsMounted();
  return async () => {
    const isLatest = startZoneQuestion();
    const answer = await getSubscriptionLevel();
    return isMounted.current && isLatest() ? answer : null;
  };
}
