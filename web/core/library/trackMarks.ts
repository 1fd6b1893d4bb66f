import { type ActionReducerMapBuilder, current, freeze, type PayloadAction } from '@reduxjs/toolkit';
import { followLoad, type LoadOperation } from '../store/followLoad';
import { reuseEqual } from '../store/reuseEqual';
import { normalizeTrack } from '../tracks/trackRecords';
import type { Track } from '../tracks/trackTypes';
import type { MarkedTrack, TrackMarksState } from './libraryTypes';

// Shared by the slices of liked and banned tracks.

export const NO_MARKS: TrackMarksState = {
  ownerUserId: null,
  items: [],
  ids: {},
  total: 0,
  loading: false,
  hasFetched: false,
  loads: {},
  edits: {},
};

const completed = new WeakMap<MarkedTrack, Track>();

/** Cached, so that a row only re-renders when its track changes. */
export function completeTrack(mark: MarkedTrack): Track {
  const track = completed.get(mark) ?? normalizeTrack(mark);
  completed.set(mark, track);
  return track;
}

/** If the track is already marked, its record is replaced. */
function addMark(state: TrackMarksState, track: MarkedTrack) {
  const at = state.items.findIndex(({ id }) => id === track.id);
  state.items[at < 0 ? state.items.length : at] = track;
  state.ids[track.id] = true;
  state.total = state.items.length;
  state.edits[track.id] = track;
}

export function removeMark(state: TrackMarksState, removedId: string) {
  // Recorded even if the list doesn't contain the track, because the response to a pending request may contain it.
  state.edits[removedId] = null;
  if (!state.ids[removedId]) return;
  state.items = state.items.filter(({ id }) => id !== removedId);
  delete state.ids[removedId];
  state.total = state.items.length;
}

export function setMark(state: TrackMarksState, id: string, isMarked: boolean) {
  if (!isMarked) removeMark(state, id);
  else if (!state.ids[id]) addMark(state, { id });
}

export const markReducers = {
  addSong: (state: TrackMarksState, { payload }: PayloadAction<{ song: MarkedTrack }>) =>
    addMark(state, payload.song),
  removeSong: (state: TrackMarksState, { payload }: PayloadAction<{ id: string }>) =>
    removeMark(state, payload.id),
};

/** Applies the edits that the response may lack. */
function withEdits(items: MarkedTrack[], edits: TrackMarksState['edits']): MarkedTrack[] {
  if (Object.keys(edits).length === 0) return items;
  const ids = new Set(items.map(({ id }) => id));
  const added = Object.values(edits).filter(track => track !== null && !ids.has(track.id));
  return [...items.filter(({ id }) => edits[id] !== null), ...added.filter(track => track !== null)];
}

type MarkList = { items: MarkedTrack[]; ownerUserId: string | null };

export const followMarks = <Answer extends MarkList>(
  builder: ActionReducerMapBuilder<TrackMarksState>,
  load: LoadOperation<Answer, { force?: boolean } | undefined>,
) =>
  followLoad(builder, load, 'list', {
    flag: 'loading',
    isShown: ({ hasFetched }) => hasFetched,
    pending(state) {
      state.edits = {};
    },
    fulfilled(state, { payload: { items: loaded, ownerUserId } }) {
      const items = withEdits(loaded, current(state.edits));
      const ids: TrackMarksState['ids'] = Object.fromEntries(items.map(({ id }) => [id, true]));
      // Immer skips frozen objects. Otherwise it would search thousands of tracks for changes.
      state.items = freeze(reuseEqual(current(state.items), items));
      state.ids = freeze(reuseEqual(current(state.ids), ids));
      state.total = items.length;
      state.ownerUserId = ownerUserId ?? state.ownerUserId;
      state.hasFetched = true;
    },
    rejected(state) {
      state.hasFetched = true;
    },
  });
