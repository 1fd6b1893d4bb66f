import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { followLoad } from '../store/followLoad';
import type { Zone } from '../zones/zoneTypes';
import type { PlaybackHistoryState } from './historyTypes';
import { fetchObjects, fetchTracks, fetchZone, historyRequestKey } from './playbackHistoryOperations';

const WEEK_MS = 7 * 86_400_000;

const makeNoLoads = () => ({
  loadingZone: false,
  loadingTracks: false,
  loadingObjects: false,
  loads: {},
});

/** The week up to now. */
const lastWeek = (now = Date.now()): PlaybackHistoryState['dates'] => [
  new Date(now - WEEK_MS).toISOString(),
  new Date(now).toISOString(),
];

const makeInitialState = (): PlaybackHistoryState => ({
  tracks: [],
  objects: [],
  ...makeNoLoads(),
  currentZone: null,
  dates: lastWeek(),
  areDatesChosen: false,
  search: '',
  wantedZoneId: null,
  requestKeys: { tracks: '', objects: '' },
});

/** Clears the history of the former zone, and ignores its pending responses. */
function choose(state: PlaybackHistoryState, zoneId: string | null) {
  if (state.wantedZoneId === zoneId) return;
  Object.assign(state, makeNoLoads(), {
    wantedZoneId: zoneId,
    currentZone: null,
    tracks: [],
    objects: [],
  });
}

export const playbackHistorySlice = createSlice({
  name: 'playbackHistory',
  initialState: makeInitialState,
  reducers: {
    setCurrentZone(state, { payload: zone }: PayloadAction<Zone | null>) {
      choose(state, zone?.id ?? null);
      state.currentZone = zone;
    },
    setDates(state, { payload }: PayloadAction<PlaybackHistoryState['dates']>) {
      state.areDatesChosen = true;
      state.dates = payload;
    },
    /** The application may run for weeks: the default dates are updated when the page opens. */
    historyOpened: {
      prepare: () => ({ payload: lastWeek() }),
      reducer(state, { payload }: PayloadAction<PlaybackHistoryState['dates']>) {
        if (!state.areDatesChosen) state.dates = payload;
      },
    },
    setSearch(state, { payload }: PayloadAction<string>) {
      state.search = payload;
    },
  },
  extraReducers(builder) {
    followLoad(builder, fetchZone, 'zone', {
      flag: 'loadingZone',
      pending: (state, { meta }) => choose(state, meta.arg),
      fulfilled(state, { payload }) {
        state.currentZone = payload;
      },
    });
    followLoad(builder, fetchTracks, 'tracks', {
      flag: 'loadingTracks',
      pending(state, { meta }) {
        state.requestKeys.tracks = historyRequestKey(state, meta.arg);
      },
      fulfilled(state, { payload }) {
        state.tracks = payload;
      },
    });
    followLoad(builder, fetchObjects, 'objects', {
      flag: 'loadingObjects',
      pending(state, { meta }) {
        // Sets the zone now: otherwise `fetchZone`, which may start a moment later, would discard this request.
        choose(state, meta.arg);
        state.requestKeys.objects = historyRequestKey(state, meta.arg);
      },
      fulfilled(state, { payload }) {
        state.objects = payload;
      },
    });
  },
});

export const playbackHistoryActions = playbackHistorySlice.actions;
