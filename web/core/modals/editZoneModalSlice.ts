/*
 * Keeps the zone of the zone editor in the Redux store. The zone itself tells whether the editor
 * is open, so both change together.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { EditZoneModalState } from './modalTypes';

const initialState: EditZoneModalState = { zone: null };

export const editZoneModalSlice = createSlice({
  name: 'editZoneModal',
  initialState,
  reducers: {
    /** Null closes the editor. */
    setZone(state, { payload }: PayloadAction<EditZoneModalState>) {
      state.zone = payload.zone;
    },
  },
});

export const editZoneModalActions = editZoneModalSlice.actions;
