import { ApiError } from '../service/apiError';
import { assertSession, currentSession } from '../service/session';

const RETRY_DELAY_MS = 1_000;

/**
 * Retries once after a server or network error. For data that is loaded only once: one failure would hide it until the
 * next reload.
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
