import { createSelector } from '@reduxjs/toolkit';
import { loadStatus, type ListStatus } from '../store/followLoad';
import type { RootState } from '../store/rootState';
import type { SearchPart } from './searchTypes';

export const selectSearchStatus = ({ search }: RootState, part: SearchPart) => loadStatus(search.loads, part);

const isKnown = (state: RootState, ...parts: SearchPart[]) =>
  parts.every(part => selectSearchStatus(state, part) === 'answered');

/** Both looks into our own catalogue have ended, one way or the other. Later tries renew what is there. */
export const selectHasResults = ({ search: { loads } }: RootState) =>
  Boolean(loads.search?.result && loads.songs?.result);

/** Other catalogues are waited for only where our own has nothing. */
export function selectSongsStatus(state: RootState): ListStatus {
  const statuses = [selectSearchStatus(state, 'songs'), selectSearchStatus(state, 'outsideSongs')];
  if (statuses[0] === 'waiting') return 'waiting';
  if (state.search.songs.length > 0) return 'filled';
  if (statuses.includes('waiting')) return 'waiting';
  return statuses.includes('failed') ? 'failed' : 'empty';
}

/** Of which the search has found nothing, as far as is known. */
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
