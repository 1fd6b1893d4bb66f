import type { SongViewProps } from './songViewTypes';

/** Converts the props of a row to those of its menu. */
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
