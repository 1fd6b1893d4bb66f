import type { PremadePlaylist } from '../playlists/playlistTypes';
import type { PremadeStation } from '../stations/stationTypes';
import type { Loads } from '../store/followLoad';

export type Season = {
  key: string;
  name?: string;
  isCurrent: boolean;
  startsOn?: { month: number; day: number }; // 1-12, 1-31
};

export type SeasonsState = {
  ownerUserId: string | null;
  seasons: Season[]; // nearest start first
  stationsBySeason: Record<string, PremadeStation[]>;
  playlistsBySeason: Record<string, PremadePlaylist[]>;
  loading: boolean;
  loaded: boolean;
  failed: ('stations' | 'playlists')[]; // what could not be loaded last time
  loads: Loads<'seasons'>;
};
