/*
 * Derives from the store what the home page shows: the state of its rows, the recently played
 * items and the open section. The status selectors merge the user's rights, prerequisites such as
 * a zone or business type, and the load itself into one value, so that a row can simply switch on
 * it. 'empty' therefore also stands for content that the user has no right to or that lacks its
 * prerequisite.
 */
import { createSelector } from '@reduxjs/toolkit';
import { selectIsBrandAdmin } from '../../core/auth/authSelectors';
import { findBusinessType } from '../../core/enums/enumRules';
import type { HomeSection } from '../../core/home/homeTypes';
import { collectRecentlyPlayed, dismissalKey } from '../../core/home/recentlyPlayed';
import {
  selectMyPlaylistsCount,
  selectMySchedulesCount,
  selectMyStationsCount,
} from '../../core/library/librarySelectors';
import { hasFailed, listStatus, type ListStatus } from '../../core/store/followLoad';
import type { RootState } from '../../core/store/rootState';
import type { MediaItem } from '../../media/mediaItem';
import { selectLibraryStatus } from '../../library/rows/libraryStatus';

export const selectOwnBusinessType = ({ auth, enums }: RootState) =>
  findBusinessType(enums.businessTypes, auth.user?.business_type);

/**
 * The first zone stands in while none is selected. The result is undefined if there are no zones
 * at all.
 */
const selectZone = ({ zones }: RootState) => zones.currentZone ?? zones.zones[0];

export const selectZoneId = (state: RootState) => selectZone(state)?.id;

/**
 * What the zone played in the last 7 days, if the library still has it and the zone may play it. Dismissed items count
 * towards `limit`, so that no older ones replace them.
 */
const createRecentItemsSelector = (limit?: number) =>
  createSelector(
    [
      ({ home }: RootState) => home.recentlyPlayed,
      ({ home }: RootState) => home.dismissedRecentlyPlayed,
      ({ yourLibrary }: RootState) => yourLibrary.myStations,
      ({ yourLibrary }: RootState) => yourLibrary.myPlaylists,
      ({ yourLibrary }: RootState) => yourLibrary.mySharedPlaylists,
      ({ yourLibrary }: RootState) => yourLibrary.mySchedules,
      selectZone,
      selectIsBrandAdmin,
    ],
    (played, dismissed, stations, playlists, sharedPlaylists, schedules, zone, isBrandAdmin): MediaItem[] => {
      const library = { stations, playlists, sharedPlaylists, schedules };
      const events = collectRecentlyPlayed(played, {
        limit,
        dedupe: true,
        context: { zone, isBrandAdmin, library },
      });
      // Later entries of a `Map` replace earlier ones with the same id, so the spread order sets
      // the precedence: stations win over playlists, these over shared playlists, and schedules
      // come last.
      const held = new Map<string, MediaItem>(
        [...schedules, ...sharedPlaylists, ...playlists, ...stations].map(item => [item.id, item]),
      );
      // The order of the events is kept. An event whose item is in none of the lists becomes an
      // empty array, which `flatMap` drops: of eight events, one dismissed and one no longer held,
      // six items remain.
      return events
        .filter(({ type, media }) => !dismissed.includes(dismissalKey({ type, id: media })))
        .flatMap(({ media }) => held.get(media) ?? []);
    },
  );

export const selectRecentItems = createRecentItemsSelector();

/** The search box lists these items before the user types. */
export const selectLastItems = createRecentItemsSelector(8);

const LIBRARY = ['myStations', 'myPlaylists', 'mySharedPlaylists', 'mySchedules'] as const;

export function selectRecentlyPlayedStatus(state: RootState): ListStatus {
  // The row can't be loaded without a zone, so until there is one the state of the zones counts as
  // the state of the row.
  if (!selectZone(state)) {
    const { loading, hasFailed } = state.zones;
    if (loading) return 'waiting';
    return hasFailed ? 'failed' : 'empty';
  }
  const status = listStatus(state.home, 'recentlyPlayed');
  // A filled load can still yield no items, because dismissed ones and those not held by the
  // library are left out.
  if (status !== 'filled' || selectRecentItems(state).length > 0) return status;
  // The played item may be in a list that is still loading.
  return LIBRARY.some(list => selectLibraryStatus(state, list) === 'waiting') ? 'waiting' : 'empty';
}

export function selectStationsForYouStatus(state: RootState) {
  const { auth, enums } = state;
  if (!auth.canHandlePreMadeStations || !auth.user?.business_type) return 'empty';
  // Once the user's type is found, the stations' own load decides. Before that, the list of types
  // does. If that list has loaded without the user's type, the result is 'empty'.
  if (selectOwnBusinessType(state)) return listStatus(state.home, 'stationsForYou');
  if (enums.loadingBusinessTypes) return 'waiting';
  return hasFailed(enums.loads, 'businessTypes') ? 'failed' : 'empty';
}

export const selectLatestPlaylistsStatus = (state: RootState) =>
  state.auth.canHandlePreMadePlaylists ? listStatus(state.browse, 'curatedPlaylists') : 'empty';

/** Sections that have something to show. */
export const selectOfferedSections = createSelector(
  [
    ({ auth }: RootState) => auth.canHandlePreMadeStations,
    ({ auth }: RootState) => auth.canHandlePreMadePlaylists,
    selectMyStationsCount,
    selectMyPlaylistsCount,
    selectMySchedulesCount,
  ],
  (hasPremadeStations, hasPremadePlaylists, stations, playlists, schedules) => ({
    STATIONS: hasPremadeStations || stations > 0,
    PLAYLISTS: hasPremadePlaylists || playlists > 0,
    SCHEDULES: schedules > 0,
  }),
);

const LISTS = { STATIONS: 'myStations', PLAYLISTS: 'myPlaylists', SCHEDULES: 'mySchedules' } as const;

/** The last selected section, or "ALL" if that one has become empty. */
export function selectHomeSection(state: RootState): HomeSection {
  const { section } = state.home;
  if (section === 'ALL' || section === 'DOWNLOADED' || selectOfferedSections(state)[section]) return section;
  // A section may look empty just because its list hasn't arrived. It is kept while that list is
  // waiting or has failed, so a user who last chose 'STATIONS' isn't moved to 'ALL' during
  // loading.
  return ['waiting', 'failed'].includes(selectLibraryStatus(state, LISTS[section])) ? section : 'ALL';
}
