import type { TFunction } from 'i18next';
import type { Playlist } from '../../../core/playlists/playlistTypes';
import type { Track } from '../../../core/tracks/trackTypes';
import type { PlayContext } from '../../../playback/start/pressPlay';
import type { RowCells, RowSelectionProps, TableView } from '../table/songsTableTypes';

/** Lists know a little more of a track, each something else. */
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
  /** From 0. Without it there is no number. */
  index?: number;
  view?: TableView;
  /** Rows that are not "normal" have less room above and below. */
  size?: string;
  /** What the row plays. */
  context?: PlayContext;
  hideIndex?: boolean;
  /** An ordinary row, which the browser may leave out while it is off screen. */
  activable?: boolean;
  isMultiSelection?: boolean;
  playlist?: RowPlaylist;
  /** The user may edit that playlist. */
  canEdit?: boolean;
  /** The tracks of the list, for the menu of several. */
  songs?: readonly Track[];
  /** The page has put a menu around the row. */
  disableContextMenuActions?: boolean;
  /** For cells without a width. */
  visibleGenresLimit?: number;
  isDownloaded?: boolean;
  isDownloading?: boolean;
  addedAt?: string | number;
  /** A like or ban of the track has been saved. */
  onLikeRefresh?: (trackId: string) => void;
  /** Rows that know it may say so; the like button asks the store. */
  saved?: boolean;
};

export type TrackRowCells = RowCells<SongViewCellProps>;

export type SongViewProps = SongProps & Partial<TrackRowCells>;

/** What cells get: the row's properties and what it works out. */
export type SongViewCellProps = SongProps & {
  /** The artist stands below the title. */
  isList: boolean;
  isLoading: boolean;
  isCurrent: boolean;
  isPlaying: boolean;
  isOffline: boolean;
  /** This user, or this playlist, doesn't hear the track. */
  isSkipped: boolean;
  /** Nobody points at the row or has it in focus, so that its buttons need no drawing yet. */
  isUntouched: boolean;
  /** Of the "playlist", "search" and "order" texts: looked up by every cell, they would take longer than the rest. */
  t: TFunction<['playlist', 'search', 'order']>;
  /** Starts, pauses or resumes the track. */
  onPlay: () => void;
  width?: number;
};
