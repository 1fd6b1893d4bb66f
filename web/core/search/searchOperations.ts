import { createAppAsyncThunk } from '../createAppAsyncThunk';
import type { RootState } from '../rootState';
import type { AppThunk } from '../storeTypes';
import type { Track } from '../tracks/trackTypes';
import { fetchSearchTitles, searchApi } from './searchApi';
import { isExternalTrack, mergeExternalTitles, pickTopResult } from './searchRules';
import type {
  FetchedSection,
  FoundPlaylist,
  FoundStation,
  SearchItem,
  SearchQuery,
  SearchResults,
} from './searchTypes';

const PAGE_SIZE = 50;
const OVERVIEW_TITLES = 20;
const TOP_CANDIDATES = 3; // of each kind

/** Tracks and how many there are: one more than are given while the service has further ones. */
type FoundTracks = [tracks: Track[], total: number];

const countTracks = (held: number, titles: Track[], limit: number) => held + (titles.length < limit ? 0 : 1);

/** Finds no pre-made items whose pages the user may not open. */
export const searchAllowed =
  (query: SearchQuery): AppThunk<Promise<SearchResults>> =>
  async (_, getState) => {
    const found = await searchApi.querySearch(query);
    const { canHandlePreMadeStations, canHandlePreMadePlaylists } = getState().auth;
    return {
      ...found,
      preMadeStations: canHandlePreMadeStations ? found.preMadeStations : [],
      preMadePlaylists: canHandlePreMadePlaylists ? found.preMadePlaylists : [],
    };
  };

/** Each section asks once per query. */
const isAskedFor = (section: FetchedSection) => ({
  condition: (query: string, { getState }: { getState: () => RootState }) => {
    const { search } = getState();
    return search.query !== query || !search.fetched[section];
  },
});

/**
 * `outside` holds tracks of our catalogue too. When it knows none of them, or failed, the catalogue's
 * own answer counts: those tracks can be played.
 */
export const joinTracks = (outside: Track[] | null, titles: Track[], query: string) =>
  outside?.some(track => !isExternalTrack(track))
    ? mergeExternalTitles(outside, titles, query)
    : mergeExternalTitles(titles, outside ?? [], query);

export const fetchSearch = createAppAsyncThunk(
  'search/fetchSearch',
  async (
    query: string,
    { getState, dispatch },
  ): Promise<[SearchItem | null, FoundTracks, FoundStation[], FoundPlaylist[]]> => {
    const filters = getState().auth.canHandlePreMadeStations
      ? 'station,playlist,preMadeStations,preMadePlaylist'
      : 'station,playlist';
    const [outside, firstFound, ownTitles] = await Promise.all([
      searchApi.externalSearch(query).catch(() => null),
      dispatch(searchAllowed({ q: query, filters })).catch(() => null),
      fetchSearchTitles(query, OVERVIEW_TITLES),
    ]);
    const found = firstFound ?? (await dispatch(searchAllowed({ q: query, filters: `title,${filters}` })));
    const titles = ownTitles.length > 0 ? ownTitles : found.titles;
    const tracks = joinTracks(outside, titles, query);
    const { stations, playlists, preMadeStations, preMadePlaylists } = found;
    const candidates = [tracks, stations, playlists, preMadeStations, preMadePlaylists].flatMap(
      (kind: SearchItem[]) => kind.slice(0, TOP_CANDIDATES),
    );
    return [
      pickTopResult(candidates, query),
      [tracks, countTracks(tracks.length, titles, OVERVIEW_TITLES)],
      [...stations.slice(0, 1), ...preMadeStations],
      [...playlists, ...preMadePlaylists],
    ];
  },
  isAskedFor('search'),
);

export const fetchStations = createAppAsyncThunk(
  'search/fetchStations',
  async (query: string, { getState }): Promise<FoundStation[]> => {
    const filters = getState().auth.canHandlePreMadeStations ? 'station,preMadeStations' : 'station';
    const found = await searchApi.querySearch({ q: query, limit: PAGE_SIZE, filters });
    return [...found.stations, ...found.preMadeStations];
  },
  isAskedFor('stations'),
);

export const fetchPlaylists = createAppAsyncThunk(
  'search/fetchPlaylists',
  async (query: string, { getState, dispatch }): Promise<FoundPlaylist[]> => {
    const filters = getState().auth.canHandlePreMadePlaylists ? 'playlist|preMadePlaylist' : 'playlist';
    const found = await dispatch(searchAllowed({ q: query, limit: PAGE_SIZE, filters }));
    return [...found.playlists, ...found.preMadePlaylists];
  },
  isAskedFor('playlists'),
);

export const fetchSongs = createAppAsyncThunk(
  'search/fetchSongs',
  async (query: string): Promise<FoundTracks> => {
    const [outside, ownTitles] = await Promise.all([
      searchApi.externalSearch(query).catch(() => null),
      fetchSearchTitles(query, PAGE_SIZE),
    ]);
    const titles = outside || ownTitles.length > 0 ? ownTitles : await askTitlesAgain(query);
    const tracks = joinTracks(outside, titles, query);
    return [tracks, countTracks(tracks.length, titles, PAGE_SIZE)];
  },
  isAskedFor('songs'),
);

/** Neither source gave a track: this time a failure counts. */
async function askTitlesAgain(query: string) {
  return (await searchApi.querySearch({ q: query, filters: 'title', limit: PAGE_SIZE })).titles;
}

/** Gives only tracks that are not shown yet. */
export const fetchMoreSongs = createAppAsyncThunk(
  'search/fetchMoreSongs',
  async (query: string, { getState }): Promise<FoundTracks> => {
    const { songs } = getState().search;
    const { titles } = await searchApi.querySearch({
      q: query,
      limit: PAGE_SIZE,
      filters: 'track',
      // The service counts its own tracks only.
      offset: songs.filter(track => !isExternalTrack(track)).length,
    });
    const shown = new Set(songs.map(track => track.id));
    const added = mergeExternalTitles([...songs, ...titles], [], query).filter(track => !shown.has(track.id));
    return [added, countTracks(songs.length + added.length, titles, PAGE_SIZE)];
  },
);
