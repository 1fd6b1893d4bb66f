/*
 * Holds the track to report, and whether its modal is open.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { TrackReportModalState } from './modalTypes';

const initialState: TrackReportModalState = {
  open: false,
  trackId: null,
  title: null,
  artistName: null,
  coverImage: null,
};

type ReportedTrack = Partial<Omit<TrackReportModalState, 'open'>>;

export const trackReportModalSlice = createSlice({
  name: 'trackReportModal',
  initialState,
  reducers: {
    // Fields left out become null, but an empty text stays as it is.
    open: (_, { payload }: PayloadAction<ReportedTrack>) => ({
      open: true,
      trackId: payload.trackId ?? null,
      title: payload.title ?? null,
      artistName: payload.artistName ?? null,
      coverImage: payload.coverImage ?? null,
    }),
    // Goes back to the initial state, so the track's data is cleared together with the flag.
    close: () => initialState,
  },
});

export const trackReportModalActions = trackReportModalSlice.actions;
