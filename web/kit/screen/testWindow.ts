import type { DetachedWindowAPI } from 'happy-dom';
import { onTestFinished } from 'vitest';

/** Sets the width of the window until the end of the test. Media queries follow. */
export function resizeWindow(width: number): void {
  const { happyDOM } = globalThis as unknown as { happyDOM: DetachedWindowAPI };
  const before = innerWidth;
  happyDOM.setViewport({ width });
  onTestFinished(() => happyDOM.setViewport({ width: before }));
}
