import { ApiError } from '../service/apiError';
import { countPendingRequests, isOffline, isOutage } from '../service/network';
import { assertSession, currentSession } from '../service/session';

/** Of the six connections that browsers open to a service, so many at most are for work in masses. */
const MAX_BULK_REQUESTS = 4;

let running = 0;
const queue: (() => void)[] = [];

/** What somebody waits for goes first: meanwhile the masses go on one by one, and in an outage not at all. */
function startQueuedTasks() {
  if (isOffline()) return addEventListener('online', startQueuedTasks, { once: true });
  while (running === 0 || Math.max(running, countPendingRequests()) < MAX_BULK_REQUESTS) {
    const start = queue.shift();
    if (!start) return;
    running += 1;
    start();
  }
}

/** All jobs of the page share these places, and take turns with each item. */
async function queueBulkTask<T>(task: () => Promise<T>): Promise<T> {
  const isStarted = new Promise<void>(start => queue.push(start));
  startQueuedTasks();
  await isStarted;
  try {
    return await task();
  } catch (error) {
    // Or all that follow would fail, too, before the outage is known.
    if (error instanceof ApiError && error.status === undefined) await isOutage();
    throw error;
  } finally {
    running -= 1;
    startQueuedTasks();
  }
}

/**
 * `Promise.allSettled` for a list of any length, which the rest of the page doesn't notice. The next user
 * of this page sends none of the rest. `send` must not call it again: it would wait for itself.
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

/** Gives all answers, or fails with the first refusal, in both cases once the last of them has settled. */
export async function sendAll<T, R>(items: readonly T[], send: (item: T) => Promise<R>): Promise<R[]> {
  const outcomes = await settleAll(items, send);
  return outcomes.map(outcome => {
    if (outcome.status === 'rejected') throw outcome.reason;
    return outcome.value;
  });
}
