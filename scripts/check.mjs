import { check, printSummary } from './steps.mjs';
import { install, main } from './tools.mjs';

await main(async () => {
  await install();
  try {
    await check();
  } finally {
    printSummary();
  }
});
