import { expect, it } from 'vitest';
import type { Catalogue, Texts } from './catalogue';

/** How many texts each namespace holds, in every language. */
const COUNTS = {
  account: 226,
  alerts: 59,
  artist: 5,
  browse: 5,
  businessType: 31,
  season: 3,
  controls: 11,
  creation: 39,
  dashboard: 29,
  days: 7,
  errors: 45,
  forms: 2,
  genres: 76,
  guide: 92,
  home: 133,
  locations: 255,
  login: 44,
  meta: 88,
  mood: 1,
  moods: 12,
  navbar: 54,
  navigation: 2,
  order: 22,
  permissions: 38,
  playingBar: 54,
  playlist: 281,
  pricing: 111,
  profile: 1,
  schedule: 18,
  scheduleView: 11,
  search: 54,
  station: 91,
  titles: 38,
  tour: 71,
  trackReport: 20,
  userManagement: 40,
  zones: 70,
};

/** Translations that use other variables than the English text on purpose, such as "sv/tour/TOUR_NEXT". */
const OWN_VARIABLES = new Set<string>();

const files = import.meta.glob<Texts>('./*/*.json', { eager: true, import: 'default' });
const catalogues: Record<string, Catalogue> = { en: {} };
for (const [file, texts] of Object.entries(files)) {
  const [, language = '', namespace = ''] = file.split(/[/.]+/);
  (catalogues[language] ??= {})[namespace] = texts;
}

/** The texts by their whole path. */
const flattened = (texts: Texts = {}): Record<string, string> =>
  Object.fromEntries(
    Object.entries(texts).flatMap(([key, text]) =>
      typeof text === 'string'
        ? [[key, text]]
        : Object.entries(flattened(text)).map(([inner, value]) => [`${key}.${inner}`, value]),
    ),
  );

const marksOf = (text: string) => [...new Set(text.match(/\{\{\w+\}\}|<\/?[a-z]\w*>/gi))].sort().join(' ');

function findFaults(language: string, catalogue: Catalogue) {
  const faults: string[] = [];
  for (const [namespace, texts] of Object.entries(catalogue)) {
    const originals = flattened(catalogues.en?.[namespace]);
    for (const [key, text] of Object.entries(flattened(texts))) {
      const name = `${language}/${namespace}/${key}`;
      if (!text.trim()) faults.push(`${name} is empty`);
      if (/[{}]/.test(text.replace(/\{\{\w+\}\}/g, ''))) faults.push(`${name} has a stray brace`);
      if (/<\/?[a-z]\w*>/i.test(text.replace(/<(\w+)>[^<]*<\/\1>/g, '')))
        faults.push(`${name} has a stray tag`);
      if (marksOf(text) !== marksOf(originals[key] ?? text) && !OWN_VARIABLES.has(name))
        faults.push(`${name} has other variables or tags than the English text`);
    }
  }
  return faults;
}

it.each(Object.entries(catalogues))(
  'the texts in "%s" are complete and well formed',
  (language, catalogue) => {
    const counts = Object.entries(catalogue).map(([name, texts]) => [
      name,
      Object.keys(flattened(texts)).length,
    ]);
    expect(Object.fromEntries(counts)).toEqual(COUNTS);
    expect(findFaults(language, catalogue)).toEqual([]);
  },
);

it('finds every fault of a translation', () => {
  const faulty: Catalogue = {
    navbar: { Home: ' ', Search: 'Sök}', 'My location': 'Min plats' },
    meta: { home: { title: '<b>Hem' } },
  };
  expect(findFaults('sv', faulty)).toEqual([
    'sv/navbar/Home is empty',
    'sv/navbar/Search has a stray brace',
    'sv/navbar/My location has other variables or tags than the English text',
    'sv/meta/home.title has a stray tag',
    'sv/meta/home.title has other variables or tags than the English text',
  ]);
});
