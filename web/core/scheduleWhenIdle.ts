const LATEST_MS = 4000;
const WITHOUT_IDLE_MS = 2000;

/** For work that nobody waits for. Gives the way to call it off. */
export function scheduleWhenIdle(work: () => void, latestMs = LATEST_MS, otherwiseMs = WITHOUT_IDLE_MS) {
  if (typeof requestIdleCallback === 'function') {
    const turn = requestIdleCallback(work, { timeout: latestMs });
    return () => cancelIdleCallback(turn);
  }
  const timer = setTimeout(work, otherwiseMs);
  return () => clearTimeout(timer);
}
