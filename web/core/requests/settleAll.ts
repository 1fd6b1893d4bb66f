import { ApiError } from '../service/apiError';
import { countPendingRequests, isOffline, isOutage } from '../service/network';
import { assertSession, currentSession } from '../service/session';

/** Browsers open six connections per host. Bulk requests use at most four, so that other requests don't wait. */
const MAX_BULK_REQUESTS = 4;

let running = 0;
const queue: (() => void)[] = [];

/** Other requests go first: while several are pending, bulk tasks run one at a time, and offline none at all. */
function startQueuedTasks() {
  if (isOffline()) return addEventListener('online', startQueuedTasks, { once: true });
  while (running === 0 || Math.max(running, countPendingRequests()) < MAX_BULK_REQUESTS) {
    const start = queue.shift();
    if (!start) return;
    running += 1;
    start();
  }
}

/** All bulk requests of the page share this queue. */
async function queueBulkTask<T>(task: () => Promise<T>): Promise<T> {
  const isStarted = new Promise<void>(start => queue.push(start));
  startQueuedTasks();
  await isStarted;
  try {
    return await task();
  } catch (error) {
    // After a network error, waits until an outage is confirmed or ruled out: otherwise all other tasks would fail,
    // too.
    if (error instanceof ApiError && error.status === undefined) await isOutage();
    throw error;
  } finally {
    running -= 1;
    startQueuedTasks();
  }
}

/**
 * `Promise.allSettled` for lists of any length, which doesn't delay other requests. If the session changes, the rest
 * isn't sent. `send` must not call `settleAll`: both could wait for each other forever.
 */
export async function settleAll<T, R>(
  items: readonly T[],
  send: (item: T) => Promise<R>,
  onSettled?: () => void,
): Promise<PromiseSettledResult<R>[]> {
  const session = currentSession();
  const outcomes: PromiseSettledResult<R>[] = [];
  const remaining = items.entries();
  const isBulk = items.length > MAX_BULK_REQUESTS;
  async function work() {
    for (const [at, item] of remaining) {
      const task = async () => {
        assertSession(session);
        return send(item);
      };
      [outcomes[at]] = await Promise.allSettled([isBulk ? queueBulkTask(task) : task()]);
      onSettled?.();
    }
  }
  await Promise.all(Array.from({ length: MAX_BULK_REQUESTS }, work));
  return outcomes;
}

/**
 * Like `settleAll`, but resolves to the values. If a request has failed, rejects with the first error, after all have
 * settled.
 */
export async function sendAll<T, R>(items: readonly T[], send: (item: T) => Promise<R>): Promise<R[]> {
  const outcomes = await settleAll(items, send);
  return outcomes.map(outcome => {
    if (outcome.status === 'rejected') throw outcome.reason;
    return outcome.value;
  });
}
