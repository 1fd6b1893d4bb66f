import { createSelector } from '@reduxjs/toolkit';
import type { RootState } from '../rootState';

export const selectEmptySearchSections = createSelector(
  [
    (state: RootState) => state.search.songs.length === 0,
    ({ search }: RootState) => search.stations.length === 0 && search.relatedStations.length === 0,
    ({ search }: RootState) => search.playlists.length === 0 && search.relatedPlaylists.length === 0,
  ],
  (tracks, stations, playlists) => ({ tracks, stations, playlists }),
);

/** Nobody knows what there is for the text: the combined search ended without an answer. */
export const selectHasSearchFailed = ({ search }: RootState) =>
  search.query !== '' && !search.loading && !search.fetched.search;
