import { normalizePlaylist, normalizePremadePlaylist } from '../playlists/playlistRecords';
import type { ServedPlaylist, ServedPremadePlaylist } from '../playlists/playlistRecords';
import { apiClient } from '../service/apiClient';
import { TIMEOUT_MS } from '../service/timeouts';
import { readRecords } from '../service/readRecords';
import { normalizePremadeStation, normalizeStation } from '../stations/stationRecords';
import type { ServedPremadeStation, ServedStation } from '../stations/stationRecords';
import { normalizeSearchTitle } from '../tracks/trackRecords';
import type { SearchTitle, Served, Track } from '../tracks/trackTypes';
import type { PremadeFilter, SearchQuery, SearchResults } from './searchTypes';

type ServedResults = {
  playlists: ServedPlaylist[];
  stations: ServedStation[];
  titles: Served<SearchTitle>[];
  preMadeStations: ServedPremadeStation[];
  preMadePlaylists: ServedPremadePlaylist[];
};

/** Rejects if one of the five lists is missing in the response. */
async function querySearch(query: SearchQuery, signal?: AbortSignal): Promise<SearchResults> {
  const found = await apiClient.get<ServedResults>('/search', { params: query, signal });
  return {
    playlists: readRecords(found.playlists, normalizePlaylist),
    stations: readRecords(found.stations, normalizeStation),
    titles: found.titles.map(normalizeSearchTitle),
    preMadeStations: readRecords(found.preMadeStations, normalizePremadeStation),
    preMadePlaylists: readRecords(found.preMadePlaylists, normalizePremadePlaylist),
  };
}

export const searchApi = {
  querySearch,

  // Pre-made media for certain genres, tempos or business types.
  findPremadeStations: async (filter: PremadeFilter, signal?: AbortSignal) =>
    (await querySearch({ ...filter, q: '', filters: 'preMadeStations' }, signal)).preMadeStations,
  findPremadePlaylists: async (filter: PremadeFilter, signal?: AbortSignal) =>
    (await querySearch({ ...filter, q: '', filters: 'preMadePlaylists' }, signal)).preMadePlaylists,

  /** Searches our own catalogue and others. */
  async externalSearch(title: string): Promise<Track[]> {
    const { titles } = await apiClient.post<Pick<ServedResults, 'titles'>>(
      '/playlists/search',
      { title },
      { signal: AbortSignal.timeout(TIMEOUT_MS.otherCatalogues) },
    );
    return titles.map(normalizeSearchTitle);
  },
};
