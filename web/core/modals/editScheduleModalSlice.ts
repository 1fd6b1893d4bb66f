import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { EditScheduleModalState } from './modalTypes';

const initialState: EditScheduleModalState = { schedule: null, timeslot: null };

export const editScheduleModalSlice = createSlice({
  name: 'editScheduleModal',
  initialState,
  reducers: {
    // Null closes the editor.
    setSchedule(state, { payload }: PayloadAction<Pick<EditScheduleModalState, 'schedule'>>) {
      state.schedule = payload.schedule;
    },
    setTimeslot(state, { payload }: PayloadAction<Pick<EditScheduleModalState, 'timeslot'>>) {
      // A new object each time the editor opens. `saveSlot` compares it, so that a late response only closes the editor
      // that has sent the request.
      state.timeslot = payload.timeslot && { ...payload.timeslot };
    },
  },
});

export const editScheduleModalActions = editScheduleModalSlice.actions;
