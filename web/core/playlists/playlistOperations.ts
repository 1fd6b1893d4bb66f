import { createAppAsyncThunk } from '../createAppAsyncThunk';
import { findDownloadedCopy, isOnDiskOnly } from '../library/downloadedCopies';
import { navigateTo, ROUTES } from '../routes';
import type { RootState } from '../rootState';
import { searchApi } from '../search/searchApi';
import { promoteExternalMatches } from '../search/searchRules';
import { canPlayExplicit } from '../tracks/trackRules';
import type { Track } from '../tracks/trackTypes';
import { normalizePlaylist } from './playlistRecords';
import { playlistsApi } from './playlistsApi';
import type { Playlist, PlaylistTracks, PremadePlaylist } from './playlistTypes';

type LoadedPlaylist = PlaylistTracks & { playlist: Playlist | PremadePlaylist };

async function readCopy(id: string): Promise<LoadedPlaylist | null> {
  const copy = await findDownloadedCopy('playlist', id);
  return copy && { playlist: normalizePlaylist(copy.item), tracks: copy.tracks, waitingTracks: [] };
}

async function loadPlaylistForView(id: string): Promise<LoadedPlaylist> {
  if (isOnDiskOnly()) {
    const copy = await readCopy(id);
    if (!copy) throw new Error('Playlist not available offline');
    return copy;
  }
  const [playlist, tracks] = await Promise.all([
    playlistsApi.getPlaylist(id),
    playlistsApi.getPlaylistTracks(id),
  ]);
  return { playlist, ...tracks };
}

/** Without its playlist there is nothing to show, unless the page has moved on or is being signed out. */
function leavePage({ auth, playlist: { loads } }: RootState, requestId: string) {
  const isAwaited = loads.playlist?.awaited === requestId || loads.record?.awaited === requestId;
  if (isAwaited && !auth.loggingOut) navigateTo(ROUTES.HOME);
}

export const fetchPlaylist = createAppAsyncThunk(
  'playlist/fetchPlaylist',
  async (id: string, { getState, requestId }) => {
    try {
      return await loadPlaylistForView(id);
    } catch (error) {
      leavePage(getState(), requestId);
      throw error;
    }
  },
);

export const fetchPremadePlaylist = createAppAsyncThunk(
  'playlist/fetchPremadePlaylist',
  async (id: string, { getState, requestId }): Promise<LoadedPlaylist> => {
    if (!isOnDiskOnly()) {
      const playlist = await playlistsApi.fetchPreMadePlaylist(id);
      return { playlist, tracks: playlist.tracks, waitingTracks: [] };
    }
    const copy = await readCopy(id);
    if (copy) return copy;
    leavePage(getState(), requestId);
    throw new Error('Premade playlist not available offline');
  },
);

/** For what only makes sense while the playlist is on screen. */
const whileOpen = {
  condition: (id: string, { getState }: { getState: () => RootState }) =>
    getState().playlist.playlist?.id === id,
};

/** Loads the open playlist again, with the present tracks on screen meanwhile. */
export const refresh = createAppAsyncThunk(
  'playlist/refresh',
  async (id: string, { getState, requestId }) => {
    try {
      return await loadPlaylistForView(id);
    } catch (error) {
      leavePage(getState(), requestId);
      throw error;
    }
  },
  whileOpen,
);

export const refreshPlaylist = createAppAsyncThunk(
  'playlist/refreshPlaylist',
  (id: string) => playlistsApi.getPlaylist(id),
  whileOpen,
);

export const refreshTracks = createAppAsyncThunk(
  'playlist/refreshTracks',
  (id: string) => playlistsApi.getPlaylistTracks(id),
  whileOpen,
);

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
