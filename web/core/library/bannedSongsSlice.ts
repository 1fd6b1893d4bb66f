import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { fetchBannedSongs } from './libraryOperations';
import { followMarks, markReducers, NO_MARKS, setMark } from './trackMarks';

export const bannedSongsSlice = createSlice({
  name: 'bannedSongs',
  initialState: NO_MARKS,
  reducers: {
    ...markReducers,
    setTrackBanned(state, { payload }: PayloadAction<{ trackId: string; banned: boolean }>) {
      setMark(state, payload.trackId, payload.banned);
    },
  },
  extraReducers: builder => followMarks(builder, fetchBannedSongs),
});

export const bannedSongsActions = { ...bannedSongsSlice.actions, fetchBannedSongs };
