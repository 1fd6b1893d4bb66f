import { availableParallelism } from 'node:os';
import { defineConfig } from 'vitest/config';
import { BaseSequencer, type TestSpecification } from 'vitest/node';

const isLong = ({ moduleId }: TestSpecification) => moduleId.includes('/e2e/long/');

/** Starts with the tests that take minutes. Otherwise they would still run when all others have finished. */
class LongTestsFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]) {
    const sorted = await super.sort(files);
    return [...sorted.filter(isLong), ...sorted.filter(file => !isLong(file))];
  }
}

export default defineConfig({
  test: {
    root: '.',
    include: ['e2e/**/*.test.ts'],
    globalSetup: 'e2e/prepare.mjs',
    setupFiles: 'e2e/testSetup.ts',
    pool: 'forks',
    // Test files that run one after another share a browser and a service.
    isolate: false,
    // Each worker has its own browser and service, and plays sound in real time.
    maxWorkers: Math.max(1, Math.floor(availableParallelism() * 0.75)),
    sequence: { sequencer: LongTestsFirst },
    testTimeout: 120_000,
    expect: { poll: { timeout: 20_000 } },
    hookTimeout: 60_000,
    // Real browsers and timers may be late on a busy machine. Tests that only pass when retried are listed at the end.
    retry: 2,
  },
});
