const MAX_DELAY_MS = 4000;
const FALLBACK_DELAY_MS = 2000;

/**
 * Runs `work` when the browser is idle, but at the latest after `maxDelayMs`. Browsers without idle callbacks run it
 * after `fallbackDelayMs`. Returns a function that cancels it.
 */
export function scheduleWhenIdle(
  work: () => void,
  maxDelayMs = MAX_DELAY_MS,
  fallbackDelayMs = FALLBACK_DELAY_MS,
) {
  if (typeof requestIdleCallback === 'function') {
    const request = requestIdleCallback(work, { timeout: maxDelayMs });
    return () => cancelIdleCallback(request);
  }
  const timer = setTimeout(work, fallbackDelayMs);
  return () => clearTimeout(timer);
}
