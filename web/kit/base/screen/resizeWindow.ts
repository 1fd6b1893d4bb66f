import type { DetachedWindowAPI } from 'happy-dom';

/** For tests: gives the window another width, which media queries follow. */
export const resizeWindow = (width: number) =>
  (globalThis as unknown as { happyDOM: DetachedWindowAPI }).happyDOM.setViewport({ width });
