import { useContext, useEffect, useRef } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { playOrPause } from '../commands/systemCommands';
import { selectIsPlayingOrLoading } from '../state/playerSelectors';
import { PlaybackControlsContext } from './playbackControlsContext';

/** How long the mini player's window waits for the main one to follow a press. */
const ANSWER_MS = 1_000;

/** For buttons that play and pause; each press counts only once the one before has been answered. */
export function usePlayPause() {
  const { isMiniPlayer, onPlayPause } = useContext(PlaybackControlsContext);
  const dispatch = useAppDispatch();
  const isPlaying = useAppSelector(selectIsPlayingOrLoading);
  const last = useRef({ isOpen: false });
  useEffect(() => {
    last.current.isOpen = false;
  }, [isPlaying]);

  const press = async () => {
    if (last.current.isOpen) return;
    const own = { isOpen: true };
    last.current = own;
    if (isMiniPlayer) {
      onPlayPause();
      await new Promise(resolve => setTimeout(resolve, ANSWER_MS));
    } else {
      await dispatch(playOrPause());
    }
    // Also when it was refused and nothing has changed.
    own.isOpen = false;
  };
  return { isPlaying, press };
}
