import { createContext } from 'react';

const nothing = () => {};

/**
 * Functions for the buttons of the desktop application's mini player. They send commands to the main window, which
 * plays the music.
 */
export const PlaybackControlsContext = createContext({
  isMiniPlayer: false,
  onNext: nothing,
  onPrevious: nothing,
  onPlayPause: nothing,
});
