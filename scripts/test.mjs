import { browser, browserTests, build, check, printSummary, waitForAll } from './steps.mjs';
import { install, main } from './tools.mjs';

await main(async () => {
  await install();
  try {
    await waitForAll([check(), build(), browser()]);
    // Not in parallel with the other steps: these tests play sound and wait in real time.
    await browserTests();
  } finally {
    printSummary();
  }
});
