/*
 * Holds the playlist for the editor in the Redux store. One field is enough: a playlist means that
 * the editor is open, and at first it is closed.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { EditPlaylistModalState } from './modalTypes';

const initialState: EditPlaylistModalState = { playlist: null };

export const editPlaylistModalSlice = createSlice({
  name: 'editPlaylistModal',
  initialState,
  reducers: {
    /** Null closes the editor. */
    setPlaylist(state, { payload }: PayloadAction<EditPlaylistModalState>) {
      state.playlist = payload.playlist;
    },
  },
});

export const editPlaylistModalActions = editPlaylistModalSlice.actions;
