import type { Mood } from '../enums/enumTypes';
import type { PremadePlaylist } from '../playlists/playlistTypes';
import type { PremadeStation } from '../stations/stationTypes';
import type { Loads } from '../store/followLoad';

export type BrowseSection = 'ALL' | 'GENRES' | 'MOODS' | 'BUSINESS' | 'PLAYLISTS' | 'STATIONS';

type BrowseList = 'moods' | 'curatedPlaylists' | 'curatedStations';

export type BrowseState = {
  ownerUserId: string | null;
  section: BrowseSection;
  moods: Mood[];
  curatedPlaylists: PremadePlaylist[];
  curatedPlaylistsTotal?: number; // undefined until the last page is loaded
  curatedStations: PremadeStation[];
  curatedStationsTotal?: number;
  loadingMoods: boolean;
  loadingCuratedPlaylists: boolean;
  loadingMoreCuratedPlaylists: boolean;
  loadingCuratedStations: boolean;
  loadingMoreCuratedStations: boolean;
  loads: Loads<BrowseList>;
};
