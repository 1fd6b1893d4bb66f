import { currentSession } from '../session';

/**
 * The answer, unless somebody else is signed in by the time it arrives: then the operation that
 * waits for it ends as aborted, which is no failure and changes nothing.
 */
export function inThisSession<T>(answer: Promise<T>): Promise<T> {
  const session = currentSession();
  return answer.finally(() => {
    if (currentSession() !== session) throw new DOMException('Another session began', 'AbortError');
  });
}
