// npm run bench: measures the speed, and compares each result with its limit.
import { buildHost, buildPage, buildService } from './build.mjs';
import { findBrowser } from './browser.mjs';
import { install, main, run, tool } from './tools.mjs';

await main(async () => {
  await install();
  // Comes after the installation, which provides the tools for the builds. `findBrowser` also sets
  // BROWSER_PATH, which the benchmark started below can then read.
  await Promise.all([buildPage(), buildService(), buildHost(), findBrowser()]);
  await tool(
    'rolldown',
    [
      'bench/main.ts',
      '--file',
      'build/bench.mjs',
      '--platform',
      'node',
      '--format',
      'esm',
      '--log-level',
      'warn',
      '--external',
      'playwright-core',
    ],
    { quiet: true },
  );
  // Passes on the arguments given after the name of this script.
  await run(process.execPath, ['build/bench.mjs', ...process.argv.slice(2)]);
});
