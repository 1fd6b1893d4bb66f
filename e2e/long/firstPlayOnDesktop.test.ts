import { test } from '../desktop';
import { MEANS, walkToFirstPlay } from '../firstPlay';

test('takes the same road in the desktop application', async ({ desktop }) => {
  const app = await desktop.start();
  await walkToFirstPlay({ page: await app.page(), service: desktop.service }, MEANS.mouse);
});
