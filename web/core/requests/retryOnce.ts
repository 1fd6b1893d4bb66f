import { ApiError } from '../service/apiError';
import { assertSession, currentSession } from '../service/session';

const RETRY_DELAY_MS = 1_000;

/**
 * For what is asked for once, such as a user's record, customers or likes: a single bad answer would hide them for as
 * long as the page is open.
 */
export async function retryOnce<T>(send: () => Promise<T>): Promise<T> {
  const session = currentSession();
  try {
    return await send();
  } catch (error) {
    if (!(error instanceof ApiError) || (error.status ?? 500) < 500) throw error;
    await new Promise(resolve => setTimeout(resolve, RETRY_DELAY_MS));
    assertSession(session);
    return send();
  }
}
