// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { normalizePlaylist } from './playlistRecords';

// The second row contains `&`, `<y` and `<3`, which are not markup: only the outer spaces may
// disappear.
it.each([
  ['<p>Rock &amp; <strong>late</strong> soul</p>', 'Rock & late soul'],
  [' Rock & soul, x<y, <3 ', 'Rock & soul, x<y, <3'],
])('converts the description %s to text', (description, text) => {
  expect(normalizePlaylist({ _id: 'p', description }).description).toBe(text);
});
