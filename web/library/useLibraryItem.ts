/*
 * Combines what a library row shows and does: its image and path come from the item and its media
 * kind, its playing state from the player in the store. The actions navigate or dispatch to that
 * same store, so the row follows the player instead of keeping state itself.
 */
import { useNavigate } from 'react-router';
import type { LibraryItem } from '../core/library/libraryTypes';
import { MEDIA_KINDS, mediaPath } from '../core/mediaKinds';
import { useAppDispatch, useAppSelector } from '../core/store/hooks';
import { useOpenForMembers } from '../media/MediaCard';
import { setPause } from '../playback/commands/commandOperations';
import { startPlayingContext } from '../playback/start/startOperations';

/** Data and actions for a row of the library. */
export function useLibraryItem(item: LibraryItem) {
  const { id, type } = item;
  const { name: kind, own: mediaType, image: defaultImage } = MEDIA_KINDS[type];
  const path = mediaPath({ type: mediaType, id });
  // Schedules get the default image even if they have a cover; an empty cover falls back to it
  // too.
  const image = (type !== 'SCHEDULE' && item.coverImage) || defaultImage;
  const isCurrent = useAppSelector(({ player }) => player.mediaToPlay?.id === id);
  // Stays false for rows that aren't current, so pausing doesn't render them again.
  const isPlaying = useAppSelector(({ player }) => isCurrent && player.playing);
  const dispatch = useAppDispatch();
  const navigate = useNavigate();
  const openForMembers = useOpenForMembers();

  const start = () => void dispatch(startPlayingContext({ mediaToPlay: { id, type: mediaType } }));
  return {
    kind,
    mediaType,
    image,
    defaultImage,
    isCurrent,
    isPlaying,
    open() {
      if (type === 'PLAYLIST') void navigate(path);
      else openForMembers(path, image);
    },
    start,
    // A current but paused item goes through `start` as well.
    togglePlay: () => (isPlaying ? void dispatch(setPause()) : start()),
  };
}
