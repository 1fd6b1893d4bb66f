/*
 * Checks how `buildRecommendationRows` removes duplicates and lets rows wait, using plain genre
 * sources and prepared answers.
 */
import { expect, it } from 'vitest';
import { normalizePremadeStation } from '../../core/stations/stationRecords';
import { buildRecommendationRows, type RecommendationSource } from './recommendations';

const genre = (id: string): RecommendationSource => ({
  category: 'genres',
  id,
  name: id,
  filter: { genres: [id] },
});

it('shows rows from top to bottom, with each station only once and none from the library', () => {
  // "soul" disappears because "pop" has used both its stations, and "rock" keeps just "c". "funk"
  // has no answer yet, so "jazz" has to wait as well, although its answer is there.
  const made: Record<string, string[] | undefined> = {
    pop: ['own', 'a', 'b'],
    soul: ['b', 'a'],
    rock: ['b', 'c'],
    funk: undefined,
    jazz: ['d'],
  };
  const rows = buildRecommendationRows(
    Object.keys(made).map(genre),
    ({ id }) => made[id]?.map(name => normalizePremadeStation({ id: name, name })),
    new Set(['own']),
  );
  const texts = rows.map(
    ({ key, items, loading }) => `${key} ${loading ? '…' : items.map(({ id }) => id).join()}`,
  );
  expect(texts).toEqual(['genres:pop a,b', 'genres:rock c', 'genres:funk …', 'genres:jazz …']);
});
