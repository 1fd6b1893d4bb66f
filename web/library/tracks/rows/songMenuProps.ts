import type { SongViewProps } from './songViewTypes';

/** What the menus need of a row. */
export const toMenuProps = ({
  song,
  playlist,
  canEdit,
  selectedTrackIds,
  songs,
  context,
}: SongViewProps) => ({
  track: song,
  playlist,
  canEdit,
  selectedTrackIds,
  items: songs ?? context?.songs,
});
