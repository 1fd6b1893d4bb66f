import { playerApi } from '../playback/playerApi';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import { zonesApi } from '../zones/zonesApi';
import type { PlaybackHistoryState } from './historyTypes';

// Requests with the same key are identical: a second one isn't sent while the first is pending.

export const historyRequestKey = ({ dates, search }: PlaybackHistoryState, zoneId: string) =>
  [zoneId, ...dates, search].join(' ');

export const fetchTracks = createAppAsyncThunk(
  'playbackHistory/fetchTracks',
  (zoneId: string, { getState }) => {
    const [from, to] = getState().playbackHistory.dates;
    return playerApi.fetchRecentlyPlayedTracks({ zoneId, from, to });
  },
  {
    condition: (zoneId, { getState }) => {
      const { loads, requestKeys } = getState().playbackHistory;
      return (
        !loads.tracks?.awaited || requestKeys.tracks !== historyRequestKey(getState().playbackHistory, zoneId)
      );
    },
  },
);

export const fetchObjects = createAppAsyncThunk(
  'playbackHistory/fetchObjects',
  (zoneId: string, { getState }) => {
    const { dates, search } = getState().playbackHistory;
    const [from, to] = dates;
    return playerApi.fetchZoneEvents({ zoneId, search: search || undefined, page: 1, limit: 50, from, to });
  },
  {
    condition: (zoneId, { getState }) => {
      const { loads, requestKeys } = getState().playbackHistory;
      return (
        !loads.objects?.awaited ||
        requestKeys.objects !== historyRequestKey(getState().playbackHistory, zoneId)
      );
    },
  },
);

export const fetchZone = createAppAsyncThunk(
  'playbackHistory/fetchZone',
  async (zoneId: string, { getState, dispatch }) => {
    const zone = await zonesApi.getZone(zoneId);
    if (getState().playbackHistory.wantedZoneId === zoneId) void dispatch(fetchTracks(zoneId));
    return zone;
  },
  {
    condition: (zoneId, { getState }) => {
      const { loads, wantedZoneId } = getState().playbackHistory;
      return !loads.zone?.awaited || wantedZoneId !== zoneId;
    },
  },
);
