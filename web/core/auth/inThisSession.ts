import { assertSession, currentSession } from '../service/session';

/**
 * The client drops answers that a former session asked for; this does the same for work that goes on
 * after a failed request. The operation that waits for it ends as aborted, which is no failure.
 */
export function inThisSession<T>(work: Promise<T>): Promise<T> {
  const session = currentSession();
  return work.finally(() => assertSession(session));
}
