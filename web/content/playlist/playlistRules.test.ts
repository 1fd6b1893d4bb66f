/*
 * Checks the rules behind the playlist page: its colour, its size and play time, the search in its
 * rows, the row of a waiting track and the completed order. Each case passes plain values or
 * `song` records to a function and compares the result, without a store or a rendered page.
 */
import { expect, it } from 'vitest';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import { song } from '../../library/tracks/trackTesting';
import { findColorSource, normalizePlaylistColor } from './playlistColor';
import { formatPlayTime, measurePlaylist } from './playlistFacts';
import { completeOrder, drawWaitingTrack, findRows } from './playlistRows';

// Black is replaced as well as white, so the rule is more than an upper limit on brightness.
it.each([
  { color: '#ffffff', normal: '#737373' },
  { color: '#000000', normal: '#737373' },
  { color: '#3a87a1', normal: '#3a87a1' },
])('$color becomes $normal, which is dark enough for white text', ({ color, normal }) => {
  expect(normalizePlaylistColor(color)).toBe(normal);
});

// A stored colour counts only while the cover isn't custom; a custom cover makes the image itself
// the source. The third cover has no stored colour, and its address still leads to a fixed colour
// although a query follows the file name.
it.each([
  { cover: { coverColor: '#3a87a1', coverImage: '/a.jpg' }, source: { color: '#3a87a1' } },
  {
    cover: { coverColor: '#3a87a1', coverImage: '/a.jpg', hasCustomCover: true },
    source: { image: '/a.jpg' },
  },
  { cover: { coverImage: 'https://x.example/playlist-600.png?1' }, source: { color: '#b0363a' } },
])('takes the colour of $cover from $source', ({ cover, source }) => {
  expect(findColorSource(normalizePlaylist(cover))).toEqual(source);
});

/**
 * The sum is 60 + 65 = 125, because the NaN of `c` must not spread into it.
 */
const tracks = [
  song('a', { duration: 60 }),
  song('b', { duration: 65, isExplicit: true }),
  song('c', { duration: NaN }),
];

// A positive duration in the metrics wins over the sum of the tracks, while NaN and 0 fall back to
// it. If explicit tracks are skipped, the stored 300 no longer counts: `b` drops out, which leaves
// two tracks and 60 seconds.
it.each([
  { skipExplicit: undefined, duration: 300, size: { count: 3, duration: 300 } },
  { skipExplicit: undefined, duration: NaN, size: { count: 3, duration: 125 } },
  { skipExplicit: undefined, duration: 0, size: { count: 3, duration: 125 } },
  { skipExplicit: true, duration: 300, size: { count: 2, duration: 60 } },
])('counts $size if skipExplicit is $skipExplicit', ({ skipExplicit, duration, size }) => {
  const metrics = { duration, genres: [], moods: [], minBPM: 0, maxBPM: 0 };
  expect(measurePlaylist({ ...normalizePlaylist({ metrics }), skipExplicit }, tracks)).toEqual(size);
});

// The fraction is cut off, not rounded: 125.9 is 2 * 60 + 5.9, which reads as 5 seconds.
it.each([
  [125.9, '2 min 5 sec'],
  [-3, '0 min 0 sec'],
  [NaN, '0 min 0 sec'],
])('%s seconds read %s', (seconds, text) => expect(formatPlayTime(seconds)).toBe(text));

it('finds titles and artists, ignoring case', () => {
  // The third row keeps the title and artist that `song` fills in, so these must not contain
  // "sun".
  const rows = [song('1', { title: 'Low Sun' }), song('2', { artistName: 'The Sunday' }), song('3')];
  expect(findRows(rows, ' sUN ').map(({ id }) => id)).toEqual(['1', '2']);
  // `toBe` compares identity: a blank search has to return the same array, not a copy.
  expect(findRows(rows, '  ')).toBe(rows);
});

it('fills missing data of a track that waits for its licence', () => {
  expect(drawWaitingTrack({ sourceId: 'w', meta: { artist: 'Nora' } })).toMatchObject({
    id: 'w',
    source: 'spotify',
    title: '-',
    artistName: 'Nora',
    coverImage: expect.stringContaining('/'),
  });
});

it('keeps tracks that are not loaded at the end of a new order', () => {
  // `b` and `d` are the tracks that aren't loaded, and they keep their earlier order.
  expect(completeOrder([song('c'), song('a')], ['a', 'b', 'c', 'd'])).toEqual(['c', 'a', 'b', 'd']);
});
