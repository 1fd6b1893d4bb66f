import { genreInfoKey } from './enumRules';
import type { BusinessType, Genre, Mood, SubBusinessType } from './enumTypes';

// For `flatMap`: an unusable record, such as a genre without a name, becomes an empty list.

type GenreEntry = { name?: string; imageJpg?: string; imageWebp?: string };

export const readGenre = ({ name, imageJpg, imageWebp }: GenreEntry): Genre[] =>
  name ? [{ id: name, subLabel: genreInfoKey(name), img: imageJpg || imageWebp || '' }] : [];

export const readMood = (mood: Mood): Mood[] => (mood.name && mood.bpmRange?.length === 2 ? [mood] : []);

export const readBusinessType = ({ name, image = '', ...type }: Partial<BusinessType>): BusinessType[] =>
  name ? [{ ...type, name, image }] : [];

export const readSubBusinessType = ({
  key,
  id = key,
  translations = {},
  ...type
}: Partial<SubBusinessType>): SubBusinessType[] => (key && id ? [{ ...type, id, key, translations }] : []);
