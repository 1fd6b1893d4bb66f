import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    root: '.',
    include: ['e2e/otherBrowsers/roads.ts'],
    pool: 'forks',
    // Older versions of Node have sockets on demand.
    execArgv: ['--experimental-websocket'],
    testTimeout: 120_000,
    hookTimeout: 60_000,
    retry: 1,
  },
});
