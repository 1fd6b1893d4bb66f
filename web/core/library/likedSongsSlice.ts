import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { trackUnliked } from '../serviceEvents';
import { clearLikedSongs, setLikedOwnerUserId } from './libraryActions';
import { fetchLikeSongs } from './libraryOperations';
import { followMarks, markReducers, NO_MARKS, removeMark, setMark } from './trackMarks';

export const likedSongsSlice = createSlice({
  name: 'likedSongs',
  initialState: NO_MARKS,
  reducers: {
    ...markReducers,
    setTrackLiked(state, { payload }: PayloadAction<{ trackId: string; liked: boolean }>) {
      setMark(state, payload.trackId, payload.liked);
    },
  },
  extraReducers: builder =>
    followMarks(builder, {
      load: fetchLikeSongs,
      clear: clearLikedSongs,
      setOwner: setLikedOwnerUserId,
    }).addCase(trackUnliked, (state, { payload }) => removeMark(state, payload.id)),
});

export const likedSongsActions = {
  ...likedSongsSlice.actions,
  clear: clearLikedSongs,
  setLikedOwnerUserId,
  fetchLikeSongs,
};
