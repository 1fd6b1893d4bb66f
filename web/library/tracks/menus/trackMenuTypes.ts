import type { Track } from '../../../core/tracks/trackTypes';
import type { RowPlaylist } from '../rows/songViewTypes';

export type TrackMenuProps = {
  track: Track;
  /** The playlist that the row is in, or the list of liked or banned tracks. */
  playlist?: RowPlaylist;
  /** The user may edit `playlist`. */
  canEdit?: boolean;
};

export type SelectionMenuProps = TrackMenuProps & {
  /** In the order in which they were selected. */
  selectedTrackIds: readonly string[];
  /** The tracks of the list. */
  items?: readonly Track[];
};
