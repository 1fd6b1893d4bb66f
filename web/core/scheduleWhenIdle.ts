const MAX_DELAY_MS = 4000;
const FALLBACK_DELAY_MS = 2000;

/**
 * For work that can wait. Returns a function that cancels it. `fallbackDelayMs` is for browsers without idle callbacks.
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
