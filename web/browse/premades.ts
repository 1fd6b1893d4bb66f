import type { PremadePlaylist } from '../core/playlists/playlistTypes';
import { searchApi } from '../core/search/searchApi';
import type { SearchQuery } from '../core/search/searchTypes';
import type { PremadeStation } from '../core/stations/stationTypes';
import type { RootState } from '../core/store/rootState';

export const PREMADES_PER_ROW = 12;

export type Premades = { stations: PremadeStation; playlists: PremadePlaylist };
export type PremadeKind = keyof Premades;

export const selectMayHandle = ({ auth }: RootState, kind: PremadeKind) =>
  kind === 'stations' ? auth.canHandlePreMadeStations : auth.canHandlePreMadePlaylists;

export const selectMayHandleAny = ({ auth }: RootState) =>
  auth.canHandlePreMadeStations || auth.canHandlePreMadePlaylists;

export type PremadeFilter = Pick<SearchQuery, 'genres' | 'bpmRange' | 'businessType'>;

const search = (filters: string, filter: PremadeFilter) =>
  searchApi.querySearch({ q: '', filters, ...filter, limit: PREMADES_PER_ROW });

const SEARCHES: { [Kind in PremadeKind]: (filter: PremadeFilter) => Promise<Premades[Kind][]> } = {
  stations: async filter => (await search('preMadeStations', filter)).preMadeStations,
  playlists: async filter => (await search('preMadePlaylists', filter)).preMadePlaylists,
};

/** A row of what was made for such music or such a business. */
export const searchPremades = <Kind extends PremadeKind>(kind: Kind, filter: PremadeFilter) =>
  SEARCHES[kind](filter);

/** One row of several lists, each item once. */
export function mergePremadeLists<T extends { id: string }>(...lists: readonly (readonly T[])[]): T[] {
  const byId = new Map<string, T>();
  for (const item of lists.flat()) if (item.id && !byId.has(item.id)) byId.set(item.id, item);
  return [...byId.values()].slice(0, PREMADES_PER_ROW);
}
