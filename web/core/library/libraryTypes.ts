import type { OrderDirection, ViewMode } from '../listTypes';
import type { Playlist, SyncablePlaylist } from '../playlists/playlistTypes';
import type { Schedule } from '../schedules/scheduleTypes';
import type { Station } from '../stations/stationTypes';
import type { Loads } from '../store/followLoad';
import type { Track } from '../tracks/trackTypes';

export type LibraryFilter = 'ALL' | 'TRACKS' | 'STATIONS' | 'PLAYLISTS' | 'SCHEDULES' | 'DOWNLOADED';

export type LibraryOrderBy = 'id' | 'name' | 'type' | 'createdBy' | 'enabledZones';

export type LibraryItem = Station | Playlist | Schedule;

/** A track that was just liked or banned is known by its id alone until the list is loaded again. */
export type MarkedTrack = Partial<Track> & { id: string };

/** The liked or the banned tracks. */
export type TrackMarksState = {
  ownerUserId: string | null;
  items: MarkedTrack[];
  ids: Record<string, true>;
  total: number;
  /** The first load runs. */
  loading: boolean;
  /** A load has finished, with success or not. */
  hasFetched: boolean;
  loads: Loads<'list'>;
  /** Marks set (a track) and taken off (null) since the running load was sent; its answer lacks them. */
  edits: Record<string, MarkedTrack | null>;
};

type OwnList = 'myStations' | 'myPlaylists' | 'mySharedPlaylists' | 'mySchedules';

export type YourLibraryState = {
  ownerUserId: string | null;
  myStations: Station[];
  myPlaylists: Playlist[];
  mySharedPlaylists: Playlist[];
  mySchedules: Schedule[];
  /** Made in this visit, and in no list of the service yet. */
  newItems: LibraryItem[];
  /** In this visit; those of the last one are shown meanwhile. */
  hasLoaded: { [List in OwnList]?: true };
  myStationsLoading: boolean;
  myPlaylistsLoading: boolean;
  mySchedulesLoading: boolean;
  syncablePlaylists: SyncablePlaylist[];
  syncablePlaylistsLoading: boolean;
  filter: LibraryFilter;
  search: string;
  view: ViewMode;
  orderBy: LibraryOrderBy;
  orderDirection: OrderDirection;
  pageFilter: LibraryFilter;
  pageSearch: string;
  pageView: ViewMode;
  pageOrderBy: LibraryOrderBy;
  pageOrderDirection: OrderDirection;
  loads: Loads<OwnList | 'syncablePlaylists'>;
};
