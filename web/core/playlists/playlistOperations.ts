import { findDownloadedCopy, isOnDiskOnly } from '../library/downloadedCopies';
import { leaveIfGone, NotOnDiskError } from '../pages/leaveIfGone';
import { searchApi } from '../search/searchApi';
import { promoteExternalMatches } from '../search/searchRules';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import type { RootState } from '../store/rootState';
import type { AppThunk } from '../store/storeTypes';
import { canPlayExplicit } from '../tracks/trackRules';
import type { Track } from '../tracks/trackTypes';
import { waitForPlaylistChanges, fetchFreshPlaylist } from './editPlaylist';
import { normalizePlaylist } from './playlistRecords';
import { playlistsApi } from './playlistsApi';
import type { Playlist, PlaylistTracks, PremadePlaylist } from './playlistTypes';

type LoadedPlaylist = PlaylistTracks & { playlist: Playlist | PremadePlaylist };

async function readCopy(id: string): Promise<LoadedPlaylist | null> {
  const copy = await findDownloadedCopy('playlist', id);
  return copy && { playlist: normalizePlaylist(copy.item), tracks: copy.tracks, waitingTracks: [] };
}

async function loadPlaylist(id: string): Promise<LoadedPlaylist> {
  if (isOnDiskOnly()) {
    const copy = await readCopy(id);
    if (!copy) throw new NotOnDiskError('Playlist not available offline');
    return copy;
  }
  const [playlist, tracks] = await Promise.all([
    playlistsApi.getPlaylist(id),
    playlistsApi.getPlaylistTracks(id),
  ]);
  return { playlist, ...tracks };
}

type Access = { getState: () => RootState; requestId: string };

/**
 * Creates the function of an async thunk that loads data for the playlist's page. If the playlist is gone, the home
 * page opens.
 */
const loadBy =
  <T>(ask: (id: string) => Promise<T>) =>
  async (id: string, { getState, requestId }: Access): Promise<T> => {
    // False if there is a newer request, or if the user has left the page.
    const isAwaited = () => Object.values(getState().playlist.loads).some(load => load.awaited === requestId);
    try {
      return await fetchFreshPlaylist(() => ask(id), isAwaited);
    } catch (error) {
      if (isAwaited()) leaveIfGone(error);
      throw error;
    }
  };

const openPlaylist = loadBy(loadPlaylist);

/**
 * Doesn't wait for pending changes, because an import takes minutes. When they have ended, the playlist is reloaded.
 */
export const fetchPlaylist = createAppAsyncThunk('playlist/fetchPlaylist', openPlaylist);

/** If the playlist is gone, its page stays open and says so. */
export const fetchPremadePlaylist = createAppAsyncThunk(
  'playlist/fetchPremadePlaylist',
  async (id: string, api): Promise<LoadedPlaylist> => {
    if (isOnDiskOnly()) return openPlaylist(id, api);
    const playlist = await playlistsApi.fetchPreMadePlaylist(id);
    return { playlist, tracks: playlist.tracks, waitingTracks: [] };
  },
);

/** Only runs while the playlist is open. */
const whileOpen = {
  condition: (id: string, { getState }: Pick<Access, 'getState'>) => getState().playlist.playlist?.id === id,
};

export const refreshPlaylist = createAppAsyncThunk(
  'playlist/refreshPlaylist',
  loadBy(playlistsApi.getPlaylist),
  whileOpen,
);

export const refreshTracks = createAppAsyncThunk(
  'playlist/refreshTracks',
  loadBy(async id => {
    const answer = await playlistsApi.getPlaylistTracks(id);
    // Moved tracks are shown before they are saved. The reload must not move them back.
    await waitForPlaylistChanges(id);
    return answer;
  }),
  whileOpen,
);

/**
 * Reloads the open playlist. Its tracks are a large response, so they are only requested if the playlist's record lists
 * other tracks than the page shows.
 */
export const refreshPlaylistAndTracks =
  (id: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (getState().playlist.playlist?.type !== 'PLAYLIST') return;
    await dispatch(refreshPlaylist(id));
    const { playlist, tracks } = getState().playlist;
    const shown = tracks.map(track => track.id);
    if (playlist?.id === id && playlist.tracks?.join() !== shown.join()) await dispatch(refreshTracks(id));
  };

export const refreshRecommendations = createAppAsyncThunk(
  'playlist/refreshRecommendations',
  async (_: void, { getState }): Promise<Track[]> => {
    const { playlist, auth } = getState();
    if (!playlist.playlist) return [];
    const { id, metrics } = playlist.playlist;
    try {
      return await playlistsApi.getRecommendations({
        limit: 15,
        isRandom: true,
        excludePlaylist: id,
        genres: metrics.genres,
        bpmRange: metrics.minBPM && metrics.maxBPM ? [metrics.minBPM, metrics.maxBPM] : undefined,
        explicit: canPlayExplicit(auth.user) ? undefined : false,
      });
    } catch {
      return [];
    }
  },
);

export const searchTracks = createAppAsyncThunk(
  'playlist/searchTracks',
  async (text: string): Promise<Track[]> => {
    if (!text) return [];
    const found = await searchApi
      .externalSearch(text)
      .catch(async () => (await searchApi.querySearch({ q: text, filters: 'titles', limit: 30 })).titles);
    return promoteExternalMatches(found, text);
  },
);
