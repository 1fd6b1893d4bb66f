import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { SearchHistoryState, SearchItem } from './searchTypes';

const initialState: SearchHistoryState = { items: [] };

/** What the user opened from search results, newest first. */
export const searchHistorySlice = createSlice({
  name: 'searchHistory',
  initialState,
  reducers: {
    clearItems: () => initialState,
    setItem(state, { payload }: PayloadAction<SearchItem>) {
      state.items = [payload, ...state.items.filter(item => item.id !== payload.id)];
    },
    removeItem(state, { payload }: PayloadAction<{ id: string }>) {
      state.items = state.items.filter(item => item.id !== payload.id);
    },
  },
});

export const searchHistoryActions = searchHistorySlice.actions;
