import type { DetachedWindowAPI } from 'happy-dom';
import { onTestFinished } from 'vitest';

/** For tests: gives the window another width until the test is over. Media queries follow. */
export function resizeWindow(width: number): void {
  const { happyDOM } = globalThis as unknown as { happyDOM: DetachedWindowAPI };
  const before = innerWidth;
  happyDOM.setViewport({ width });
  onTestFinished(() => happyDOM.setViewport({ width: before }));
}
