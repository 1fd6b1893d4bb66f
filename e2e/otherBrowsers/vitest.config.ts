import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    root: '.',
    include: ['e2e/otherBrowsers/mainFeatures.ts'],
    pool: 'forks',
    // Node 20 only has `WebSocket` with this option.
    execArgv: ['--experimental-websocket'],
    testTimeout: 120_000,
    hookTimeout: 60_000,
    retry: 1,
  },
});
