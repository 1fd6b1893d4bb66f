import { flushSync } from 'react-dom';

const LATEST_MS = 1000;

/**
 * For what nobody sees yet, in pieces of a few milliseconds: the browser asks for the next one only when
 * there is time left before the next frame.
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
