/*
 * Checks the label table for gaps and `translate` for its fallbacks.
 */
import { expect, it } from 'vitest';
import menuLabels from './menuLabels.json';
import { translate } from './menuTemplates';

it('all languages have all labels', () => {
  const keys = Object.keys(menuLabels.en);
  for (const labels of Object.values(menuLabels)) {
    // Comparing arrays also demands the same order of keys as in English.
    expect(Object.keys(labels)).toEqual(keys);
    expect(Object.values(labels)).not.toContain('');
  }
});

// `constructor` and `toString` are inherited by plain objects and must not count as entries.
it.each([
  { lang: 'de', key: 'file', label: 'Ablage' },
  { lang: 'xx', key: 'file', label: 'File' },
  { lang: 'constructor', key: 'name', label: 'name' },
  { lang: 'en', key: 'toString', label: 'toString' },
])('the label "$key" in the language "$lang" is "$label"', ({ lang, key, label }) => {
  expect(translate(lang, key)).toBe(label);
});
