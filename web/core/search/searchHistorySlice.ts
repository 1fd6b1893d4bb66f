import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { itemGone } from '../store/serviceEvents';
import { followLibrary } from './followLibrary';
import type { SearchHistoryState, SearchItem } from './searchTypes';

const initialState: SearchHistoryState = { items: [] };

function remove(state: SearchHistoryState, { payload }: PayloadAction<{ id: string }>) {
  state.items = state.items.filter(item => item.id !== payload.id);
}

/** What the user opened from search results, newest first. */
export const searchHistorySlice = createSlice({
  name: 'searchHistory',
  initialState,
  reducers: {
    clearItems: () => initialState,
    setItem(state, { payload }: PayloadAction<SearchItem>) {
      state.items = [payload, ...state.items.filter(item => item.id !== payload.id)];
    },
    removeItem: remove,
  },
  extraReducers(builder) {
    builder.addCase(itemGone, remove);
    followLibrary(builder, ({ items }) => items);
  },
});

export const searchHistoryActions = searchHistorySlice.actions;
