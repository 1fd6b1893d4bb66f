import { withPremades } from '../library/libraryRules';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import { hasFailed } from '../store/followLoad';
import type { RootState } from '../store/rootState';
import type { AppThunk } from '../store/storeTypes';
import { isExternalTrack } from '../tracks/trackRules';
import type { Track } from '../tracks/trackTypes';
import { searchApi } from './searchApi';
import { pickTopResult } from './searchRules';
import type { FoundPlaylist, FoundStation, SearchPart, SearchQuery, SearchResults } from './searchTypes';

const PAGE_SIZE = 50;

/** Searches, and leaves out pre-made media that the user may not open. */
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

/** Sends each request once per query, and again if it has failed or the library has changed. */
const isMissing = (part: SearchPart) => ({
  condition: (query: string, { getState }: { getState: () => RootState }) => {
    const { search } = getState();
    if (search.query !== query || search.outdated.includes(part)) return true;
    return !search.loads[part] || hasFailed(search.loads, part);
  },
});

type FoundMedia = { stations: FoundStation[]; playlists: FoundPlaylist[] };

export const fetchSearch = createAppAsyncThunk(
  'search/fetchSearch',
  async (query: string, { getState, dispatch }): Promise<FoundMedia> => {
    const filters = getState().auth.canHandlePreMadeStations
      ? 'station,playlist,preMadeStations,preMadePlaylist'
      : 'station,playlist';
    const ask = (filters: string) => dispatch(searchAllowed({ q: query, filters }));
    const { stations, playlists, preMadeStations, preMadePlaylists } = await ask(filters).catch(() =>
      ask(`title,${filters}`),
    );
    const closest = pickTopResult(stations, query);
    return {
      stations: withPremades(closest ? [closest] : [], preMadeStations),
      playlists: withPremades(playlists, preMadePlaylists),
    };
  },
  isMissing('search'),
);

export const fetchStations = createAppAsyncThunk(
  'search/fetchStations',
  async (query: string, { getState }): Promise<FoundStation[]> => {
    const filters = getState().auth.canHandlePreMadeStations ? 'station,preMadeStations' : 'station';
    const found = await searchApi.querySearch({ q: query, limit: PAGE_SIZE, filters });
    return withPremades(found.stations, found.preMadeStations);
  },
  isMissing('stations'),
);

export const fetchPlaylists = createAppAsyncThunk(
  'search/fetchPlaylists',
  async (query: string, { getState, dispatch }): Promise<FoundPlaylist[]> => {
    const filters = getState().auth.canHandlePreMadePlaylists ? 'playlist|preMadePlaylist' : 'playlist';
    const found = await dispatch(searchAllowed({ q: query, limit: PAGE_SIZE, filters }));
    return withPremades(found.playlists, found.preMadePlaylists);
  },
  isMissing('playlists'),
);

type FoundSongs = { songs: Track[]; moreFrom: number | null };

async function findSongs(q: string, filters: string, offset?: number): Promise<FoundSongs> {
  const { titles } = await searchApi.querySearch({ q, filters, limit: PAGE_SIZE, offset });
  // For `offset`, the service only counts tracks of our own catalogue.
  const own = titles.filter(track => !isExternalTrack(track)).length;
  return { songs: titles, moreFrom: own > 0 && titles.length >= PAGE_SIZE ? (offset ?? 0) + own : null };
}

export const fetchSongs = createAppAsyncThunk(
  'search/fetchSongs',
  (query: string) => {
    const ask = () => findSongs(query, 'title');
    return ask().catch(ask);
  },
  isMissing('songs'),
);

/** Sent separately, because other catalogues respond slowly. */
export const fetchOutsideSongs = createAppAsyncThunk(
  'search/fetchOutsideSongs',
  (query: string) => searchApi.externalSearch(query),
  isMissing('outsideSongs'),
);

export const fetchMoreSongs = createAppAsyncThunk('search/fetchMoreSongs', (query: string, { getState }) =>
  findSongs(query, 'track', getState().search.moreSongsFrom ?? undefined),
);

/** Loads all parts of the overview that are missing. */
export const fetchResults =
  (query: string): AppThunk =>
  dispatch => {
    void dispatch(fetchSearch(query));
    void dispatch(fetchSongs(query));
    void dispatch(fetchOutsideSongs(query));
  };
