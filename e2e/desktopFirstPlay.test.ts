import { test } from './desktop';
import { MEANS, walkToFirstPlay } from './firstPlay';

// A track must have played for half a minute to be counted.
test('takes the same road in the desktop application', { timeout: 120_000 }, async ({ desktop }) => {
  const app = await desktop.start();
  await walkToFirstPlay({ page: await app.page(), service: desktop.service }, MEANS.mouse);
});
