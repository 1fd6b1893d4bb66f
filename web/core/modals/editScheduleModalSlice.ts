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
      // Each opening has its own, so that a late answer closes only the editor that it belongs to.
      state.timeslot = payload.timeslot && { ...payload.timeslot };
    },
  },
});

export const editScheduleModalActions = editScheduleModalSlice.actions;
