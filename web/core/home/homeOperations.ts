import { selectUserId } from '../auth/authSelectors';
import { playerApi } from '../playback/playerApi';
import { playlistsApi } from '../playlists/playlistsApi';
import { stationsApi } from '../stations/stationsApi';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import { needsLoad } from '../store/followLoad';
import type { RootState } from '../store/rootState';
import type { HomeState } from './homeTypes';
import { collectRecentlyPlayed, startOfDay } from './recentlyPlayed';

const MAX_EVENTS = 100;
const DAYS = 7;

const isDue = (state: RootState, list: keyof HomeState['loads'], force?: boolean) =>
  needsLoad(state.home, list, force);

// `ownerUserId` is the user whose lists are loaded. It is read before each request, because another user may sign in
// before the response arrives.

type StationsRequest = string | undefined | { businessType?: string; force?: boolean };

const readRequest = (request: StationsRequest) =>
  typeof request === 'object' ? request : { businessType: request, force: false };

export const fetchStationsMadeForYou = createAppAsyncThunk(
  'home/fetchStationsMadeForYou',
  async (request: StationsRequest, { getState }) => {
    const ownerUserId = selectUserId(getState());
    const { businessType } = readRequest(request);
    const stations = getState().auth.canHandlePreMadeStations
      ? await stationsApi.fetchPreMadeStations({ businessType })
      : [];
    return { stations, ownerUserId };
  },
  {
    condition: (request, { getState }) => isDue(getState(), 'stationsForYou', readRequest(request).force),
  },
);

export const fetchPlaylistsMadeForYou = createAppAsyncThunk(
  'home/fetchPlaylistsMadeForYou',
  async (_: { force?: boolean } | undefined, { getState }) => {
    const ownerUserId = selectUserId(getState());
    const playlists = getState().auth.canHandlePreMadePlaylists
      ? await playlistsApi.fetchPreMadePlaylists({ page: 1, limit: 20 })
      : [];
    return { playlists, ownerUserId };
  },
  { condition: (options, { getState }) => isDue(getState(), 'playlistsForYou', options?.force) },
);

/** The zone whose history is shown. Until the zones are loaded, its id comes from the user's record. */
export const selectPlayedZoneId = ({ auth, zones: { currentZone, zones } }: RootState) =>
  (currentZone ?? zones[0])?.id ?? auth.user?.zones?.[0];

export const fetchRecentlyPlayed = createAppAsyncThunk(
  'home/fetchRecentlyPlayed',
  async (_: { force?: boolean } | undefined, { getState }) => {
    const ownerUserId = selectUserId(getState());
    const zoneId = selectPlayedZoneId(getState());
    if (!zoneId) return { events: [], ownerUserId };
    const now = new Date();
    const events = await playerApi.fetchZoneEvents({
      zoneId,
      page: 1,
      limit: MAX_EVENTS,
      from: startOfDay(now, DAYS).toISOString(),
      to: new Date(startOfDay(now, -1).getTime() - 1).toISOString(),
    });
    return { events: collectRecentlyPlayed(events, { limit: MAX_EVENTS, days: DAYS, now }), ownerUserId };
  },
  {
    // `force` also sends a request while another one is pending, because the pending one may be for the former zone.
    condition: (options, { getState }) => options?.force || isDue(getState(), 'recentlyPlayed'),
  },
);
