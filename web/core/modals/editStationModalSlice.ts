/*
 * Keeps the station that is being edited in the Redux store. There is no separate open flag: the
 * editor is open while `station` isn't null.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { EditStationModalState } from './modalTypes';

const initialState: EditStationModalState = { station: null };

export const editStationModalSlice = createSlice({
  name: 'editStationModal',
  initialState,
  reducers: {
    /** Null closes the editor. */
    setStation(state, { payload }: PayloadAction<EditStationModalState>) {
      state.station = payload.station;
    },
  },
});

export const editStationModalActions = editStationModalSlice.actions;
