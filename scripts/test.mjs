import { browserTests, build, check, closingLine } from './steps.mjs';
import { install, main } from './tools.mjs';

await main(async () => {
  await install();
  try {
    await check();
    await build();
    await browserTests();
  } finally {
    closingLine();
  }
});
