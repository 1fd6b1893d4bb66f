import { MEANS, walkToFirstPlay } from './firstPlay';
import { test } from './harness';

test.for(['mouse', 'keyboard'] as const)(
  'signs in, plays a station and has it counted, by %s',
  { timeout: 120_000 },
  async (means, { app }) => {
    await app.open('/login');
    await walkToFirstPlay(app, MEANS[means]);
  },
);
