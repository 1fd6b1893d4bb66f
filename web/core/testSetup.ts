import { afterEach } from 'vitest';

// A screen that outlives its test goes on drawing when the browser around it is gone, and fails.
if (typeof document !== 'undefined') {
  const { cleanup } = await import('@testing-library/react');
  afterEach(cleanup);
}
