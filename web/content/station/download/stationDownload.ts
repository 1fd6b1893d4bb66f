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

/** How many tracks the open station can draw from; 0 when that cannot be found out. */
export const countTracksToKeep =
  ({ id }: Station): AppThunk<Promise<number>> =>
  async (dispatch, getState) => {
    const known = getState().station.availableTrackCount;
    if (known !== null) return known;
    await dispatch(fetchAvailableTracksCount(id));
    return getState().station.availableTrackCount ?? 0;
  };

/** A pre-made station is kept as the library's copy of it. */
export const findStationToKeep =
  (station: Station, isPremade: boolean): AppThunk<Promise<Station>> =>
  async (dispatch, getState) => {
    if (!isPremade) return station;
    const { id } = await dispatch(takeIntoLibrary('station', station.id));
    return findHeldItem(getState().yourLibrary.myStations, id) ?? stationsApi.fetchStation(id);
  };

/** Fresh tracks of the station, which its page then shows; without an answer those that it showed already. */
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
    // The host would keep a copy without music.
    if (tracks.length === 0) throw new Error('No downloadable tracks found for offline content');
    return tracks;
  };

/** Those whose sound the service has, each with its address. */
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
