import { findBusinessType } from '../../../core/enums/enumRules';
import type { BusinessType, Mood } from '../../../core/enums/enumTypes';
import type {
  AgeBand,
  Station,
  StationFields,
  TargetGender,
  TasteStyle,
} from '../../../core/stations/stationTypes';
import { targetAgeGroups } from '../../../core/stations/targetGroup';
import { bpmRangeFromMoods, moodsForBpmRange, moodsFromStationRange } from '../moodRules';

export const STATION_LANGUAGES = ['english', 'french', 'german', 'latino', 'italian'] as const;
export const TARGET_GENDERS = ['man', 'woman', 'manWoman'] as const satisfies TargetGender[];

export type StationForm = {
  name: string;
  description: string;
  /** Id of the playlist whose tracks influence what the station plays. */
  playlist?: string | null;
  languages: string[];
  /** Names of moods. */
  moods: string[];
  gender?: TargetGender;
  styles: TasteStyle[];
  ageGroup: AgeBand[];
};

export const fillStationForm = (station: Station, moods: readonly Mood[]): StationForm => ({
  name: station.name,
  description: station.description,
  playlist: station.playlist ?? undefined,
  languages: station.languages,
  moods: moodsFromStationRange(moods, station.bpmRange),
  gender: station.targetGroup.gender,
  styles: station.targetGroup.styles,
  ageGroup: targetAgeGroups(station.targetGroup),
});

/** Converts the values of the form into fields of the service. */
export const toStationFields = (
  { name, description, playlist = null, languages, moods: chosen, ...targetGroup }: StationForm,
  genres: string[],
  moods: readonly Mood[],
): Partial<StationFields> => ({
  name,
  description,
  playlist,
  languages,
  genres,
  bpmRange: bpmRangeFromMoods(moods, chosen),
  targetGroup,
});

type Suggested = {
  form: Omit<StationForm, 'playlist'>;
  /** Undefined: the selected genres stay. */
  genres?: string[];
};

/** Converts a suggestion of the service into form values, without languages and genres that the form doesn't offer. */
export function readSuggestion(
  { name, description, languages, genres, bpmRange, targetGroup = {} }: Partial<StationFields>,
  moods: readonly Mood[],
  offeredGenres: readonly string[],
): Suggested {
  const known = genres?.map(String).filter(genre => offeredGenres.includes(genre)) ?? [];
  return {
    form: {
      name: name ?? '',
      description: description ?? '',
      languages: (languages ?? [])
        .map(language => language.toLowerCase())
        .filter(language => STATION_LANGUAGES.some(each => each === language)),
      moods: moodsForBpmRange(moods, bpmRange),
      gender: targetGroup.gender,
      styles: targetGroup.styles ?? [],
      ageGroup: targetAgeGroups(targetGroup),
    },
    genres: known.length > 0 ? known : undefined,
  };
}

const MIN_PROMPT_LENGTH = 20;
const MAX_PROMPT_LENGTH = 600;

/** Returns the text key of the error; null if the prompt is valid. */
export function validateAiPrompt(prompt: string): string | null {
  const { length } = prompt.trim();
  if (length === 0) return 'AI_PROMPT_REQUIRED';
  if (length < MIN_PROMPT_LENGTH) return 'AI_PROMPT_MIN';
  return length > MAX_PROMPT_LENGTH ? 'AI_PROMPT_MAX' : null;
}

/** Genres that suit the user's business come first. */
export function sortGenresByBusinessType<G extends { id: string }>(
  genres: readonly G[],
  businessTypes: readonly BusinessType[],
  businessType: string | undefined,
): G[] {
  const suited = findBusinessType(businessTypes, businessType)?.genres ?? [];
  const first = suited.flatMap(id => genres.find(genre => genre.id === id) ?? []);
  return [...first, ...genres.filter(genre => !first.includes(genre))];
}
