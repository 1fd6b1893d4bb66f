import type { Loads } from '../store/followLoad';

export type Mood = {
  name: string;
  bpmRange: number[]; // lowest, highest
  images?: { default?: string };
};

export type Genre = {
  id: string;
  subLabel: string; // key of the genre's description text
  img: string;
};

export type BusinessType = {
  name: string;
  oldName?: string; // still found on older records
  key?: string;
  image: string;
  genres?: string[];
};

export type SubBusinessType = {
  id: string;
  key: string;
  translations: Record<string, string>; // texts by language code
  active?: boolean;
  isActive?: boolean;
};

export type EnumsState = {
  moods: Mood[];
  genres: Genre[];
  businessTypes: BusinessType[];
  subBusinessTypes: SubBusinessType[]; // all that were loaded, for any business type
  subBusinessTypesByBusinessType: Record<string, SubBusinessType[]>;
  loadingSubBusinessTypesByBusinessType: Record<string, boolean>;
  loadingGenres: boolean;
  loadingBusinessTypes: boolean;
  loads: Loads<'genres' | 'businessTypes' | 'moods'>;
};
