import { useContext, useEffect, useRef } from 'react';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { playOrPause } from '../commands/systemCommands';
import { selectIsPlayingOrLoading } from '../state/playerSelectors';
import { PlaybackControlsContext } from './playbackControlsContext';

/**
 * After a click, the mini player of the desktop application ignores further clicks until the main window reacts, but at
 * most for this long.
 */
const ANSWER_MS = 1_000;

/** For play and pause buttons. A click is ignored while the previous one is pending. */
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
    // If the command was refused, `isPlaying` doesn't change, and the effect above doesn't run.
    own.isOpen = false;
  };
  return { isPlaying, press };
}
