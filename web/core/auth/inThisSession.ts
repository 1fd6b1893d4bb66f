import { assertSession, currentSession } from '../service/session';

/**
 * Rejects with an `AbortError` if the session has changed when the work ends. `apiClient` does the same for single
 * requests.
 */
export function inThisSession<T>(work: Promise<T>): Promise<T> {
  const session = currentSession();
  return work.finally(() => assertSession(session));
}
