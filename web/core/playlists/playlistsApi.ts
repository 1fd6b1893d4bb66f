import { reloadAfterFailedCreate } from '../library/reloadAfterFailedCreate';
import { apiClient, LONG_WORK } from '../service/apiClient';
import { apiPath } from '../service/apiPath';
import { asList } from '../service/asList';
import { readRecords } from '../service/readRecords';
import { mainStore } from '../store/mainStore';
import { contentCreated, mediaDeleted, mediaEdited } from '../store/serviceEvents';
import { normalizeTrack } from '../tracks/trackRecords';
import type { OutsideTrackMeta, ServedTrack, TrackQuery, TrackSource } from '../tracks/trackTypes';
import {
  normalizePlaylist,
  normalizePremadePlaylist,
  readOpenPremadePlaylist,
  readShareLocation,
  type ServedPlaylist,
  type ServedPremadePlaylist,
  type ServedShareLocation,
} from './playlistRecords';
import type {
  Playlist,
  PlaylistImportAnswer,
  PlaylistImportJob,
  PlaylistTrackEntry,
  PlaylistTracks,
  SyncablePlaylist,
  WaitingTrack,
} from './playlistTypes';

const readPlaylists = (served: ServedPlaylist[]) => readRecords(served, normalizePlaylist);

async function create(path: string, body: object, preMadeOriginId?: string) {
  const request = apiClient.post<ServedPlaylist>(path, body, LONG_WORK);
  const answer = await request.catch(reloadAfterFailedCreate('playlist'));
  const playlist = normalizePlaylist({ preMadeOriginId, ...answer });
  const isAllowed = preMadeOriginId !== undefined;
  mainStore().dispatch(contentCreated({ type: 'playlist', id: playlist.id, item: playlist, isAllowed }));
  return playlist;
}

/** Copying to other customers needs the super admin's own session, also while they impersonate a customer. */
const AS_SUPER_ADMIN = { ...LONG_WORK, sessionKey: 'admin_token' } as const;

type ExpectedTrack = { expectedTrackId: string; shouldContainTrack: boolean };

const notifyEdited = (id: string, details?: ExpectedTrack | { changes?: Partial<Playlist> }) =>
  mainStore().dispatch(mediaEdited({ type: 'playlist', id, ...details }));

async function changeCover(id: string, request: Promise<ServedPlaylist | undefined>) {
  const { coverImage, hasCustomCover } = (await request) ?? {};
  notifyEdited(id, { changes: coverImage ? { coverImage, hasCustomCover: hasCustomCover ?? false } : {} });
}

const postTrack = (track: PlaylistTrackEntry & { playlistsIds: string[]; isrc?: string }) =>
  apiClient.post('/playlists/addTrackBulk', track);

