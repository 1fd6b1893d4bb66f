import { flushSync } from 'react-dom';

const LATEST_MS = 100;

/**
 * For what can follow after the first picture of a page, in pieces of a few milliseconds: the browser asks
 * for the next one when there is time left before the next frame.
 */
export function drawWhenIdle(draw: () => void): () => void {
  const work = () => flushSync(draw);
  if (typeof requestIdleCallback !== 'function') {
    const timer = setTimeout(work, 50);
    return () => clearTimeout(timer);
  }
  const request = requestIdleCallback(work, { timeout: LATEST_MS });
  return () => cancelIdleCallback(request);
}
