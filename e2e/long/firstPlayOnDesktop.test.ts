/*
 * Takes the same walk in the desktop application, after ending the tours and reloading the page so
 * that they don't get in its way.
 */
import { test } from '../desktop';
import { MEANS, walkToFirstPlay } from '../firstPlay';

test('signs in, plays a station and reports the play, in the desktop application', async ({ desktop }) => {
  const app = await desktop.start();
  const page = await app.page();
  await desktop.service.endTours(page);
  await page.reload();
  await walkToFirstPlay({ page, service: desktop.service }, MEANS.mouse);
});
