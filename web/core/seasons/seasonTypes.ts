import type { PremadePlaylist } from '../playlists/playlistTypes';
import type { LoadResults, RunningLoads } from '../runningLoads';
import type { PremadeStation } from '../stations/stationTypes';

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
  running: RunningLoads<'seasons'>;
  results: LoadResults<'stations' | 'playlists'>;
};
