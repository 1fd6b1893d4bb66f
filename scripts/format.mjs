import { install, main, tool } from './tools.mjs';

await main(async () => {
  await install();
  await tool('oxfmt', ['.']);
});
