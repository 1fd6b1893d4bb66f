import type { OrderDirection, ViewMode } from '../listTypes';
import type { Playlist, SyncablePlaylist } from '../playlists/playlistTypes';
import type { Schedule } from '../schedules/scheduleTypes';
import type { Station } from '../stations/stationTypes';
import type { Loads } from '../store/followLoad';
import type { Track } from '../tracks/trackTypes';

export type LibraryFilter = 'ALL' | 'TRACKS' | 'STATIONS' | 'PLAYLISTS' | 'SCHEDULES' | 'DOWNLOADED';

export type LibraryOrderBy = 'id' | 'name' | 'type' | 'createdBy' | 'enabledZones';

export type LibraryItem = Station | Playlist | Schedule;

/** A track that was just liked or banned may only have an id until the list is reloaded. */
export type MarkedTrack = Partial<Track> & { id: string };

/** The liked or the banned tracks. */
export type TrackMarksState = {
  ownerUserId: string | null;
  items: MarkedTrack[];
  ids: Record<string, true>;
  total: number;
  /** Only true during the first load. */
  loading: boolean;
  /** The first load has ended, successfully or not. */
  hasFetched: boolean;
  loads: Loads<'list'>;
  /** Edits that the response of the pending request may lack: a marked track, or null for a removed mark. */
  edits: Record<string, MarkedTrack | null>;
};

type OwnList = 'myStations' | 'myPlaylists' | 'mySharedPlaylists' | 'mySchedules';

export type YourLibraryState = {
  ownerUserId: string | null;
  myStations: Station[];
  myPlaylists: Playlist[];
  mySharedPlaylists: Playlist[];
  mySchedules: Schedule[];
  /** Created since the page was opened, and not listed by the service yet. */
  newItems: LibraryItem[];
  /** Loaded since the page was opened. Until then the persisted lists are shown. */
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
