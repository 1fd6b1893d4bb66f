import { pageClock } from '../clock';
import { ApiError, getErrorStatus } from './apiError';
import { TIMEOUT_MS } from './timeouts';

// Music goes on while the service is out: what waits for it no longer, and when it is asked again.

/** Nobody could be asked, or gave an answer in time. */
export class NoResponseError extends Error {}

const RETRY_DELAYS_MS = [1_000, 3_000, 10_000];
const MAX_RETRY_DELAY_MS = 15_000;

export const withTimeout = <T>(request: Promise<T>, ms = TIMEOUT_MS.music): Promise<T> =>
  new Promise((resolve, reject) => {
    const giveUp = () => reject(new NoResponseError());
    const timer = setTimeout(giveUp, ms);
    // What was asked as the line died is not answered any more, and the music may lie on disk.
    globalThis.addEventListener?.('offline', giveUp);
    request.then(resolve, reject).finally(() => {
      clearTimeout(timer);
      globalThis.removeEventListener?.('offline', giveUp);
    });
  });

/** A 401 is about the session, which could not be renewed just now; whoever is signed out waits for nothing. */
const OUTAGES: readonly (number | undefined)[] = [undefined, 401, 408, 429, 502, 503, 504];

/** The service, or the way to it, is out for the moment. */
export const isServiceOut = (error: unknown) =>
  error instanceof NoResponseError || (error instanceof ApiError && OUTAGES.includes(error.status));

/** The service has answered, and will say the same again. */
export function isRefusal(error: unknown): boolean {
  const status = getErrorStatus(error) ?? 0;
  return status >= 400 && status < 500 && !isServiceOut(error);
}

/** Ends when the network is worth another try: after pauses that grow, and at once when it is back. */
export const waitForRetry = (tries: number) =>
  new Promise<void>(resolve => {
    const begin = () => {
      cancel();
      globalThis.removeEventListener?.('online', begin);
      resolve();
    };
    const cancel = pageClock().after(RETRY_DELAYS_MS[tries] ?? MAX_RETRY_DELAY_MS, begin);
    globalThis.addEventListener?.('online', begin);
  });
