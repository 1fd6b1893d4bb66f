import i18next from 'i18next';

/** Genitive, dative, accusative, locative and instrumental. */
const CASES = ['gen', 'dat', 'acc', 'loc', 'ins'];

/**
 * Lets texts say how a word of the account's is to be written: "{{zone, acc}}" asks for its case, which a
 * language's `nouns.json` holds. Names, and words without such forms, stay as they are.
 */
export function addNounForms() {
  const { formatter } = i18next.services;
  formatter?.add('capital', (noun: string) => noun.charAt(0).toUpperCase() + noun.slice(1));
  for (const name of CASES) {
    formatter?.add(name, (noun: string, language = '', { interpolationkey: variable, count }) => {
      // The word itself does not tell: some look the same for one and for several.
      const number = variable.endsWith('s') && count !== 1 ? 'many' : 'one';
      return i18next.getResource(language, 'nouns', `${number}.${noun}.${name}`) ?? noun;
    });
  }
}
