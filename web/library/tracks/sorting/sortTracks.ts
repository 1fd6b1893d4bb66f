import type { OrderDirection } from '../../../core/listTypes';
import { isExternalTrack } from '../../../core/tracks/trackRules';

type Value = string | number | undefined;

/** Returns the value by which a column sorts an item. Missing values (`undefined`) are last in both directions. */
type ReadValue<T> = (item: T) => Value;

// `localeCompare` would look up the language at every call.
const { compare: compareTexts } = new Intl.Collator();

function compareValues(one: Value, other: Value, sign: 1 | -1): number {
  if (one === undefined || other === undefined)
    return Number(one === undefined) - Number(other === undefined);
  if (typeof one === 'string' && typeof other === 'string') return sign * compareTexts(one, other);
  return sign * (Number(one) - Number(other));
}

type SortOptions<T> = {
  values: Partial<Record<SortKey, ReadValue<T>>>;
  sortKey: SortKey;
  direction: OrderDirection;
  isLast?: (item: T) => boolean;
};

/** Each value is read once: a list may hold thousands of items. */
function sortBy<T>(items: T[], { values, sortKey, direction, isLast = () => false }: SortOptions<T>): T[] {
  const read = values[sortKey] ?? (() => 0);
  const sign = direction === 'asc' ? 1 : -1;
  return items
    .map(item => ({ item, value: read(item), group: Number(isLast(item)) }))
    .sort((a, b) => a.group - b.group || compareValues(a.value, b.value, sign))
    .map(({ item }) => item);
}

const toText = (value: string | null | undefined) => value?.toLowerCase() || undefined;
const toCount = (value: unknown) =>
  typeof value === 'number' && Number.isFinite(value) && value > 0 ? value : undefined;
const toYear = (value: unknown) =>
  toCount(typeof value === 'number' ? value : Number.parseInt(String(value), 10));
/** A missing time is the earliest. */
const toTime = (date: string | number | null | undefined) => new Date(date ?? 0).getTime() || 0;

/** The fields that tables sort by. External and played tracks have only some of them. */
type SortableTrack = {
  source?: string | null;
  title?: string | null;
  artistName?: string | null;
  bpm?: number | null;
  duration?: number | null;
  releaseYear?: number | string | null;
  playedAt?: string | number | null;
};

const TRACK_VALUES = {
  title: ({ title }) => toText(title),
  artistName: ({ artistName }) => toText(artistName),
  bpm: ({ bpm }) => toCount(bpm),
  duration: ({ duration }) => toCount(duration),
  releaseYear: ({ releaseYear }) => toYear(releaseYear),
  playedAt: ({ playedAt }) => toTime(playedAt),
  date: ({ playedAt }) => toTime(playedAt),
} satisfies Record<string, ReadValue<SortableTrack>>;

/** Returns a new list; without a sort key, `tracks` itself. Tracks of external catalogues are always last. */
export const sortTracks = <T extends SortableTrack>(
  tracks: T[],
  sortKey: SortKey | null | undefined,
  direction: OrderDirection = 'asc',
): T[] =>
  sortKey ? sortBy(tracks, { values: TRACK_VALUES, sortKey, direction, isLast: isExternalTrack }) : tracks;

type SortableMedia = {
  name?: string | null;
  type?: string | null;
  date?: string | number | null;
  playedAt?: string | number | null;
};

const MEDIA_VALUES = {
  title: ({ name }) => toText(name),
  name: ({ name }) => toText(name),
  type: ({ type }) => toText(type),
  playedAt: ({ date, playedAt }) => toTime(date ?? playedAt),
  date: ({ date, playedAt }) => toTime(date ?? playedAt),
} satisfies Record<string, ReadValue<SortableMedia>>;

/** The sort keys for tables of tracks, and of media that were played. */
export type SortKey = keyof typeof TRACK_VALUES | keyof typeof MEDIA_VALUES;

/** Like `sortTracks`, for stations, playlists and schedules. */
export const sortMediaItems = <T extends SortableMedia>(
  items: T[],
  sortKey: SortKey | null | undefined,
  direction: OrderDirection = 'asc',
): T[] => (sortKey ? sortBy(items, { values: MEDIA_VALUES, sortKey, direction }) : items);
