import { expect, it } from 'vitest';
import { normalizeStation } from '../../../core/stations/stationRecords';
import { fillStationForm, readStationForm, sortGenresByBusinessType, validateAiPrompt } from './stationForm';

it.each([
  { what: 'a chosen playlist is linked', before: null, chosen: 'p', sent: { playlist: 'p' } },
  { what: 'a cleared one is unlinked', before: 'p', chosen: undefined, sent: { playlist: null } },
  { what: 'none stays none', before: null, chosen: undefined, sent: {} },
  { what: 'one that the form did not show stays', before: 'p', hasPlaylistField: false, sent: {} },
])('$what', ({ before, chosen, hasPlaylistField = true, sent }) => {
  const station = normalizeStation({ _id: 's', playlist: before } as never);
  const form = { ...fillStationForm(station, []), playlist: chosen };
  const fields = readStationForm({ form, genres: [], moods: [], station, hasPlaylistField });
  expect('playlist' in fields ? { playlist: fields.playlist } : {}).toEqual(sent);
});

it.each([
  { length: 0, problem: 'AI_PROMPT_REQUIRED' },
  { length: 19, problem: 'AI_PROMPT_MIN' },
  { length: 20, problem: null },
  { length: 600, problem: null },
  { length: 601, problem: 'AI_PROMPT_MAX' },
])('a description of $length characters: $problem', ({ length, problem }) => {
  expect(validateAiPrompt(` ${'x'.repeat(length)} `)).toBe(problem);
});

it('puts first what suits the business, also under its former name', () => {
  const genres = ['rock', 'jazz', 'pop'].map(id => ({ id }));
  const types = [{ name: 'bar', oldName: 'pub', image: '', genres: ['pop', 'gone', 'jazz'] }];
  const sort = (business?: string) => sortGenresByBusinessType(genres, types, business).map(({ id }) => id);
  expect(sort('pub')).toEqual(['pop', 'jazz', 'rock']);
  expect(sort('spa')).toEqual(['rock', 'jazz', 'pop']);
});
