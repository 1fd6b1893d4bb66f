import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { userLeft } from '../auth/authActions';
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
  extraReducers: builder => builder.addCase(userLeft, () => initialState),
});

export const editStationModalActions = editStationModalSlice.actions;
