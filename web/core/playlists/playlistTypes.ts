import type { ViewMode } from '../listTypes';
import type { Loads } from '../store/followLoad';
import type { OutsideTrackMeta, Track, TrackSource } from '../tracks/trackTypes';

export type PlaylistVisibility = 'shared' | 'private';

export type PlaylistMetrics = {
  duration: number;
  genres: string[];
  maxBPM: number;
  minBPM: number;
  moods: string[];
};

type PlaylistBase = {
  _id: string;
  id: string;
  name: string;
  description: string;
  /** With the markup that some editors write: nobody sees it, and copies keep it. */
  servedDescription?: string;
  coverImage: string;
  coverImageLarge?: string;
  /** Of a copy on this computer. */
  localCoverImage?: string;
  coverColor?: string;
  hasCustomCover: boolean;
  metrics: PlaylistMetrics;
  shuffle: boolean;
  /** The pre-made playlist that this one was copied from. */
  preMadeOriginId?: string;
  /** Without an id nobody knows whose it is. */
  owner?: { _id?: string; company_name?: string };
  createdBy: string;
  __v: number;
};

export type Playlist = PlaylistBase & {
  type: 'PLAYLIST';
  /** Ids in play order. */
  tracks: string[];
  /** Place in `tracks` of the next track to play. */
  index: number;
  visibility: PlaylistVisibility;
  /** Ids of locations. */
  sharedWith?: string[];
  skipExplicit?: boolean;
};

export type PremadePlaylist = PlaylistBase & {
  type: 'PREMADE_PLAYLIST';
  skipExplicit: boolean;
  seasons: string[];
  businessType?: string;
  subBusinessType?: string;
  /** Only there when the playlist was asked for by its id. */
  tracks?: Track[];
};

/** A track of an outside catalogue that was asked for and cannot be played yet. */
export type WaitingTrack = { sourceId: string; meta?: Partial<OutsideTrackMeta> };

export type PlaylistTracks = { tracks: Track[]; waitingTracks: WaitingTrack[] };

export type PlaylistTrackEntry = {
  sourceId: string;
  source: TrackSource;
  meta?: OutsideTrackMeta;
};

export type SyncablePlaylist = {
  id: string;
  name: string;
  coverImage: string;
  ownerName: string;
  tracksCount: number;
};

export type ImportSource = 'spotify' | 'deezer';

export type ImportJobStatus = 'pending' | 'processing' | 'rate_limited' | 'done' | 'failed';

export type ImportCounts = {
  total?: number;
  /** Found in the catalogue. */
  internalTracks?: number;
  /** Waiting for a licence. */
  externalTracks?: number;
};

export type PlaylistImportJob = {
  _id: string;
  id: string;
  source: ImportSource;
  status: ImportJobStatus;
  result?: ImportCounts;
};

/** With `jobId` the import runs in the background; without it is done and these are its counts. */
export type PlaylistImportAnswer = ImportCounts & { jobId?: string };

/** A finished import, as the result dialog shows it. */
export type PlaylistImportResult = ImportCounts & { source: ImportSource; playlistId: string };

export type ShareLocation = {
  id: string;
  location_name: string;
  email: string;
  profilePicture?: string;
};

export type PlaylistState = {
  /** The one that the playlist page shows. */
  playlist: Playlist | PremadePlaylist | null;
  tracks: Track[];
  waitingTracks: WaitingTrack[];
  recommedations: Track[];
  loading: boolean;
  loadingRecommendations: boolean;
  order: string;
  view: ViewMode;
  searchTerm: string;
  searchResults: Track[];
  loadingSearchResults: boolean;
  loads: Loads<'playlist' | 'record' | 'tracks' | 'recommendations' | 'search'>;
};
