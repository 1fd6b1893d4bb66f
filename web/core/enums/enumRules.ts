import { comparable } from '../comparable';
import type { BusinessType, SubBusinessType } from './enumTypes';

/** Key of a genre's description text. Keys are letters only: "r&b" has "rnbInfo". */
export const genreInfoKey = (name: string) =>
  `${name.replaceAll('&', 'n').replace(/-(.)/g, (_, letter: string) => letter.toUpperCase())}Info`;

/** Finds a business type by its current or former name, ignoring case. */
export function findBusinessType(types: readonly BusinessType[], wanted: string | undefined) {
  const key = comparable(wanted);
  return key ? types.find(({ name, oldName }) => [name, oldName].map(comparable).includes(key)) : undefined;
}

export const nameSubBusinessType = ({ key, translations }: SubBusinessType, language: string) =>
  translations[language] || translations.en || key;