export const playlistsApi = {
  getPlaylist: async (id: string) =>
    normalizePlaylist(await apiClient.get<ServedPlaylist>(apiPath`/playlists/${id}`)),
  getMyPlaylists: async () => readPlaylists(await apiClient.get<ServedPlaylist[]>('/playlists')),
  getSharedPlaylists: async () => readPlaylists(await apiClient.get<ServedPlaylist[]>('/playlists/shared')),

  async getPlaylistTracks(id: string, params?: { page?: number; limit?: number }): Promise<PlaylistTracks> {
    const { tracks, waitingTracks } = await apiClient.get<{
      tracks?: ServedTrack[];
      waitingTracks?: WaitingTrack[];
    }>(apiPath`/playlists/${id}/tracks`, { params });
    return { tracks: (tracks ?? []).map(normalizeTrack), waitingTracks: waitingTracks ?? [] };
  },

  createPlaylist: (name: string, options: Partial<Playlist> = {}) =>
    create('/playlists', {
      index: 0,
      shuffle: false,
      description: '',
      visibility: 'shared',
      addPermissions: true,
      ...options,
      name,
    }),
  async updatePlaylist(id: string, changes: Partial<Playlist>) {
    const answer = await apiClient.patch<ServedPlaylist | undefined>(apiPath`/playlists/${id}`, changes);
    // The player saves `index` at every start and refill. Downloads don't depend on it.
    if (Object.keys(changes).some(field => field !== 'index')) notifyEdited(id, { changes });
    return normalizePlaylist({ id, ...changes, ...answer });
  },
  async deletePlaylist(id: string) {
    await apiClient.delete(apiPath`/playlists/${id}`);
    mainStore().dispatch(mediaDeleted({ type: 'playlist', id }));
  },
  updatePlaylistCover(id: string, file: File) {
    const form = new FormData();
    form.append('cover', file);
    return changeCover(id, apiClient.post(apiPath`/playlists/${id}/cover`, form));
  },
  deletePlaylistCover: (id: string) => changeCover(id, apiClient.delete(apiPath`/playlists/${id}/cover`)),

  /** Also updates a download of the playlist: once the service lists the new track, or after a few attempts. */
  async addTrackToPlaylist(
    playlistId: string,
    sourceId: string,
    source: TrackSource = 'internal',
    meta?: OutsideTrackMeta,
    isrc?: string,
  ) {
    await postTrack({ sourceId, source, playlistsIds: [playlistId], meta, isrc });
    notifyEdited(playlistId, { expectedTrackId: sourceId, shouldContainTrack: true });
  },
  async addTrackBulk(
    sourceId: string,
    source: TrackSource = 'internal',
    playlistIds: string[],
    meta?: OutsideTrackMeta,
    isrc?: string,
  ) {
    await postTrack({ sourceId, source, playlistsIds: playlistIds, meta, isrc });
    // Tracks of other catalogues are not in the playlist until they are licensed.
    const expected = { expectedTrackId: sourceId, shouldContainTrack: source === 'internal' };
    for (const id of playlistIds) notifyEdited(id, expected);
  },
  async addTracksBulk(playlistId: string, tracks: PlaylistTrackEntry[]) {
    await apiClient.post(apiPath`/playlists/${playlistId}/addTracksBulk`, { tracks }, LONG_WORK);
    notifyEdited(playlistId);
  },
  async removeTrackFromPlaylist(playlistId: string, sourceId: string) {
    await apiClient.post(apiPath`/playlists/${playlistId}/removeTrack`, { sourceId });
    notifyEdited(playlistId, { expectedTrackId: sourceId, shouldContainTrack: false });
  },
  reorderPlaylistTrack: (playlistId: string, sourceId: string, newIndex: number) =>
    apiClient.post<unknown>(apiPath`/playlists/${playlistId}/orderTrack`, { sourceId, newIndex }),

  getRecommendations: async (query: TrackQuery, signal?: AbortSignal) =>
    (await apiClient.get<ServedTrack[]>('/tracks', { params: query, signal })).map(normalizeTrack),

  fetchPreMadePlaylists: async (
    query: { page?: number; limit?: number; season?: string } = { page: 1, limit: 12 },
  ) =>
    (await apiClient.get<ServedPremadePlaylist[]>('/pre-mades/playlists', { params: query })).map(
      normalizePremadePlaylist,
    ),
  fetchPreMadePlaylist: async (id: string) =>
    readOpenPremadePlaylist(await apiClient.get(apiPath`/pre-mades/playlists/${id}`)),
  addPlaylistToLibrary: (preMadePlaylistId: string) =>
    create('/playlists/from-pre-made', { preMadePlaylistId, addPermissions: true }, preMadePlaylistId),

  duplicatePlaylist: (request: { sourcePlaylistId: string; impersonatableUserIds: string[] }) =>
    apiClient.post<unknown>('/playlists/duplicate', request, AS_SUPER_ADMIN),
  syncPlaylist: (request: { sourcePlaylistId: string; targetsourcePlaylistIds: string[] }) =>
    apiClient.post<unknown>('/playlists/sync', request, AS_SUPER_ADMIN),
  getSyncablePlaylists: () => asList(apiClient.get<SyncablePlaylist[]>('/playlists/syncable')),

  importPlaylist: (playlistUrl: string, playlistId: string) =>
    apiClient.post<PlaylistImportAnswer>('/playlists/import', { playlistUrl, playlistId }, LONG_WORK),
  getPlaylistImports: (id: string) =>
    asList(apiClient.get<PlaylistImportJob[]>(apiPath`/playlists/${id}/imports`)),

  getShareLocations: async () =>
    (await apiClient.get<ServedShareLocation[]>('/playlists/share/locations')).map(readShareLocation),
  async sharePlaylist(id: string, add: string[], remove: string[]) {
    await apiClient.patch(apiPath`/playlists/${id}/share`, { add, remove });
    notifyEdited(id);
  },
};
