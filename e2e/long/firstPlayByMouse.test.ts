import { MEANS, walkToFirstPlay } from '../firstPlay';
import { test } from '../harness';

test('signs in, plays a station and has it counted, by mouse', async ({ app }) => {
  await app.open('/login');
  await walkToFirstPlay(app, MEANS.mouse);
});
