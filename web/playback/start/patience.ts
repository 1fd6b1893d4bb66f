import { getErrorStatus } from '../../core/apiError';
import type { Clock } from '../sound/clock';

// How long the music waits for the service, and when it asks again.

/** Requests have no limit of their own: a connection that died without a word would hold them for good. */
const ANSWER_MS = 30_000;
const PAUSES_MS = [1_000, 3_000, 10_000];
const LAST_PAUSE_MS = 15_000;

export const inTime = <T>(answer: Promise<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error('No answer in time')), ANSWER_MS);
    answer.then(resolve, reject).finally(() => clearTimeout(timer));
  });

/** The service has answered, and will say the same again. */
export function isRefusal(error: unknown): boolean {
  const status = getErrorStatus(error) ?? 0;
  return status >= 400 && status < 500;
}

const afterOnPage: Clock['after'] = (ms, run) => {
  const timer = setTimeout(run, ms);
  return () => clearTimeout(timer);
};

/** Ends when the network is worth another try: after pauses that grow, and at once when it is back. */
export const nextTry = (tries: number, after = afterOnPage) =>
  new Promise<void>(resolve => {
    const begin = () => {
      cancel();
      removeEventListener('online', begin);
      resolve();
    };
    const cancel = after(PAUSES_MS[tries] ?? LAST_PAUSE_MS, begin);
    addEventListener('online', begin);
  });
