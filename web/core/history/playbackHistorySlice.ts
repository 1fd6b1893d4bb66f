import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { resetHomeCache } from '../home/homeActions';
import { settleLoad } from '../runningLoads';
import type { Zone } from '../zones/zoneTypes';
import type { PlaybackHistoryState } from './historyTypes';
import {
  fetchObjects,
  fetchTracks,
  fetchZone,
  objectsQuestion,
  tracksQuestion,
} from './playbackHistoryOperations';

const WEEK_MS = 7 * 86_400_000;

const makeNoLoads = () => ({
  loadingZone: false,
  loadingTracks: false,
  loadingObjects: false,
  running: { zone: null, tracks: null, objects: null },
});

/** The week up to now. */
const makeInitialState = (): PlaybackHistoryState => ({
  tracks: [],
  objects: [],
  ...makeNoLoads(),
  currentZone: null,
  dates: [new Date(Date.now() - WEEK_MS).toISOString(), new Date().toISOString()],
  search: '',
  wantedZoneId: null,
  questions: { tracks: '', objects: '' },
});

/** What another zone played is taken off the screen, and no longer waited for. */
function choose(state: PlaybackHistoryState, zoneId: string | null) {
  if (state.wantedZoneId === zoneId) return;
  Object.assign(state, makeNoLoads(), { wantedZoneId: zoneId, tracks: [], objects: [] });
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
      state.dates = payload;
    },
    setSearch(state, { payload }: PayloadAction<string>) {
      state.search = payload;
    },
  },
  extraReducers: builder =>
    builder
      .addCase(resetHomeCache, makeInitialState)
      .addCase(fetchZone.pending, (state, { meta }) => {
        choose(state, meta.arg);
        state.running.zone = meta.requestId;
        state.loadingZone = true;
      })
      .addCase(fetchZone.fulfilled, (state, action) => {
        if (!settleLoad(state.running, 'zone', action)) return;
        state.currentZone = action.payload;
        state.loadingZone = false;
      })
      .addCase(fetchZone.rejected, (state, action) => {
        if (settleLoad(state.running, 'zone', action)) state.loadingZone = false;
      })
      .addCase(fetchTracks.pending, (state, { meta }) => {
        state.questions.tracks = tracksQuestion(state, meta.arg);
        state.running.tracks = meta.requestId;
        state.loadingTracks = true;
      })
      .addCase(fetchTracks.fulfilled, (state, action) => {
        if (!settleLoad(state.running, 'tracks', action)) return;
        state.tracks = action.payload;
        state.loadingTracks = false;
      })
      .addCase(fetchTracks.rejected, (state, action) => {
        if (settleLoad(state.running, 'tracks', action)) state.loadingTracks = false;
      })
      .addCase(fetchObjects.pending, (state, { meta }) => {
        // The zone itself may be asked for a moment later: that must not drop this answer.
        choose(state, meta.arg);
        state.questions.objects = objectsQuestion(state, meta.arg);
        state.running.objects = meta.requestId;
        state.loadingObjects = true;
      })
      .addCase(fetchObjects.fulfilled, (state, action) => {
        if (!settleLoad(state.running, 'objects', action)) return;
        state.objects = action.payload;
        state.loadingObjects = false;
      })
      .addCase(fetchObjects.rejected, (state, action) => {
        if (settleLoad(state.running, 'objects', action)) state.loadingObjects = false;
      }),
});

export const playbackHistoryActions = {
  ...playbackHistorySlice.actions,
  fetchZone,
  fetchTracks,
  fetchObjects,
};
