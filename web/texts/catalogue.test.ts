import { expect, it } from 'vitest';
import { readCatalogue, type Catalogue, type Texts } from './catalogue';
import { CZECH_KEYS, TRANSLATION_ONLY_KEYS, ownMarks } from './ownWording';

const files = import.meta.glob<Texts>(['./*/*.json', '!./*/nouns.json'], { eager: true, import: 'default' });
const catalogues: Record<string, Catalogue> = { en: {} };
for (const [file, texts] of Object.entries(files)) {
  const [, language = '', namespace = ''] = file.split(/[/.]+/);
  (catalogues[language] ??= {})[namespace] = texts;
}

/** All texts with the full path of their key. */
const flattened = (texts: Texts = {}): Record<string, string> =>
  Object.fromEntries(
    Object.entries(texts).flatMap(([key, text]) =>
      typeof text === 'string'
        ? [[key, text]]
        : Object.entries(flattened(text)).map(([inner, value]) => [`${key}.${inner}`, value]),
    ),
  );

/** Translations may use singular or plural, and any grammatical case. */
const withoutGrammar = (text: string) =>
  text
    .replace(/\{\{(\w+?)(?:, (?:gen|dat|acc|loc|ins))?\}\}/g, '{{$1}}')
    .replace(/\{\{(zone|location|device)s\}\}/g, '{{$1}}');

const marksOf = (text: string) =>
  [...new Set(withoutGrammar(text).match(/\{\{\w+\}\}|<\/?[a-z]\w*>/gi))].sort().join(' ');

const PLURAL_FORM = /_(one|few|many|other)$/;
const withoutForm = (key: string) => key.replace(PLURAL_FORM, '');

/** All texts by "namespace/path". */
const byPath = (catalogue: Catalogue = {}): Map<string, string> =>
  new Map(
    Object.entries(catalogue).flatMap(([namespace, texts]) =>
      Object.entries(flattened(texts)).map(([key, text]) => [`${namespace}/${key}`, text] as const),
    ),
  );

const english = byPath(catalogues.en);

/** The keys that a translation needs: the English ones, but with the plural forms of its own language. */
function keysOf(language: string) {
  const forms = new Intl.PluralRules(language).resolvedOptions().pluralCategories;
  const keys = [...english.keys()].flatMap(key => {
    const form = key.match(PLURAL_FORM)?.[1];
    if (form === 'few' || form === 'many') return [];
    return form === 'other' && forms.includes('few') ? [key, `${withoutForm(key)}_few`] : [key];
  });
  return new Set([...keys, ...TRANSLATION_ONLY_KEYS, ...(language === 'cs' ? CZECH_KEYS : [])]);
}

function findMissingTexts(language: string, catalogue: Catalogue) {
  const wanted = keysOf(language);
  // The plural form "many" is optional. It is for fractions and whole millions, which may also use "other".
  const held = new Set([...byPath(catalogue).keys()].filter(key => !key.endsWith('_many')));
  return [
    ...[...wanted].filter(key => !held.has(key)).map(key => `${language}/${key} is missing`),
    ...[...held].filter(key => !wanted.has(key)).map(key => `${language}/${key} is no text of ours`),
  ];
}

/** Translations may keep these English texts: URLs, e-mail addresses, numbers, and one that is the same in Dutch. */
const SAME_IN_BOTH = /^[^a-z]*$|^\W*(https?:\S+|\S+@\S+)\W*$|^Apps, offline & team$/;

function findFaults(language: string, catalogue: Catalogue) {
  const faults: string[] = [];
  for (const [key, text] of byPath(catalogue)) {
    const name = `${language}/${key}`;
    const original = english.get(key) ?? english.get(`${withoutForm(key)}_other`);
    if (!text.trim()) faults.push(`${name} is empty`);
    if (/[{}]/.test(withoutGrammar(text).replace(/\{\{\w+\}\}/g, '')))
      faults.push(`${name} has a stray brace`);
    if (/<\/?[a-z]\w*>/i.test(text.replace(/<(\w+)>[^<]*<\/\1>/g, '')))
      faults.push(`${name} has a stray tag`);
    if (language === 'en') continue;
    if (marksOf(text) !== (ownMarks(language, key) ?? marksOf(original ?? text)))
      faults.push(`${name} has other variables or tags than the English text`);
    if (text === original && text.split(/\s+/).length > 3 && !SAME_IN_BOTH.test(text))
      faults.push(`${name} is English`);
    if (text.includes('"')) faults.push(`${name} has the quotation marks of English`);
    // Question marks in URLs don't count.
    if (language === 'es' && /\?(?!\S*=)/.test(text) !== text.includes('¿'))
      faults.push(`${name} has only one of its question marks`);
  }
  return faults;
}

it.each(Object.entries(catalogues))(
  'the texts in "%s" are complete and well-formed',
  (language, catalogue) => {
    if (language !== 'en') expect(findMissingTexts(language, catalogue)).toEqual([]);
    expect(findFaults(language, catalogue)).toEqual([]);
  },
);

it('finds every kind of mistake in a translation', () => {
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

it('French punctuation marks stay on the line of their word', () => {
  expect(readCatalogue({ './home.json': { ask: 'Supprimer « Bar » ?' } })).toEqual({
    home: { ask: 'Supprimer «\u00a0Bar\u00a0»\u00a0?' },
  });
});
