/*
 * Checks the pure rules behind the search results with plain data: the number of rows, the artist
 * in focus, the top genres and the recommended stations. Nothing is rendered or requested here.
 */
import { expect, it } from 'vitest';
import { normalizePremadeStation } from '../../core/stations/stationRecords';
import { detectArtistFocus } from './artistFocus';
import { fitRowCount } from './fittedRows';
import { recommendByGenres, topGenres } from './relatedRules';

// With rows of 56 pixels, 460 pixels hold 8 rows, but a window below 1200 gets at most 5. 1120
// pixels hold 20, cut to 12, and 112 hold 2, raised to 4. Negative room gives the fallback of 5.
it.each([
  { name: 'a low window', room: { availableHeight: 460, viewportHeight: 900 }, rows: 5 },
  { name: 'a high window', room: { availableHeight: 1120, viewportHeight: 1400 }, rows: 12 },
  { name: 'little room', room: { availableHeight: 112, viewportHeight: 900 }, rows: 4 },
  { name: 'no room', room: { availableHeight: -20, viewportHeight: 900 }, rows: 5 },
])('shows $rows tracks in $name', ({ room, rows }) => {
  expect(fitRowCount({ rowHeight: 56, ...room })).toBe(rows);
});

const by = (...names: string[]) => names.map(artistName => ({ artistName }));
const others = by('a', 'b', 'c', 'd', 'e');

// The first case has twelve tracks, of which ten are looked at: seven match and six are needed. In
// the second case five of ten are too few.
it.each([
  {
    name: 'most tracks are theirs',
    text: 'ida ver',
    tracks: [...by(...'1234567'.split('').map(() => 'Ida Verlaine')), ...others],
    artist: 'Ida Verlaine',
  },
  {
    name: 'only half of the tracks are theirs',
    text: 'ida',
    tracks: [...by('Ida', 'Ida', 'Ida', 'Ida', 'Ida'), ...others],
    artist: null,
  },
  { name: 'there are only two tracks', text: 'ida', tracks: by('Ida', 'Ida'), artist: null },
  { name: 'one name is more frequent', text: 'ida', tracks: by('Ida Roth', 'Ida', 'Ida'), artist: 'Ida' },
  {
    name: 'two names are equally frequent and it reaches that number first',
    text: 'ida',
    tracks: by('Ida Roth', 'Ida', 'Ida', 'Ida Roth'),
    artist: 'Ida',
  },
  { name: 'tracks have no artist', text: 'ida', tracks: by('', '', ''), artist: null },
])('finds the artist $artist if $name', ({ text, tracks, artist }) => {
  expect(detectArtistFocus(text, tracks)).toBe(artist);
});

it('returns the most frequent genres, and counts each track once', () => {
  // Repeats the genres in capitals as tags, so a track that counted both spellings would distort
  // the result.
  const track = (...genres: string[]) => ({ genres, genreTags: genres.map(name => name.toUpperCase()) });
  const tracks = [track('pop', 'soul'), track('rock', 'pop'), track('jazz'), track('rock')];
  // Pop and rock have two tracks each. Jazz and soul have one, and jazz takes the last place by
  // name.
  expect(topGenres(tracks)).toEqual(['pop', 'rock', 'jazz']);
});

it('recommends stations with a shared genre, those for the business type first', () => {
  const station = (id: string, genres: string[], businessType = '') =>
    normalizePremadeStation({ id, name: id, genres, businessType });
  // The scores are 2 for "both", 0 for "none" in spite of its business type, and 1 + 2 = 3 for
  // "hotel".
  const stations = [
    station('both', ['pop', 'rock']),
    station('none', ['folk'], 'hotel'),
    station('hotel', ['Pop'], 'City Hotel'),
  ];
  const found = recommendByGenres(stations, ['pop', 'rock'], { businessType: 'hotel' });
  expect(found.map(({ id }) => id)).toEqual(['hotel', 'both']);
});
