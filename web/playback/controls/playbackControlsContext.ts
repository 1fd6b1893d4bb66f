import { createContext } from 'react';

const nothing = () => {};

/** The window of the mini player plays nothing itself: its buttons call these functions, which tell the main window. */
export const PlaybackControlsContext = createContext({
  isMiniPlayer: false,
  onNext: nothing,
  onPrevious: nothing,
  onPlayPause: nothing,
});
