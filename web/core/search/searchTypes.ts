import type { Playlist, PremadePlaylist } from '../playlists/playlistTypes';
import type { Schedule } from '../schedules/scheduleTypes';
import type { PremadeStation, Station } from '../stations/stationTypes';
import type { Track } from '../tracks/trackTypes';

export type SearchQuery = {
  q: string;
  filters: string; // kinds, joined by commas
  limit?: number;
  offset?: number;
  genres?: string[];
  businessType?: string;
  subBusinessType?: string;
  bpmRange?: [number, number];
};

export type SearchResults = {
  playlists: Playlist[];
  stations: Station[];
  titles: Track[];
  preMadeStations: PremadeStation[];
  preMadePlaylists: PremadePlaylist[];
};

export type FoundStation = Station | PremadeStation;
export type FoundPlaylist = Playlist | PremadePlaylist;

/** Everything a search result can open. */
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

/** Parts of the results that are asked for one by one. */
export type FetchedSection = 'search' | 'songs' | 'stations' | 'playlists';

export type SearchState = {
  query: string; // what the results below belong to
  fetched: Record<FetchedSection, boolean>;
  /** Lists that came from their section's own request, which finds more than the combined one. */
  isComplete: Record<Exclude<FetchedSection, 'search'>, boolean>;
  top: SearchItem | null;
  songs: Track[];
  songsTotal: number; // more than are held: the service has more
  stations: FoundStation[];
  playlists: FoundPlaylist[];
  relatedStations: FoundStation[];
  relatedPlaylists: FoundPlaylist[];
  relatedStationsLoading: boolean;
  relatedPlaylistsLoading: boolean;
  relatedForQuery: string;
  loading: boolean; // the combined search
  songsLoading: boolean;
  section: SearchSection;
};

export type SearchHistoryState = { items: SearchItem[] };
