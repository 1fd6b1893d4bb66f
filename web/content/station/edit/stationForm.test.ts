/*
 * Tests the conversion between a station and its form values, the length limits of a description,
 * and the order of genres.
 */
import { expect, it } from 'vitest';
import { pickEdits } from '../../../core/requests/edits';
import { normalizeStation } from '../../../core/stations/stationRecords';
import {
  fillStationForm,
  sortGenresByBusinessType,
  toStationFields,
  validateAiPrompt,
  type StationForm,
} from './stationForm';

// The form holds undefined for no playlist, but the service needs null to clear one.
it.each([
  { what: 'sends a selected playlist', before: null, chosen: 'p', sent: { playlist: 'p' } },
  { what: 'sends null for a cleared playlist', before: 'p', chosen: undefined, sent: { playlist: null } },
  { what: 'sends nothing without a playlist', before: null, chosen: undefined, sent: {} },
])('$what', ({ before, chosen, sent }) => {
  const stored = fillStationForm(normalizeStation({ _id: 's', playlist: before } as never), []);
  // Both sides go through the same conversion, so only a real change is left for `pickEdits`.
  const toFields = (form: StationForm) => toStationFields(form, [], []);
  expect(pickEdits(toFields(stored), toFields({ ...stored, playlist: chosen }))).toEqual(sent);
});

// Both limits, 20 and 600, are themselves valid.
it.each([
  { length: 0, problem: 'AI_PROMPT_REQUIRED' },
  { length: 19, problem: 'AI_PROMPT_MIN' },
  { length: 20, problem: null },
  { length: 600, problem: null },
  { length: 601, problem: 'AI_PROMPT_MAX' },
])('a description of $length characters: $problem', ({ length, problem }) => {
  // The added spaces must not count: 19 characters plus two are still too short.
  expect(validateAiPrompt(` ${'x'.repeat(length)} `)).toBe(problem);
});

it('sorts genres that suit the business first, also by its former name', () => {
  const genres = ['rock', 'jazz', 'pop'].map(id => ({ id }));
  const types = [{ name: 'bar', oldName: 'pub', image: '', genres: ['pop', 'gone', 'jazz'] }];
  const sort = (business?: string) => sortGenresByBusinessType(genres, types, business).map(({ id }) => id);
  // The suited genres follow the order of the business type, not of the list; "gone" is skipped as
  // no such genre exists.
  expect(sort('pub')).toEqual(['pop', 'jazz', 'rock']);
  // An unknown business leaves the order as it was.
  expect(sort('spa')).toEqual(['rock', 'jazz', 'pop']);
});
