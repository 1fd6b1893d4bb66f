import { createSlice, current, isAnyOf, type PayloadAction } from '@reduxjs/toolkit';
import { fetchMyStations } from '../library/libraryOperations';
import type { ViewMode } from '../library/libraryTypes';
import { reuseEqual } from '../reuseEqual';
import { settleLoad } from '../runningLoads';
import type { Track } from '../tracks/trackTypes';
import { fetchAvailableTracksCount, fetchStation, refreshStation, refreshTracks } from './stationOperations';
import type { Station, StationState } from './stationTypes';
import { readStationView } from './stationView';

const nothingOpen = (): Omit<StationState, 'order' | 'view'> => ({
  station: null,
  tracks: [],
  availableTrackCount: null,
  loading: true,
  loadingTracks: false,
  loadingTrackCount: false,
  requestedId: null,
  countedId: null,
  running: { station: null, record: null, tracks: null, trackCount: null },
});

/** Whatever is still on its way for the former station is no longer welcome. */
const close = (state: StationState) => Object.assign(state, nothingOpen());

function showRecord(state: StationState, station: Station) {
  state.station = reuseEqual(state.station && current(state.station), station);
}

export const stationSlice = createSlice({
  name: 'station',
  initialState: (): StationState => ({ ...nothingOpen(), order: 'ALL', view: readStationView() }),
  reducers: {
    clearData(state) {
      close(state);
    },
    setStation(state, { payload }: PayloadAction<{ station: Station | null }>) {
      if (payload.station) state.station = payload.station;
      else close(state);
    },
    /** An edited record, which may arrive when its station is no longer the open one. */
    updateStation(state, { payload }: PayloadAction<{ station: Station }>) {
      if (state.station?.id === payload.station.id) state.station = payload.station;
    },
    setView(state, { payload }: PayloadAction<{ view: ViewMode }>) {
      state.view = payload.view;
    },
    setOrder(state, { payload }: PayloadAction<{ order: string }>) {
      state.order = payload.order;
    },
    setTracks(state, { payload }: PayloadAction<{ tracks: Track[] }>) {
      state.tracks = payload.tracks;
    },
  },
  extraReducers: builder =>
    builder
      .addCase(fetchStation.pending, (state, { meta }) => {
        close(state);
        state.requestedId = meta.arg;
        state.running.station = meta.requestId;
      })
      .addCase(fetchStation.fulfilled, (state, action) => {
        if (!settleLoad(state.running, 'station', action)) return;
        state.loading = false;
        state.station = action.payload.station;
        state.tracks = action.payload.tracks;
      })
      .addCase(fetchStation.rejected, (state, action) => {
        if (!settleLoad(state.running, 'station', action)) return;
        close(state);
        state.loading = false;
      })
      .addCase(refreshStation.pending, ({ running }, { meta }) => {
        running.record = meta.requestId;
      })
      .addCase(refreshStation.fulfilled, (state, action) => {
        if (settleLoad(state.running, 'record', action)) showRecord(state, action.payload);
      })
      .addCase(refreshTracks.pending, (state, { meta }) => {
        state.running.record = meta.requestId;
        state.running.tracks = meta.requestId;
        state.loadingTracks = true;
      })
      .addCase(refreshTracks.fulfilled, (state, action) => {
        if (settleLoad(state.running, 'record', action)) showRecord(state, action.payload.station);
        if (!settleLoad(state.running, 'tracks', action)) return;
        state.tracks = action.payload.tracks;
        state.loadingTracks = false;
      })
      .addCase(refreshTracks.rejected, (state, action) => {
        if (settleLoad(state.running, 'tracks', action)) state.loadingTracks = false;
      })
      .addCase(fetchAvailableTracksCount.pending, (state, { meta }) => {
        state.countedId = meta.arg;
        state.running.trackCount = meta.requestId;
        state.loadingTrackCount = true;
      })
      .addCase(fetchMyStations.fulfilled, (state, { payload }) => {
        if (!state.station) return;
        const isOwn = payload.stations.some(({ id }) => id === state.station?.id);
        state.station.type = isOwn ? 'STATION' : 'PREMADE-STATION';
      })
      .addMatcher(
        isAnyOf(fetchAvailableTracksCount.fulfilled, fetchAvailableTracksCount.rejected),
        (state, action) => {
          if (!settleLoad(state.running, 'trackCount', action)) return;
          if (fetchAvailableTracksCount.fulfilled.match(action)) state.availableTrackCount = action.payload;
          state.loadingTrackCount = false;
        },
      ),
});

export const stationActions = {
  ...stationSlice.actions,
  fetchStation,
  refreshStation,
  refreshTracks,
  fetchAvailableTracksCount,
};
