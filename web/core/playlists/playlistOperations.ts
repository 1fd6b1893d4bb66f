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
 * The work of an operation that loads what a page shows of a playlist. When that is gone the page gives way to the
 * home page.
 */
const loadBy =
  <T>(ask: (id: string) => Promise<T>) =>
  async (id: string, { getState, requestId }: Access): Promise<T> => {
    // A newer load may have taken its place, or the page has moved on.
    const isAwaited = () => Object.values(getState().playlist.loads).some(load => load.awaited === requestId);
    try {
      return await fetchFreshPlaylist(() => ask(id), isAwaited);
    } catch (error) {
      if (isAwaited()) leaveIfGone(error);
      throw error;
    }
  };

const openPlaylist = loadBy(loadPlaylist);

/** Shows at once what there is, since an import takes minutes. What is still being changed follows. */
export const fetchPlaylist = createAppAsyncThunk('playlist/fetchPlaylist', openPlaylist);

/** One that is gone is no reason to leave: its page says so. */
export const fetchPremadePlaylist = createAppAsyncThunk(
  'playlist/fetchPremadePlaylist',
  async (id: string, api): Promise<LoadedPlaylist> => {
    if (isOnDiskOnly()) return openPlaylist(id, api);
    const playlist = await playlistsApi.fetchPreMadePlaylist(id);
    return { playlist, tracks: playlist.tracks, waitingTracks: [] };
  },
);

/** For what only makes sense while the playlist is on screen. */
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
    // The page shows a move before the service has taken it over: a reload must not take it back.
    await waitForPlaylistChanges(id);
    return answer;
  }),
  whileOpen,
);

/**
 * Shows the open playlist as the service has it, whatever others have done to it. Its tracks are a long answer: they
 * are asked for only when the record lists them otherwise than the page does.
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
