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
  /** Tracks are added to playlists and to the queue in this order. */
  selectedTrackIds: readonly string[];
  /** All tracks of the list, to look up the selected ones. */
  items?: readonly Track[];
};
