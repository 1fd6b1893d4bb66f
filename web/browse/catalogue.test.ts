/*
 * Fixes the rules for matching a search text with catalogue entries: the score of one entry, the
 * choice of suggestions, and the contest between an entry and a track for the top result.
 */
import { expect, it } from 'vitest';
import { normalizeSearchTitle } from '../core/tracks/trackRecords';
import {
  catalogMatchScore,
  chooseTopResult,
  pickCatalogSuggestions,
  type CatalogCategory,
  type CatalogItem,
} from './catalogue';

/**
 * The aliases hold the id with and without hyphens, such as "hip-hop" and "hip hop".
 */
const genre = (id: string, name = id, type: CatalogCategory['type'] = 'GENRE'): CatalogItem => ({
  type,
  id,
  name,
  coverImage: '',
  aliases: [id, id.replaceAll('-', ' ')],
});
const hipHop = genre('hip-hop', 'Hip-Hop');

// Case, accents, outer spaces and the kind of separator make no difference. A text with nothing
// but spaces or separators must score 0 instead of matching everything.
it.each([
  { text: 'hip hop', score: 5 },
  { text: 'HIP_HOP', score: 5 },
  { text: ' hip ', score: 3 },
  { text: 'híp', score: 3 },
  { text: 'op', score: 2 },
  { text: 'jazz', score: 0 },
  { text: '  ', score: 0 },
  { text: '--', score: 0 },
])('scores Hip-Hop with $score for the text "$text"', ({ text, score }) => {
  expect(catalogMatchScore(hipHop, text)).toBe(score);
});

// Four genres contain "pop", but two are kept; the mood has a limit of its own.
it('suggests at most two of each kind, sorted by score and name', () => {
  const genres = ['pop rock', 'soft pop', 'pop', 'pop art'].map(id => genre(id));
  const moods = [genre('popular', 'Popular', 'MOOD')];
  const found = pickCatalogSuggestions([genres, moods, [hipHop]], 'pop');
  expect(found.map(({ name }) => name)).toEqual(['pop', 'pop art', 'Popular']);
});

// The track wins when its whole title matches the text, and loses to the genre when the title goes
// on after it.
it.each([
  { title: 'Hip-Hop', winner: 'TRACK' },
  { title: 'Hip-Hop Nights', winner: 'GENRE' },
])('prefers the $winner for "hip-hop" if a track is called "$title"', ({ title, winner }) => {
  const track = normalizeSearchTitle({ _id: 't1', title });
  expect(chooseTopResult(track, [hipHop], 'hip-hop')?.type).toBe(winner);
});
