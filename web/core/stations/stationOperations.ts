import { findDownloadedCopy, isOnDiskOnly } from '../library/downloadedCopies';
import { leaveIfGone, NotOnDiskError } from '../pages/leaveIfGone';
import { playlistsApi } from '../playlists/playlistsApi';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import type { RootState } from '../store/rootState';
import type { Track } from '../tracks/trackTypes';
import { normalizeStation } from './stationRecords';
import { buildStationRecommendationParams } from './stationRules';
import { stationsApi } from './stationsApi';
import type { Station } from './stationTypes';

/** `tracks` are null if they failed to load. */
type LoadedStation = { station: Station; tracks: Track[] | null };

/** The tracks on the station's page: those of the user's download if there is one, else a random sample. */
async function sampleTracks(station: Station, { auth }: RootState): Promise<Track[] | null> {
  const copy = await findDownloadedCopy('station', station.id).catch(() => null);
  if (copy?.tracks.length) return copy.tracks;
  return playlistsApi
    .getRecommendations(buildStationRecommendationParams(station, auth.user))
    .catch(() => null);
}

type Access = { getState: () => RootState };

/** For operations that only run while the station is open. */
const whileOpen = {
  condition: (id: string, { getState }: Access) => getState().station.station?.id === id,
};

export const fetchStation = createAppAsyncThunk(
  'station/fetchStation',
  async (id: string, { getState, requestId }): Promise<LoadedStation> => {
    if (!isOnDiskOnly()) {
      const station = await stationsApi.fetchStation(id);
      return { station, tracks: await sampleTracks(station, getState()) };
    }
    const copy = await findDownloadedCopy('station', id);
    // Pre-made stations can't be downloaded, so this is one of the user's own.
    if (copy) return { station: normalizeStation(copy.item), tracks: copy.tracks };
    const error = new NotOnDiskError('Station not available offline');
    if (getState().station.loads.station?.awaited === requestId) leaveIfGone(error);
    throw error;
  },
  {
    condition(id, { getState }) {
      const { loads, requestedId } = getState().station;
      return !loads.station?.awaited || requestedId !== id;
    },
  },
);

export const refreshStation = createAppAsyncThunk(
  'station/refreshStation',
  (id: string) => stationsApi.fetchStation(id),
  whileOpen,
);

export const refreshTracks = createAppAsyncThunk(
  'station/refreshTracks',
  async (id: string, { getState }): Promise<LoadedStation> => {
    const station = await stationsApi.fetchStation(id);
    return { station, tracks: await sampleTracks(station, getState()) };
  },
  whileOpen,
);

export const fetchAvailableTracksCount = createAppAsyncThunk(
  'station/fetchAvailableTracksCount',
  async (id: string) => {
    if (isOnDiskOnly()) return (await findDownloadedCopy('station', id))?.tracks.length ?? 0;
    return (await stationsApi.getAvailableTracksCount(id)).availableTrackCount;
  },
  {
    condition(id, { getState }) {
      const { loads, countedId, availableTrackCount } = getState().station;
      return loads.trackCount?.awaited ? countedId !== id : availableTrackCount === null;
    },
  },
);
