/*
 * Lets callers treat pre-made stations and playlists alike by passing a kind, for rights as well
 * as searches. `Premades` ties each kind to its item type, so a search for 'stations' is typed as
 * returning stations.
 */
import type { PremadePlaylist } from '../core/playlists/playlistTypes';
import { searchApi } from '../core/search/searchApi';
import type { PremadeFilter } from '../core/search/searchTypes';
import type { PremadeStation } from '../core/stations/stationTypes';
import type { RootState } from '../core/store/rootState';

export const PREMADES_PER_ROW = 12;

export type Premades = { stations: PremadeStation; playlists: PremadePlaylist };
export type PremadeKind = keyof Premades;

export const selectMayHandle = ({ auth }: RootState, kind: PremadeKind) =>
  kind === 'stations' ? auth.canHandlePreMadeStations : auth.canHandlePreMadePlaylists;

export const selectMayHandleAny = ({ auth }: RootState) =>
  auth.canHandlePreMadeStations || auth.canHandlePreMadePlaylists;

const SEARCHES: { [Kind in PremadeKind]: (filter: PremadeFilter) => Promise<Premades[Kind][]> } = {
  stations: searchApi.findPremadeStations,
  playlists: searchApi.findPremadePlaylists,
};

/** Finds pre-made items, at most as many as a row shows. */
export const searchPremades = <Kind extends PremadeKind>(kind: Kind, filter: PremadeFilter) =>
  SEARCHES[kind]({ ...filter, limit: PREMADES_PER_ROW });

/** Merges lists into one row without duplicates. */
export function mergePremadeLists<T extends { id: string }>(...lists: readonly (readonly T[])[]): T[] {
  const byId = new Map<string, T>();
  // The first item with an id wins and keeps its place, so earlier lists take precedence, also
  // when the row is cut to 12. Items without an id are skipped. Lists with the ids a, b and b, c
  // give a, b, c.
  for (const item of lists.flat()) if (item.id && !byId.has(item.id)) byId.set(item.id, item);
  return [...byId.values()].slice(0, PREMADES_PER_ROW);
}
