import { createContext } from 'react';

const nothing = () => {};

/** The mini player's window plays nothing itself: there the buttons pass the press on. */
export const PlaybackControlsContext = createContext({
  isMiniPlayer: false,
  onNext: nothing,
  onPrevious: nothing,
  onPlayPause: nothing,
});
