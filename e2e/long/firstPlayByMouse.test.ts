/*
 * Opens the login page and leaves the rest to walkToFirstPlay, with the mouse.
 */
import { MEANS, walkToFirstPlay } from '../firstPlay';
import { test } from '../harness';

test('signs in, plays a station and reports the play, with the mouse', async ({ app }) => {
  await app.open('/login');
  await walkToFirstPlay(app, MEANS.mouse);
});
