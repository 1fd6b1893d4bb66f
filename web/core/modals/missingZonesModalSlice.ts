/*
 * Holds what the modal about an item's missing zones shows. `open` fills in the item and its zones
 * in one step, and `close` only lowers the flag.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { MissingZonesModalState } from './modalTypes';

const initialState: MissingZonesModalState = {
  open: false,
  missingZones: [],
  objectId: null,
  objectName: null,
  coverImage: null,
  type: null,
};

type MissingItem = Omit<MissingZonesModalState, 'open' | 'objectName' | 'coverImage'> & {
  objectName?: string | null;
  coverImage?: string | null;
};

export const missingZonesModalSlice = createSlice({
  name: 'missingZonesModal',
  initialState,
  reducers: {
    // Builds a new state, so nothing of the previous item is left. `||` also turns a blank name
    // into null: "  " is trimmed to "".
    open: (_, { payload }: PayloadAction<MissingItem>) => ({
      open: true,
      missingZones: payload.missingZones,
      objectId: payload.objectId,
      objectName: payload.objectName?.trim() || null,
      coverImage: payload.coverImage?.trim() || null,
      type: payload.type,
    }),
    /** The data stays, so that the modal keeps its content while it fades out. */
    close(state) {
      state.open = false;
    },
  },
});

export const missingZonesModalActions = missingZonesModalSlice.actions;
