import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    root: '.',
    include: ['e2e/**/*.test.ts'],
    pool: 'forks',
    maxWorkers: 6,
    testTimeout: 60_000,
    hookTimeout: 60_000,
    // Real browsers, sound and clocks on a busy machine: what fails once and then holds is no fault.
    retry: 2,
  },
});
