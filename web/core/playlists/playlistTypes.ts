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
  /** The description with its HTML, if there is any. It isn't shown, but copies keep it. */
  servedDescription?: string;
  coverImage: string;
  coverImageLarge?: string;
  /** URL of a downloaded image. */
  localCoverImage?: string;
  coverColor?: string;
  hasCustomCover: boolean;
  metrics: PlaylistMetrics;
  shuffle: boolean;
  /** The pre-made playlist that this one was copied from. */
  preMadeOriginId?: string;
  /** Without an `_id` the owner is unknown. */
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
  /** Only set if the playlist was requested by its id. */
  tracks?: Track[];
};

/** A requested track of another catalogue that can't be played yet. */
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

/** With `jobId`, or without any counts, the import continues in the background. Otherwise it is finished. */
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
  /** Shown on the playlist's page. */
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
