import type { TFunction } from 'i18next';
import type { Playlist } from '../../../core/playlists/playlistTypes';
import type { Track } from '../../../core/tracks/trackTypes';
import type { PlayContext } from '../../../playback/start/pressPlay';
import type { RowCells, RowSelectionProps, TableView } from '../table/songsTableTypes';

/** Some lists add these fields to their tracks. */
type ListedTrack = Track & {
  genresTags?: string[];
  languageTags?: string[];
  styleTags?: string[];
  playedAt?: string | number;
};

/** The playlist that a row belongs to, a real one or the list of liked or banned tracks. */
export type RowPlaylist = Pick<Playlist, 'id'> & { type?: string; skipExplicit?: boolean };

type SongProps = Partial<RowSelectionProps> & {
  song: ListedTrack;
  /** Starts at 0. Without it the row has no number. */
  index?: number;
  view?: TableView;
  /** Rows that are not "normal" have less room above and below. */
  size?: string;
  /** What a click on the row plays. */
  context?: PlayContext;
  hideIndex?: boolean;
  /** The browser may skip rendering the row while it is outside the view. */
  activable?: boolean;
  isMultiSelection?: boolean;
  playlist?: RowPlaylist;
  /** The user may edit `playlist`. */
  canEdit?: boolean;
  /** All tracks of the list, to look up the selected ones. */
  songs?: readonly Track[];
  /** The row has no menu of its own: the page has wrapped it in one. */
  disableContextMenuActions?: boolean;
  /** Maximum number of genres in a cell without a fixed width. */
  visibleGenresLimit?: number;
  isDownloaded?: boolean;
  isDownloading?: boolean;
  addedAt?: string | number;
  /** Called after a like or ban of the track has been saved. */
  onLikeRefresh?: (trackId: string) => void;
  /** Has no effect: the like button reads the store. */
  saved?: boolean;
};

export type TrackRowCells = RowCells<SongViewCellProps>;

export type SongViewProps = SongProps & Partial<TrackRowCells>;

/** The props of all cells: those of the row, and values that the row derives from them. */
export type SongViewCellProps = SongProps & {
  /** The artist is below the title. */
  isList: boolean;
  isLoading: boolean;
  isCurrent: boolean;
  isPlaying: boolean;
  isOffline: boolean;
  /** The track can't be played, because of the user's permissions, a ban or the playlist's settings. */
  isSkipped: boolean;
  /** The row has not been hovered or focused yet, so its buttons have no icons. */
  isUntouched: boolean;
  /** Passed to all cells, because `useTranslation()` in each of them would take longer than rendering the rest. */
  t: TFunction<['playlist', 'search', 'order']>;
  /** Starts, pauses or resumes the track. */
  onPlay: () => void;
  width?: number;
};
