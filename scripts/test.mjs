import { browserTests, check, closingLine, together } from './steps.mjs';
import { install, main } from './tools.mjs';

await main(async () => {
  await install();
  try {
    // Browsers mostly wait, for sound and clocks: the checks take what they leave of the processor.
    await together([browserTests(), check()]);
  } finally {
    closingLine();
  }
});
