import { browser, browserTests, build, check, closingLine, together } from './steps.mjs';
import { install, main } from './tools.mjs';

await main(async () => {
  await install();
  try {
    await together([check(), build(), browser()]);
    // By themselves, since they hear sound and clocks in real time.
    await browserTests();
  } finally {
    closingLine();
  }
});
