const LATEST_MS = 4000;
const WITHOUT_IDLE_MS = 2000;

/** For work that nobody waits for. */
export function scheduleWhenIdle(work: () => void, latestMs = LATEST_MS, otherwiseMs = WITHOUT_IDLE_MS) {
  if (typeof requestIdleCallback === 'function') requestIdleCallback(work, { timeout: latestMs });
  else setTimeout(work, otherwiseMs);
}
