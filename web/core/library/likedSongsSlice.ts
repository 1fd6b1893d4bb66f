/*
 * Holds the tracks a user has liked: single edits change the marks at once, and a loaded list
 * replaces them without losing edits made during the load.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { trackUnliked } from '../store/serviceEvents';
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
  extraReducers(builder) {
    followMarks(builder, fetchLikeSongs);
    // Goes through removeMark, so a list requested before the removal can't bring the track back.
    builder.addCase(trackUnliked, (state, { payload }) => removeMark(state, payload.id));
  },
});

export const likedSongsActions = { ...likedSongsSlice.actions, fetchLikeSongs };
