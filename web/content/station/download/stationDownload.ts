import { selectUser } from '../../../core/auth/authSelectors';
import { findHeldItem } from '../../../core/library/libraryRules';
import { takeIntoLibrary } from '../../../core/library/takeIntoLibrary';
import { playlistsApi } from '../../../core/playlists/playlistsApi';
import { sendAll } from '../../../core/requests/settleAll';
import { fetchAvailableTracksCount } from '../../../core/stations/stationOperations';
import { buildStationRecommendationParams } from '../../../core/stations/stationRules';
import { stationsApi } from '../../../core/stations/stationsApi';
import { stationActions } from '../../../core/stations/stationSlice';
import type { Station } from '../../../core/stations/stationTypes';
import type { AppThunk } from '../../../core/store/storeTypes';
import { isServedTrack } from '../../../core/tracks/trackRules';
import { tracksApi } from '../../../core/tracks/tracksApi';
import type { Track } from '../../../core/tracks/trackTypes';

/** Resolves to the number of tracks that match the open station; 0 if it is unknown. */
export const countTracksToKeep =
  ({ id }: Station): AppThunk<Promise<number>> =>
  async (dispatch, getState) => {
    const known = getState().station.availableTrackCount;
    if (known !== null) return known;
    await dispatch(fetchAvailableTracksCount(id));
    return getState().station.availableTrackCount ?? 0;
  };

/** Returns the station to download: for a pre-made one its copy in the library, which may have to be created. */
export const findStationToKeep =
  (station: Station, isPremade: boolean): AppThunk<Promise<Station>> =>
  async (dispatch, getState) => {
    if (!isPremade) return station;
    const { id } = await dispatch(takeIntoLibrary('station', station.id));
    return findHeldItem(getState().yourLibrary.myStations, id) ?? stationsApi.fetchStation(id);
  };

/** Loads new tracks for the download, and shows them on the station's page. If that fails, uses the shown ones. */
export const sampleTracksToKeep =
  (station: Station, count: number, shown: readonly Track[]): AppThunk<Promise<Track[]>> =>
  async (dispatch, getState) => {
    const query = buildStationRecommendationParams(station, selectUser(getState()), count);
    const sample = await playlistsApi.getRecommendations(query).catch((error: unknown) => {
      if (shown.length === 0) throw error;
      return null;
    });
    if (sample && getState().station.requestedId === station.id) {
      dispatch(stationActions.setTracks({ tracks: sample }));
    }
    const tracks = await resolveDownloadableTracks(sample ?? shown);
    // Otherwise the host would save an empty copy.
    if (tracks.length === 0) throw new Error('No downloadable tracks found for offline content');
    return tracks;
  };

/** Returns the tracks that have an audio file at the service, with its URL. */
async function resolveDownloadableTracks(tracks: readonly Track[]): Promise<Track[]> {
  const found = await sendAll(tracks, findSound);
  return found.filter(track => track !== null);
}

async function findSound(track: Track): Promise<Track | null> {
  const { id, file } = track;
  if (!id) return null;
  if (file) return track;
  if (!isServedTrack(track)) return null;
  const address = await tracksApi.getTrackUrl(id).catch(() => '');
  return address ? { ...track, file: address } : null;
}
