import { createSlice, current, type PayloadAction } from '@reduxjs/toolkit';
import type { ViewMode } from '../listTypes';
import { awaitLoad, followLoad, settleLoad } from '../store/followLoad';
import { reuseEqual } from '../store/reuseEqual';
import { mediaEdited } from '../store/serviceEvents';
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
  loads: {},
});

/** Removes the open station. Responses to its pending requests will be ignored, because `loads` is empty. */
const close = (state: StationState) => Object.assign(state, nothingOpen());

/** If no tracks could be loaded, the shown ones stay. */
function showTracks(state: StationState, tracks: Track[] | null) {
  if (tracks) state.tracks = tracks;
  state.loads.tracks = { result: tracks ? 'answered' : 'failed' };
}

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
    /** Shows an edited station, unless the user has closed it or opened another one meanwhile. */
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
  extraReducers(builder) {
    followLoad(builder, fetchStation, 'station', {
      flag: 'loading',
      pending(state, { meta }) {
        close(state);
        state.requestedId = meta.arg;
      },
      fulfilled(state, { payload: { station, tracks } }) {
        state.station = station;
        // If the user has started a download meanwhile, its tracks are already shown, and stay.
        showTracks(state, state.tracks.length > 0 ? state.tracks : tracks);
      },
      rejected(state) {
        const { loads } = state;
        Object.assign(close(state), { loading: false, loads });
      },
    });
    builder.addCase(mediaEdited, ({ station }, { payload: { id, changes } }) => {
      if (station?.id === id) Object.assign(station, changes);
    });
    followLoad(builder, refreshStation, 'record', {
      fulfilled: (state, { payload }) => showRecord(state, payload),
    });
    followLoad(builder, refreshTracks, 'tracks', {
      flag: 'loadingTracks',
      pending: ({ loads }, action) => awaitLoad(loads, 'record', action),
      fulfilled(state, action) {
        // If the record was requested again meanwhile, the one in this response is outdated.
        if (settleLoad(state.loads, 'record', action)) showRecord(state, action.payload.station);
        showTracks(state, action.payload.tracks);
      },
    });
    followLoad(builder, fetchAvailableTracksCount, 'trackCount', {
      flag: 'loadingTrackCount',
      pending(state, { meta }) {
        state.countedId = meta.arg;
      },
      fulfilled(state, { payload }) {
        state.availableTrackCount = payload;
      },
    });
  },
});

export const stationActions = stationSlice.actions;
