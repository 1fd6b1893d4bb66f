import { selectUserId } from '../auth/authSelectors';
import { enumsApi } from '../enums/enumsApi';
import { logError } from '../log';
import { playlistsApi } from '../playlists/playlistsApi';
import { isDesktopOffline } from '../service/network';
import { stationsApi } from '../stations/stationsApi';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import { sortSeasonsByProximity } from './seasonRules';

export const fetchCurrentSeasonalContent = createAppAsyncThunk(
  'seasons/fetchCurrentSeasonalContent',
  async (_: { force?: boolean } | undefined, { getState }) => {
    if (isDesktopOffline()) throw new Error('offline');
    const ownerUserId = selectUserId(getState());
    const { canHandlePreMadeStations, canHandlePreMadePlaylists } = getState().auth;
    const failed = new Set<'stations' | 'playlists'>();
    /** If one list fails, the others are still shown. */
    const orNone = async <T>(list: Promise<T[]>, kind: 'stations' | 'playlists', season: string) => {
      try {
        return await list;
      } catch (error) {
        logError(`Failed to fetch seasonal ${kind} for "${season}"`, error);
        failed.add(kind);
        return [];
      }
    };
    const seasons = await enumsApi.getCurrentSeasons();
    const content = await Promise.all(
      sortSeasonsByProximity(seasons).map(async season => {
        const query = { season: season.key, limit: 20, page: 1 };
        const [stations, playlists] = await Promise.all([
          canHandlePreMadeStations
            ? orNone(stationsApi.fetchPreMadeStations(query), 'stations', season.key)
            : [],
          canHandlePreMadePlaylists
            ? orNone(playlistsApi.fetchPreMadePlaylists(query), 'playlists', season.key)
            : [],
        ]);
        return { season, stations, playlists };
      }),
    );
    return { content, failed: [...failed], ownerUserId };
  },
  {
    condition: (options, { getState }) => {
      const { auth, seasons } = getState();
      if (seasons.loads.seasons?.awaited) return false;
      if (seasons.loaded && seasons.failed.length === 0 && !options?.force) return false;
      return auth.canHandlePreMadeStations || auth.canHandlePreMadePlaylists;
    },
  },
);
