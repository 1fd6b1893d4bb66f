import type { Reducer } from '@reduxjs/toolkit';
import { isDesktopApp } from '../config';
import type { Zone } from '../zones/zoneTypes';
import { answeredLoads, type Loads } from './followLoad';
import type { RootState } from './rootState';

/** What is persisted of a slice. */
export type PersistedSlice<S extends object = object> = {
  /** Older copies aren't restored. Undefined means no limit. */
  lifetimeS?: number;
  /** If it returns undefined, the persisted copy is removed. */
  write(slice: S): Partial<S> | undefined;
  restore(copy: Partial<S>): Partial<S> | undefined;
};

const ONE_DAY_S = 86_400;
const SEVEN_DAYS_S = 7 * ONE_DAY_S;
const THIRTY_DAYS_S = 30 * ONE_DAY_S;

/** `loadingDefaults` are flags that are true before the first load, but false after a restore. */
export function createPickTransform<S extends object>(
  fields: readonly (keyof S)[],
  loadingDefaults: Partial<S> = {},
  hasData: (slice: S) => boolean = () => true,
): PersistedSlice<S> {
  const pick = (from: Partial<S>) => Object.fromEntries(fields.map(name => [name, from[name]])) as Partial<S>;
  return {
    write: slice => (hasData(slice) ? pick(slice) : undefined),
    restore: copy => ({ ...pick(copy), ...loadingDefaults }),
  };
}

/**
 * For lists of one user, which are only persisted and restored together with the user's id. `loads` is persisted, too:
 * otherwise an empty list would look like one that was never loaded.
 */
export function createOwnedPickTransform<S extends { ownerUserId: string | null; loads: Loads<string> }>(
  fields: readonly (keyof S)[],
  loadingDefaults: Partial<S> = {},
): PersistedSlice<S> {
  const transform = createPickTransform<S>(['ownerUserId', 'loads', ...fields], loadingDefaults, slice =>
    Boolean(slice.ownerUserId),
  );
  return {
    lifetimeS: SEVEN_DAYS_S,
    write: slice => transform.write({ ...slice, loads: answeredLoads(slice.loads) }),
    restore: copy => (copy.ownerUserId ? transform.restore(copy) : undefined),
  };
}

const trackMarks = createOwnedPickTransform<RootState['likedSongs']>(['items', 'ids', 'total', 'hasFetched']);

const zones = createPickTransform<RootState['zones']>(
  ['ownerUserId', 'zones', 'currentZone'],
  { loading: false },
  slice => Boolean(slice.ownerUserId) && slice.zones.length > 0,
);

/**
 * While a device plays, its playback position changes every few seconds. The position isn't persisted, because each
 * change would write to storage.
 */
const withoutPosition = (zone: Zone): Zone => {
  const { playing } = zone;
  return playing?.metadata
    ? { ...zone, playing: { ...playing, metadata: { ...playing.metadata, positionMs: undefined } } }
    : zone;
};

/** Earlier releases stored `mediaAtService` under another name. */
type StoredZone = Zone & { owedInPlaceOf?: Zone['mediaAtService'] };

/** Browsers drop `mediaAtService`: only the desktop application sends unsent media after a restart. */
const readZone = ({ owedInPlaceOf, mediaAtService = owedInPlaceOf, ...zone }: StoredZone): Zone =>
  isDesktopApp() ? { ...zone, mediaAtService } : zone;

