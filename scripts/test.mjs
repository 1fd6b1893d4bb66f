import { browser, browserTests, build, check, printSummary, waitForAll } from './steps.mjs';
import { install, main } from './tools.mjs';

await main(async () => {
  await install();
  try {
    await waitForAll([check(), build(), browser()]);
    // By themselves, since they hear sound and clocks in real time.
    await browserTests();
  } finally {
    printSummary();
  }
});
