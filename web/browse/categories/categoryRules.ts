import { MOOD_IMAGE_URL_PREFIX } from '../../core/config';
import type { BusinessType, Mood } from '../../core/enums/enumTypes';
import { pathTo, ROUTES } from '../../core/pages/routes';
import type { BrowseItem } from '../../media/browseCards';
import type { AllowedGenre } from '../genres';

/** Returns the translated name of a category. */
type Translate = (name: string) => string;

export const toGenreCard = ({ id, label, img }: AllowedGenre): BrowseItem => ({
  id,
  name: label,
  image: img,
  link: pathTo(ROUTES.GENRE, id),
});

export function toMoodCard({ name }: Mood, translate: Translate): BrowseItem {
  const id = name.toLowerCase();
  const image = `${MOOD_IMAGE_URL_PREFIX}${id}.jpg`;
  return { id, name: translate(name), image, link: pathTo(ROUTES.MOOD, id) };
}

export const toBusinessTypeCard = ({ name, image }: BusinessType, translate: Translate): BrowseItem => ({
  id: name,
  name: translate(name),
  image,
  link: pathTo(ROUTES.BUSINESS_TYPE, name),
});

/** The moods whose tempo overlaps with the range that the user likes. */
export const filterMoodsByBpmRange = (
  moods: readonly Mood[],
  range: readonly number[] | null | undefined,
): Mood[] =>
  moods.filter(({ bpmRange: [slowest = 0, fastest = Infinity] }) => {
    const [from = Infinity, to = -Infinity] = range ?? [];
    return slowest <= to && fastest >= from;
  });

/** Takes an item of each list in turn. At the end, the rest of the longer list follows. */
export const interleave = <T>(some: readonly T[], others: readonly T[]): T[] =>
  Array.from({ length: Math.max(some.length, others.length) }, (_, at) => [
    ...some.slice(at, at + 1),
    ...others.slice(at, at + 1),
  ]).flat();

/**
 * How many cards fill two rows. A large card (hero) takes the place of four, but with two columns it has rows of its
 * own.
 */
export const recommendedItemCount = (columns: number, hasHero: boolean) =>
  columns <= 2 ? 4 : 2 * columns - (hasHero ? 4 : 0);

const GENRE_POPULARITY_ORDER = [
  'pop',
  'lounge',
  'hit',
  'acoustic',
  'chillout',
  'dance',
  'rock',
  'r&b',
  'hip-hop',
  'soul',
  'disco',
  'electronic',
  'dancehall',
  'jazz-pop',
  'jazz',
  'world',
  'nature',
  'bossa-nova',
  'fitness',
  'reggae',
];

const SUGGESTED_COUNT = 5;

/**
 * Suggests the genres that the user likes, or else the most popular ones. `discover` has all others, the least popular
 * first.
 */
export function splitGenresForUser<T extends { id: string }>(
  genres: readonly T[],
  liked: readonly string[] | null | undefined,
  order: readonly string[] = GENRE_POPULARITY_ORDER,
): { suggested: T[]; discover: T[] } {
  const placeOf = ({ id }: T) => (order.includes(id) ? order.indexOf(id) : order.length);
  const own = genres.filter(({ id }) => liked?.includes(id));
  const popular = () => genres.toSorted((a, b) => placeOf(a) - placeOf(b)).slice(0, SUGGESTED_COUNT);
  const suggested = own.length > 0 ? own : popular();
  const discover = genres
    .filter(genre => !suggested.includes(genre))
    .toSorted((a, b) => placeOf(b) - placeOf(a));
  return { suggested, discover };
}
