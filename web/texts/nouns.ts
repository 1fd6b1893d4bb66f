import i18next from 'i18next';

/** Genitive, dative, accusative, locative and instrumental. */
const CASES = ['gen', 'dat', 'acc', 'loc', 'ins'];

/**
 * An account chooses what it calls its zones and locations. Texts can request a grammatical case of these words:
 * "{{zone, acc}}" is the accusative. The forms are in the `nouns.json` of the language. Words without such forms, such
 * as names, don't change.
 */
export function addNounForms() {
  const { formatter } = i18next.services;
  formatter?.add('capital', (noun: string) => noun.charAt(0).toUpperCase() + noun.slice(1));
  for (const name of CASES) {
    formatter?.add(name, (noun: string, language = '', { interpolationkey: variable, count }) => {
      // The variable's name tells the number: some words look the same in singular and plural.
      const number = variable.endsWith('s') && count !== 1 ? 'many' : 'one';
      return i18next.getResource(language, 'nouns', `${number}.${noun}.${name}`) ?? noun;
    });
  }
}
