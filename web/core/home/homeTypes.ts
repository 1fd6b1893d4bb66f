import type { ZoneEvent } from '../history/historyTypes';
import type { PremadePlaylist } from '../playlists/playlistTypes';
import type { PremadeStation } from '../stations/stationTypes';
import type { Loads } from '../store/followLoad';

export type HomeSection = 'ALL' | 'STATIONS' | 'PLAYLISTS' | 'SCHEDULES' | 'DOWNLOADED';

/** A card in the row "Recently played". */
export type RecentlyPlayedItem =
  | { type: 'STATION'; id: string; name: string; coverImage: string }
  | { type: 'PLAYLIST' | 'SCHEDULE'; id: string; _id: string; name: string; coverImage: string };

type HomeList = 'stationsForYou' | 'playlistsForYou' | 'recentlyPlayed';

export type HomeState = {
  ownerUserId: string | null;
  stationsForYou: PremadeStation[];
  playlistsForYou: PremadePlaylist[];
  recentlyPlayed: ZoneEvent[]; // newest first
  dismissedRecentlyPlayed: string[]; // "station:<id>"
  section: HomeSection;
  loadingStationsForYou: boolean;
  loadingPlaylistsForYou: boolean;
  loadingRecentlyPlayed: boolean;
  loads: Loads<HomeList>;
};
