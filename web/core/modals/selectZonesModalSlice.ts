/*
 * Holds the item for which zones are being selected. `open` stores a cleaned copy of it, and
 * closing only changes the flag.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { SelectZonesMedia, SelectZonesModalState } from './modalTypes';

const initialState: SelectZonesModalState = { open: false, media: null };

type ChosenMedia = Pick<SelectZonesMedia, 'id' | 'type'> & {
  name?: string | null;
  coverImage?: string | null;
};

export const selectZonesModalSlice = createSlice({
  name: 'selectZonesModal',
  initialState,
  reducers: {
    open(state, { payload: { id, type, name, coverImage } }: PayloadAction<ChosenMedia>) {
      state.open = true;
      // `||` rather than `??`, because a blank name counts as missing, too: with id "p1", a name
      // of "  " becomes "p1".
      state.media = { id, type, name: name?.trim() || id, coverImage: coverImage?.trim() || null };
    },
    /** The media stays, so that the modal keeps its content while it fades out. */
    close(state) {
      state.open = false;
    },
  },
});

export const selectZonesModalActions = selectZonesModalSlice.actions;
