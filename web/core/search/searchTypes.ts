import type { Playlist, PremadePlaylist } from '../playlists/playlistTypes';
import type { Schedule } from '../schedules/scheduleTypes';
import type { PremadeStation, Station } from '../stations/stationTypes';
import type { Loads } from '../store/followLoad';
import type { Track } from '../tracks/trackTypes';

export type SearchQuery = {
  q: string;
  filters: string; // kinds, joined by "," or "|"
  limit?: number;
  offset?: number;
  genres?: string[];
  businessType?: string;
  subBusinessType?: string;
  bpmRange?: [number, number];
};

/** For pre-made stations and playlists. */
export type PremadeFilter = Omit<SearchQuery, 'q' | 'filters'>;

export type SearchResults = {
  playlists: Playlist[];
  stations: Station[];
  titles: Track[];
  preMadeStations: PremadeStation[];
  preMadePlaylists: PremadePlaylist[];
};

export type FoundStation = Station | PremadeStation;
export type FoundPlaylist = Playlist | PremadePlaylist;

/** All search results except categories, such as genres. */
export type SearchItem = Track | FoundStation | FoundPlaylist | Schedule;

/** The fields that ranking reads; every media record has some of them. */
export type Rankable = {
  id?: string;
  type?: string;
  title?: string;
  name?: string;
  artistName?: string;
  source?: string;
};

export type SearchSection = 'ALL' | 'TRACKS' | 'STATIONS' | 'PLAYLISTS' | 'SCHEDULES' | 'CATEGORIES';

/**
 * The requests of a search, which can fail separately: the best stations and playlists, the tracks of our own
 * catalogue, those of other catalogues, all stations, all playlists.
 */
export type SearchPart = 'search' | 'songs' | 'outsideSongs' | 'stations' | 'playlists';

export type SearchState = {
  query: string; // the text that was searched for
  loads: Loads<SearchPart>;
  outdated: SearchPart[]; // to be requested again, because the library has changed
  top: SearchItem | null;
  songs: Track[];
  moreSongsFrom: number | null; // offset of the next request; null if there are no more
  stations: FoundStation[];
  playlists: FoundPlaylist[];
  relatedStations: FoundStation[];
  relatedPlaylists: FoundPlaylist[];
  relatedStationsLoading: boolean;
  relatedPlaylistsLoading: boolean;
  relatedForQuery: string;
  section: SearchSection;
};

export type SearchHistoryState = { items: SearchItem[] };