export const persistedSlices = {
  language: createPickTransform<RootState['language']>(['language', 'isModalOpen']),
  ui: createPickTransform<RootState['ui']>([
    'queueCollapsed',
    'zonesCollapsed',
    'detailsCollapsed',
    'libraryCollapsed',
  ]),
  searchHistory: { lifetimeS: ONE_DAY_S, ...createPickTransform<RootState['searchHistory']>(['items']) },
  auth: {
    // The session has its own keys in local storage.
    write: slice => ({ ...slice, tokenData: undefined, loggingOut: false }),
    restore: copy => copy,
  } satisfies PersistedSlice<RootState['auth']>,
  // Schedules need the time zones of locations, also offline.
  locations: createPickTransform<RootState['locations']>(
    ['clocks'],
    {},
    ({ clocks }) => Object.keys(clocks).length > 0,
  ),
  schedule: createPickTransform<RootState['schedule']>(['isShiftedLayout', 'slotsById']),
  zones: {
    ...zones,
    write: slice => {
      const current = slice.zones.find(({ id }) => id === slice.leftZoneId) ?? slice.currentZone;
      return zones.write({
        ...slice,
        zones: slice.zones.map(withoutPosition),
        currentZone: current && withoutPosition(current),
      });
    },
    restore: copy =>
      zones.restore({
        ...copy,
        zones: copy.zones?.map(readZone),
        currentZone: copy.currentZone && readZone(copy.currentZone),
      }),
  } satisfies PersistedSlice<RootState['zones']>,
  enums: {
    lifetimeS: THIRTY_DAYS_S,
    ...createPickTransform<RootState['enums']>(
      ['moods', 'genres', 'businessTypes', 'subBusinessTypes', 'subBusinessTypesByBusinessType'],
      {},
      ({ moods, genres, businessTypes, subBusinessTypes, subBusinessTypesByBusinessType }) =>
        [moods, genres, businessTypes, subBusinessTypes].some(list => list.length > 0) ||
        Object.keys(subBusinessTypesByBusinessType).length > 0,
    ),
  },
  yourLibrary: createOwnedPickTransform<RootState['yourLibrary']>(
    [
      'myStations',
      'myPlaylists',
      'mySharedPlaylists',
      'mySchedules',
      'view',
      'orderBy',
      'orderDirection',
      'filter',
      'pageView',
      'pageOrderBy',
      'pageOrderDirection',
      'pageFilter',
    ],
    { myStationsLoading: false, myPlaylistsLoading: false, mySchedulesLoading: false },
  ),
  home: createOwnedPickTransform<RootState['home']>([
    'stationsForYou',
    'playlistsForYou',
    'recentlyPlayed',
    'dismissedRecentlyPlayed',
    'section',
  ]),
  browse: createOwnedPickTransform<RootState['browse']>([
    'section',
    'moods',
    'curatedPlaylists',
    'curatedPlaylistsTotal',
    'curatedStations',
    'curatedStationsTotal',
  ]),
  seasons: createOwnedPickTransform<RootState['seasons']>([
    'seasons',
    'stationsBySeason',
    'playlistsBySeason',
    'loaded',
    'failed',
  ]),
  likedSongs: trackMarks,
  bannedSongs: trackMarks,
};

export type PersistedName = keyof typeof persistedSlices;

export const PERSISTED_SLICES = Object.keys(persistedSlices) as PersistedName[];

/** A value that is undefined, or of another type than the initial value, would crash the page. */
const isMissing = (value: unknown, initial: unknown) =>
  value === undefined ||
  (typeof initial === 'object' &&
    initial !== null &&
    (typeof value !== 'object' || value === null || Array.isArray(value) !== Array.isArray(initial)));

/**
 * Replaces missing fields with their initial values. A copy of another version may lack them, and a reducer may have
 * removed them.
 */
export function withInitialDefaults<S extends object>(reducer: Reducer<S>, value: Partial<S> | undefined): S {
  const initial = reducer(undefined, { type: 'complete' });
  if (typeof value !== 'object' || value === null) return initial;
  const missing = (Object.keys(initial) as (keyof S)[]).filter(name => isMissing(value[name], initial[name]));
  // Selectors compare by reference: a complete slice must stay the same object.
  if (missing.every(name => initial[name] === undefined)) return value as S;
  return { ...value, ...Object.fromEntries(missing.map(name => [name, initial[name]])) } as S;
}
