import type { MouseEvent } from 'react';
import { useNavigate } from 'react-router';
import { useAppDispatch, useAppSelector } from '../core/hooks';
import type { LibraryItem } from '../core/library/libraryTypes';
import { useOpenForMembers } from '../kit/media/MediaCard';
import { setPause } from '../playback/commands/commandOperations';
import { startPlayingContext } from '../playback/start/startOperations';
import { getLibraryItemDisplay } from './libraryItemDisplay';
import { takeSecondClick } from './secondClick';

/** What a row of the library shows and does. */
export function useLibraryItem(item: LibraryItem) {
  const display = getLibraryItemDisplay(item);
  const { path, image, mediaType } = display;
  const isCurrent = useAppSelector(({ player }) => player.mediaToPlay?.id === item.id);
  const isPlaying = useAppSelector(({ player }) => isCurrent && player.playing);
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const openForMembers = useOpenForMembers();

  const start = () =>
    void dispatch(startPlayingContext({ mediaToPlay: { id: item.id, type: mediaType }, index: 0 }));
  const open = () => {
    if (item.type === 'PLAYLIST') void navigate(path);
    else openForMembers(path, image);
  };
  return {
    ...display,
    isCurrent,
    isPlaying,
    start,
    togglePlay: () => (isPlaying ? void dispatch(setPause()) : start()),
    /** Opens the item; `clickAgain` is what the second click of a double click does. */
    click({ detail }: MouseEvent, clickAgain: () => void) {
      open();
      // The keyboard's presses have no number.
      if (detail > 0) takeSecondClick(clickAgain);
    },
  };
}
