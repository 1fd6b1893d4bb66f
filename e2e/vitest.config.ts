import { availableParallelism } from 'node:os';
import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    root: '.',
    include: ['e2e/**/*.test.ts'],
    pool: 'forks',
    // Each has a browser and a service, and plays sound in real time.
    maxWorkers: Math.max(1, Math.floor(availableParallelism() / 2)),
    testTimeout: 120_000,
    expect: { poll: { timeout: 20_000 } },
    hookTimeout: 60_000,
    // Real browsers, sound and clocks on a busy machine: what fails once and then holds is no fault.
    retry: 2,
  },
});
