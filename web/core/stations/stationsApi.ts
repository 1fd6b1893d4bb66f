import { reloadAfterFailedCreate } from '../library/reloadAfterFailedCreate';
import { apiClient, LONG_WORK } from '../service/apiClient';
import { apiPath } from '../service/apiPath';
import { readRecords } from '../service/readRecords';
import { withoutNulls } from '../service/withoutNulls';
import { mainStore } from '../store/mainStore';
import { contentCreated, mediaDeleted, mediaEdited } from '../store/serviceEvents';
import {
  normalizePremadeStation,
  normalizeStation,
  type ServedPremadeStation,
  type ServedStation,
} from './stationRecords';
import type { StationFields } from './stationTypes';

type CreationOptions = { addPermissions?: boolean; name?: string };

async function create(path: string, body: object, preMadeOriginId?: string) {
  const request = apiClient.post<ServedStation>(path, body, LONG_WORK);
  const answer = await request.catch(reloadAfterFailedCreate('station'));
  const station = normalizeStation({ preMadeOriginId, ...answer });
  const isAllowed = preMadeOriginId !== undefined;
  mainStore().dispatch(contentCreated({ type: 'station', id: station.id, item: station, isAllowed }));
  return station;
}

async function edit(id: string, request: Promise<unknown>, changes?: Partial<StationFields>) {
  await request;
  mainStore().dispatch(mediaEdited({ type: 'station', id, changes }));
}

type PremadeStationsQuery = {
  businessType?: string;
  subBusinessType?: string;
  season?: string;
  limit?: number;
  page?: number;
};

export const stationsApi = {
  fetchStation: async (id: string) =>
    normalizeStation(await apiClient.get<ServedStation>(apiPath`/stations/${id}`)),
  fetchMyStations: async () =>
    readRecords(await apiClient.get<ServedStation[]>('/stations'), normalizeStation),

  createStation: (fields: Partial<StationFields> & { addPermissions?: boolean }) =>
    create('/stations', fields),
  createStationFromPlaylist: (playlistId: string, { addPermissions = true, name }: CreationOptions = {}) =>
    create('/stations/from-playlist', { playlistId, addPermissions, name: name || undefined }),
  createStationFromTrack: (trackId: string, { addPermissions = true, name }: CreationOptions = {}) =>
    create('/stations/from-track', { trackId, addPermissions, name: name || undefined }),
  /** Resolves to the fields that the service suggests for a description. Nothing is saved. */
  suggestStation: async (prompt: string) =>
    withoutNulls(await apiClient.post<Partial<StationFields>>('/stations/suggest', { prompt }, LONG_WORK)),

  editStation: (id: string, changes: Partial<StationFields>) =>
    edit(id, apiClient.patch(apiPath`/stations/${id}`, changes), changes),
  uploadStationCover(id: string, file: File) {
    const form = new FormData();
    form.append('cover', file);
    return edit(id, apiClient.post(apiPath`/stations/${id}/cover`, form));
  },
  deleteStationCover: (id: string) => edit(id, apiClient.delete(apiPath`/stations/${id}/cover`)),
  async deleteStation(id: string) {
    await apiClient.delete(apiPath`/stations/${id}`);
    mainStore().dispatch(mediaDeleted({ type: 'station', id }));
  },

  getAvailableTracksCount: (id: string) =>
    apiClient.get<{ availableTrackCount: number }>(apiPath`/stations/${id}/available-tracks-count`),

  fetchPreMadeStation: async (id: string) =>
    normalizePremadeStation(await apiClient.get<ServedPremadeStation>(apiPath`/pre-mades/stations/${id}`)),
  async fetchPreMadeStations(params: PremadeStationsQuery = {}, signal?: AbortSignal) {
    const options = { params, signal };
    const answer = await apiClient.get<ServedPremadeStation[] | null>('/pre-mades/stations', options);
    return Array.isArray(answer) ? readRecords(answer, normalizePremadeStation) : [];
  },
  addStationToLibrary: (preMadeStationId: string) =>
    create(
      '/stations/from-pre-made',
      { preMadeStationId, readOnly: false, addPermissions: true },
      preMadeStationId,
    ),
};
