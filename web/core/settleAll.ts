import { assertSession, currentSession } from './session';

/** Browsers refuse requests when thousands wait, and what the music needs would wait behind them. */
const MOST_AT_ONCE = 50;

/** `Promise.allSettled` for a list of any length. The next user of this page sends none of the rest. */
export async function settleAll<T, R>(
  items: readonly T[],
  send: (item: T) => Promise<R>,
): Promise<PromiseSettledResult<R>[]> {
  const session = currentSession();
  const outcomes: PromiseSettledResult<R>[] = [];
  for (let at = 0; at < items.length; at += MOST_AT_ONCE) {
    const together = items.slice(at, at + MOST_AT_ONCE).map(async item => {
      assertSession(session);
      return send(item);
    });
    outcomes.push(...(await Promise.allSettled(together)));
  }
  return outcomes;
}
