import { pageClock } from '../clock';
import { ApiError, getErrorStatus } from './apiError';
import { NETWORK_EVENTS } from './network';
import { TIMEOUT_MS } from './timeouts';

// Timeouts and retries that let the music continue during an outage.

/** There was no response in time, or the page is offline. */
export class NoResponseError extends Error {}

const RETRY_DELAYS_MS = [1_000, 3_000, 10_000];
const MAX_RETRY_DELAY_MS = 15_000;

export const withTimeout = <T>(request: Promise<T>, ms = TIMEOUT_MS.music): Promise<T> =>
  new Promise((resolve, reject) => {
    const giveUp = () => reject(new NoResponseError());
    const timer = setTimeout(giveUp, ms);
    // Fails at once when the network is lost, so that the caller can play downloads instead.
    globalThis.addEventListener?.('offline', giveUp);
    request.then(resolve, reject).finally(() => {
      clearTimeout(timer);
      globalThis.removeEventListener?.('offline', giveUp);
    });
  });

/**
 * HTTP statuses that count as an outage; undefined is a network error. 401 is one of them: requests fail with it if the
 * access token has expired, and a network error prevents its refresh.
 */
const OUTAGES: readonly (number | undefined)[] = [undefined, 401, 408, 429, 502, 503, 504];

/** The service or the network is temporarily unavailable. */
export const isServiceOut = (error: unknown) =>
  error instanceof NoResponseError || (error instanceof ApiError && OUTAGES.includes(error.status));

/** A 4xx response that a retry would get again. */
export function isRefusal(error: unknown): boolean {
  const status = getErrorStatus(error) ?? 0;
  return status >= 400 && status < 500 && !isServiceOut(error);
}

/**
 * Resolves after a delay that grows with each retry, or as soon as the page goes online or offline: offline, the
 * desktop app plays downloads.
 */
export const waitForRetry = (tries: number) =>
  new Promise<void>(resolve => {
    const begin = () => {
      cancel();
      for (const event of NETWORK_EVENTS) globalThis.removeEventListener?.(event, begin);
      resolve();
    };
    const cancel = pageClock().after(RETRY_DELAYS_MS[tries] ?? MAX_RETRY_DELAY_MS, begin);
    for (const event of NETWORK_EVENTS) globalThis.addEventListener?.(event, begin);
  });
