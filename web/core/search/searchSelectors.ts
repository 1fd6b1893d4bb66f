import { createSelector } from '@reduxjs/toolkit';
import { loadStatus, type ListStatus } from '../store/followLoad';
import type { RootState } from '../store/rootState';
import type { SearchPart } from './searchTypes';

export const selectSearchStatus = ({ search }: RootState, part: SearchPart) => loadStatus(search.loads, part);

const isKnown = (state: RootState, ...parts: SearchPart[]) =>
  parts.every(part => selectSearchStatus(state, part) === 'answered');

/**
 * Whether the searches for media and for tracks of our own catalogue have both ended, successfully or not. Stays true
 * while they are repeated.
 */
export const selectHasSearched = ({ search: { loads } }: RootState) =>
  Boolean(loads.search?.result && loads.songs?.result);

/** The status of the tracks in the results. Waits for other catalogues only if ours has no results. */
export function selectSongsStatus(state: RootState): ListStatus {
  const statuses = [selectSearchStatus(state, 'songs'), selectSearchStatus(state, 'outsideSongs')];
  if (statuses[0] === 'waiting') return 'waiting';
  if (state.search.songs.length > 0) return 'filled';
  if (statuses.includes('waiting')) return 'waiting';
  return statuses.includes('failed') ? 'failed' : 'empty';
}

/** The sections that certainly have no results. */
export const selectEmptySearchSections = createSelector(
  [
    (state: RootState) => isKnown(state, 'songs', 'outsideSongs') && state.search.songs.length === 0,
    (state: RootState) =>
      isKnown(state, 'search') && state.search.stations.length + state.search.relatedStations.length === 0,
    (state: RootState) =>
      isKnown(state, 'search') && state.search.playlists.length + state.search.relatedPlaylists.length === 0,
  ],
  (tracks, stations, playlists) => ({ tracks, stations, playlists }),
);
