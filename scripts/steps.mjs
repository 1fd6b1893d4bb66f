// The steps of `npm run check` and `npm test`.
import { existsSync, mkdirSync, readFileSync, rmSync } from 'node:fs';
import path from 'node:path';
import { buildHost, buildPage, buildService } from './build.mjs';
import { findBrowser } from './browser.mjs';
import { ROOT, run, tool } from './tools.mjs';

/**
 * Both vitest() calls add to these totals, so printSummary can report unit and browser tests
 * together.
 */
const totals = { passed: 0, failed: 0, flakyTests: [] };

/**
 * Prints one line with the time when the work ends, whether it passed or failed. A failure is
 * thrown again, so that the caller still sees it.
 */
async function step(name, work) {
  const began = Date.now();
  const report = sign => console.log(`${sign} ${name} (${((Date.now() - began) / 1000).toFixed(1)} s)`);
  // `work` must return a promise, because `.catch` is called on its result.
  const output = await work().catch(error => {
    report('✗');
    throw error;
  });
  report('✓');
  if (typeof output === 'string' && output.trim()) console.log(output.trim().replace(/^/gm, '  '));
}

/** Waits for all steps and reports every failure, not just the first. */
export async function waitForAll(steps) {
  // The steps are running already when they arrive here. `Promise.all` would reject at the first
  // failure and lose the messages of the others.
  const results = await Promise.allSettled(steps);
  const failures = results.flatMap(result => (result.status === 'rejected' ? [result.reason.message] : []));
  if (failures.length) throw new Error(failures.join('\n\n'));
}

async function vitest(name, args) {
  const file = path.join(ROOT, 'build', `${name}.json`);
  mkdirSync(path.dirname(file), { recursive: true });
  // Without this, a crash of Vitest would leave the report of an earlier run in place, and its
  // numbers would be added again.
  rmSync(file, { force: true });
  const options = { quiet: true, env: { ...process.env, REPORT: file } };
  try {
    await tool(
      'vitest',
      ['run', ...args, '--reporter=minimal', '--reporter=scripts/testReport.mjs'],
      options,
    );
  } finally {
    // There is no report if Vitest has crashed.
    if (existsSync(file)) {
      const { passed, failed, flakyTests } = JSON.parse(readFileSync(file, 'utf8'));
      totals.passed += passed;
      totals.failed += failed;
      totals.flakyTests.push(...flakyTests);
    }
  }
}

const CODE = ['web', 'src', 'service', 'desktop', 'e2e', 'bench', 'scripts'];

/**
 * The five steps start at once, so their lines appear in the order in which they finish.
 */
export const check = () =>
  waitForAll([
    step('types', () =>
      tool('typescript', ['--noEmit', '--incremental', '--tsBuildInfoFile', 'build/types.json'], {
        quiet: true,
      }),
    ),
    step('lint', () => tool('oxlint', ['--quiet', ...CODE], { quiet: true }).then(() => '')),
    step('format', () => tool('oxfmt', ['--check', ...CODE], { quiet: true }).then(() => '')),
    step('import order', () => run(process.execPath, ['scripts/importOrder.mjs'], { quiet: true })),
    step('unit tests', () => vitest('unit', [])),
  ]);

export async function build() {
  // A failed build throws here, so the size step runs only after a complete build. The three
  // builds run in parallel.
  await step('build', () => waitForAll([buildPage(), buildService(), buildHost()]));
  await step('size', () => run(process.execPath, ['scripts/size.mjs'], { quiet: true }));
}

export const browser = () => step('browser', () => findBrowser({ hasWindows: false }));

export const browserTests = () =>
  step('browser tests', () => vitest('browser', ['--config', 'e2e/vitest.config.ts']));

export function printSummary() {
  const { passed, failed, flakyTests } = totals;
  // Flaky tests are listed by name, but they don't change the two counts below.
  if (flakyTests.length)
    console.log(['\nPassed only when tried again, which may be a race:', ...flakyTests].join('\n  '));
  console.log(`\n${passed} passed, ${failed} failed`);
}
