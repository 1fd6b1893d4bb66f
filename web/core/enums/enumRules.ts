import type { BusinessType, Genre, GenreEntry } from './enumTypes';

/** Key of a genre's description text. Keys are letters only: "r&b" has "rnbInfo". */
export const genreInfoKey = (name: string) =>
  `${name.replaceAll('&', 'n').replace(/-(.)/g, (_, letter: string) => letter.toUpperCase())}Info`;

export const readGenre = ({ name, imageJpg, imageWebp }: GenreEntry): Genre => ({
  id: name,
  subLabel: genreInfoKey(name),
  img: imageJpg || imageWebp || '',
});

/** Older records still carry a type's former name. */
export const findBusinessType = (types: readonly BusinessType[], name: string | undefined) =>
  name ? types.find(type => type.name === name || type.oldName === name) : undefined;
