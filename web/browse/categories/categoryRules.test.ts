/*
 * Checks the pure rules behind the category rows: the split of genres, the choice of moods by
 * tempo, the mixing of two lists and the number of cards that fill two rows.
 */
import { expect, it } from 'vitest';
import { filterMoodsByBpmRange, interleave, recommendedItemCount, splitGenresForUser } from './categoryRules';

/**
 * The popularity list doesn't contain 'polka', so it counts as the least popular genre.
 */
const genres = ['polka', 'jazz', 'pop', 'lounge', 'hit', 'acoustic', 'chillout'].map(id => ({ id }));
const ids = (list: { id: string }[]) => list.map(({ id }) => id).join();

// A liked genre that doesn't exist ('gone') counts as no choice, so the five most popular are
// suggested. Liked genres keep the order of the input, hence 'jazz,pop', and the others are listed
// from the least popular up.
it.each([
  {
    liked: undefined,
    suggested: 'pop,lounge,hit,acoustic,chillout',
    discover: 'polka,jazz',
  },
  { liked: ['gone'], suggested: 'pop,lounge,hit,acoustic,chillout', discover: 'polka,jazz' },
  {
    liked: ['pop', 'jazz'],
    suggested: 'jazz,pop',
    discover: 'polka,chillout,acoustic,hit,lounge',
  },
])('suggests $suggested to users who like $liked', ({ liked, suggested, discover }) => {
  const split = splitGenresForUser(genres, liked);
  expect([ids(split.suggested), ids(split.discover)]).toEqual([suggested, discover]);
});

// Both ends of a range count: 'Chill' ends at 65, just where the range 65 to 80 starts.
it.each([
  { range: undefined, names: '' },
  { range: [65, 80], names: 'Chill,Happy' },
  { range: [130, 150], names: '' },
])('finds the moods "$names" for a tempo of $range', ({ range, names }) => {
  const moods = [
    { name: 'Calm', bpmRange: [0, 40] },
    { name: 'Chill', bpmRange: [41, 65] },
    { name: 'Happy', bpmRange: [66, 90] },
  ];
  const found = filterMoodsByBpmRange(moods, range);
  expect(found.map(({ name }) => name).join()).toBe(names);
});

it('alternates between two lists and appends the rest of the longer one', () => {
  expect(interleave(['a', 'b', 'c'], ['1'])).toEqual(['a', '1', 'b', 'c']);
});

// Five columns give 2 × 5 = 10 cards, less 4 for the hero. Two columns give 4 either way.
it.each([
  { columns: 2, hasHero: true, count: 4 },
  { columns: 5, hasHero: true, count: 6 },
  { columns: 5, hasHero: false, count: 10 },
])('fills two rows of $columns with $count cards', ({ columns, hasHero, count }) => {
  expect(recommendedItemCount(columns, hasHero)).toBe(count);
});
