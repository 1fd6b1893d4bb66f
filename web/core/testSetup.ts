import { afterAll, afterEach } from 'vitest';

// A screen that outlives its test goes on drawing when the browser around it is gone, and fails.
if (typeof document !== 'undefined') {
  const { cleanup } = await import('@testing-library/react');
  afterEach(cleanup);
  // Toasts belong to no screen: what they have begun to draw gets the time to end.
  afterAll(() => new Promise(resolve => setTimeout(resolve, 50)));
}
