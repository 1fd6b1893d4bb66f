// @vitest-environment happy-dom
import { expect, it } from 'vitest';
import { normalizePlaylist } from './playlistRecords';

it.each([
  ['<p>Rock &amp; <strong>late</strong> soul</p>', 'Rock & late soul'],
  [' Rock & soul, x<y, <3 ', 'Rock & soul, x<y, <3'],
])('reads the description %s as text', (description, text) => {
  expect(normalizePlaylist({ _id: 'p', description }).description).toBe(text);
});
