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

/** Failures of one list share a toast: the newer one replaces the older. An outage shows on the whole page. */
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
    // What is shared with all locations comes back to its owner, too.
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

/** Loads what the library holds, except for lists that are on their way already. */
export const reloadLibrary = (): AppThunk<void> => (dispatch, getState) => {
  const { loads } = getState().yourLibrary;
  if (!loads.myStations?.awaited) void dispatch(fetchMyStations());
  if (!loads.mySchedules?.awaited) void dispatch(fetchMySchedules());
  if (!loads.myPlaylists?.awaited) void dispatch(fetchMyPlaylists());
  if (!loads.mySharedPlaylists?.awaited) void dispatch(fetchMySharedPlaylists());
};

export type MyLibrary = { stations: Station[]; playlists: Playlist[]; schedules: Schedule[] };

/** The three lists that zones may play from; fails when one of them does. */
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
 * A list of marks is loaded once for each user, or when asked to: then also while an older load runs,
 * whose answer may lack what has changed since. The newer answer replaces it.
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
