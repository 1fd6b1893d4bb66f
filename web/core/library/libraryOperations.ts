import i18next from 'i18next';
import { selectUserId } from '../auth/authSelectors';
import { inThisSession } from '../auth/inThisSession';
import { canSharePlaylists } from '../auth/permissions';
import { playlistsApi } from '../playlists/playlistsApi';
import type { Playlist } from '../playlists/playlistTypes';
import { retryOnce } from '../requests/retryOnce';
import { schedulesApi } from '../schedules/schedulesApi';
import type { Schedule } from '../schedules/scheduleTypes';
import { isOutage } from '../service/network';
import { stationsApi } from '../stations/stationsApi';
import type { Station } from '../stations/stationTypes';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import type { AppThunk } from '../store/storeTypes';
import { showErrorToast } from '../toasts';
import { tracksApi } from '../tracks/tracksApi';
import type { TrackMarksState } from './libraryTypes';

/**
 * Shows an error message if the request fails. It replaces an earlier message for the same list. During an outage there
 * is no message, because the top bar says "Offline".
 */
async function withErrorToast<T>(
  list: 'stations' | 'playlists' | 'schedules',
  request: Promise<T>,
): Promise<T> {
  try {
    return await request;
  } catch (error) {
    const isDropped = error instanceof DOMException && error.name === 'AbortError';
    if (!isDropped && !(await isOutage())) {
      const content = i18next.t(`Failed to load your ${list}`, { ns: 'navbar' });
      showErrorToast(content, `fetch-my-${list}-error`);
    }
    throw error;
  }
}

export const fetchMyStations = createAppAsyncThunk(
  'yourLibrary/fetchMyStations',
  async (_: void, { getState }) => {
    const ownerUserId = selectUserId(getState());
    const stations = await withErrorToast('stations', inThisSession(stationsApi.fetchMyStations()));
    return { stations, ownerUserId };
  },
);

export const fetchMyPlaylists = createAppAsyncThunk(
  'yourLibrary/fetchMyPlaylists',
  async (_: void, { getState }) => {
    const ownerUserId = selectUserId(getState());
    const playlists = await withErrorToast('playlists', inThisSession(playlistsApi.getMyPlaylists()));
    return { playlists, ownerUserId };
  },
);

export const fetchMySharedPlaylists = createAppAsyncThunk(
  'yourLibrary/fetchMySharedPlaylists',
  async (_: void, { getState }) => {
    const ownerUserId = selectUserId(getState());
    const shared = canSharePlaylists() ? await inThisSession(playlistsApi.getSharedPlaylists()) : [];
    // The response also contains the user's own playlists, if they are shared with all locations.
    const playlists = shared.filter(({ owner }) => owner?._id !== ownerUserId);
    return { playlists, ownerUserId };
  },
);

export const fetchMySchedules = createAppAsyncThunk(
  'yourLibrary/fetchMySchedules',
  async (_: void, { getState }) => {
    const ownerUserId = selectUserId(getState());
    const schedules = await withErrorToast('schedules', inThisSession(schedulesApi.fetchMySchedules()));
    return { schedules, ownerUserId };
  },
);

export const fetchSyncablePlaylists = createAppAsyncThunk('yourLibrary/fetchSyncablePlaylists', () =>
  inThisSession(playlistsApi.getSyncablePlaylists()),
);

/** Reloads the library's lists, except for those that are already loading. */
export const reloadLibrary = (): AppThunk<void> => (dispatch, getState) => {
  const { loads } = getState().yourLibrary;
  if (!loads.myStations?.awaited) void dispatch(fetchMyStations());
  if (!loads.mySchedules?.awaited) void dispatch(fetchMySchedules());
  if (!loads.myPlaylists?.awaited) void dispatch(fetchMyPlaylists());
  if (!loads.mySharedPlaylists?.awaited) void dispatch(fetchMySharedPlaylists());
};

export type MyLibrary = { stations: Station[]; playlists: Playlist[]; schedules: Schedule[] };

/** Loads the three lists that zones may play from; rejects if one of them fails. */
export const fetchMyLibrary = (): AppThunk<Promise<MyLibrary>> => async dispatch => {
  const [{ stations }, { playlists }, { schedules }] = await Promise.all([
    dispatch(fetchMyStations()).unwrap(),
    dispatch(fetchMyPlaylists()).unwrap(),
    dispatch(fetchMySchedules()).unwrap(),
  ]);
  return { stations, playlists, schedules };
};

type LoadOptions = { force?: boolean } | undefined;

/**
 * Liked and banned tracks are loaded once per user. `force` reloads them, even while another request is pending: its
 * response may lack the latest changes.
 */
const isLoadNeeded = ({ loading, hasFetched }: TrackMarksState, force = false) =>
  force || (!loading && !hasFetched);

export const fetchLikeSongs = createAppAsyncThunk(
  'likedSongs/fetchLikeSongs',
  async (_: LoadOptions, { getState }) => {
    const ownerUserId = selectUserId(getState());
    const items = await inThisSession(retryOnce(tracksApi.getLikedTracks));
    return { items, total: items.length, ownerUserId };
  },
  {
    condition: (options, { getState }) => isLoadNeeded(getState().likedSongs, options?.force),
  },
);

export const fetchBannedSongs = createAppAsyncThunk(
  'bannedSongs/fetchBannedSongs',
  async (_: LoadOptions, { getState }) => {
    const ownerUserId = selectUserId(getState());
    const items = await inThisSession(retryOnce(tracksApi.getBannedTracks));
    return { items, total: items.length, ownerUserId };
  },
  {
    condition: (options, { getState }) => isLoadNeeded(getState().bannedSongs, options?.force),
  },
);
