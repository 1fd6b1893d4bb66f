import { ApiError } from '../service/apiError';
import { countPendingRequests, isOffline, isOutage } from '../service/network';
import { assertSession, currentSession } from '../service/session';

/** Of the six connections that browsers open to a service, so many at most are for work in masses. */
const MOST_AT_ONCE = 4;

let running = 0;
const waiting: (() => void)[] = [];

/** What somebody waits for goes first: meanwhile the masses go on one by one, and in an outage not at all. */
function startWaiting() {
  if (isOffline()) return addEventListener('online', startWaiting, { once: true });
  while (running === 0 || Math.max(running, countPendingRequests()) < MOST_AT_ONCE) {
    const start = waiting.shift();
    if (!start) return;
    running += 1;
    start();
  }
}

/** All jobs of the page share these places, and take turns with each item. */
async function inMasses<T>(task: () => Promise<T>): Promise<T> {
  const turn = new Promise<void>(start => waiting.push(start));
  startWaiting();
  await turn;
  try {
    return await task();
  } catch (error) {
    // Or all that follow would fail, too, before the outage is known.
    if (error instanceof ApiError && error.status === undefined) await isOutage();
    throw error;
  } finally {
    running -= 1;
    startWaiting();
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
  const left = items.entries();
  const isMass = items.length > MOST_AT_ONCE;
  async function work() {
    for (const [at, item] of left) {
      const task = async () => {
        assertSession(session);
        return send(item);
      };
      [outcomes[at]] = await Promise.allSettled([isMass ? inMasses(task) : task()]);
      onSettled?.();
    }
  }
  await Promise.all(Array.from({ length: MOST_AT_ONCE }, work));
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
