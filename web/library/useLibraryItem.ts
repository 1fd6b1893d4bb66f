import { useNavigate } from 'react-router';
import { DEFAULT_COVER_IMAGE, SCHEDULE_COVER_IMAGE } from '../core/config';
import { useAppDispatch, useAppSelector } from '../core/hooks';
import type { LibraryItem } from '../core/library/libraryTypes';
import { pathTo, playlistPath, ROUTES } from '../core/routes';
import { useOpenForMembers } from '../kit/media/MediaCard';
import { setPause } from '../playback/commands/commandOperations';
import { startPlayingContext } from '../playback/start/startOperations';

const STATION = { kind: 'Station', mediaType: 'station', defaultImage: DEFAULT_COVER_IMAGE } as const;

/** `kind` is the key of a text about playlists. */
const KINDS = {
  STATION,
  // As its record says before the library is loaded.
  'PREMADE-STATION': STATION,
  PLAYLIST: { kind: 'Playlist', mediaType: 'playlist', defaultImage: DEFAULT_COVER_IMAGE },
  SCHEDULE: { kind: 'Schedule', mediaType: 'schedule', defaultImage: SCHEDULE_COVER_IMAGE },
} as const;

/** What a row of the library shows and does. */
export function useLibraryItem(item: LibraryItem) {
  const { id, type } = item;
  const { kind, mediaType, defaultImage } = KINDS[type];
  const image = (type !== 'SCHEDULE' && item.coverImage) || defaultImage;
  const isCurrent = useAppSelector(({ player }) => player.mediaToPlay?.id === id);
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
      if (type === 'PLAYLIST') void navigate(playlistPath(id));
      else openForMembers(pathTo(type === 'SCHEDULE' ? ROUTES.SCHEDULE : ROUTES.STATION, id), image);
    },
    start,
    togglePlay: () => (isPlaying ? void dispatch(setPause()) : start()),
  };
}
