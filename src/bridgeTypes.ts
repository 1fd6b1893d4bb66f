// Messages between the page and the host. They are copied, so they can only hold plain data.

export type DesktopAuthState = {
  loggedIn: boolean;
  role: string | null;
  permissions: string[];
  isBrandAdmin: boolean;
};

export type DesktopTrackState = {
  hasCurrentTrack: boolean;
  hasNextTrack: boolean;
  hasPreviousTrack: boolean;
};

/** Missing fields have not changed. The host forwards the track without reading it. */
export type MiniPlayerState<Track = unknown> = Partial<{
  language: string;
  currentTrack: Track | null;
  playing: boolean;
  /** Playback has stalled: the page waits for the file or the network. */
  isStalled: boolean;
  isOffline: boolean;
  /** `device` is set if a device plays the zone's music instead of this computer. */
  zone: { id: string; device?: { brand: string }; online?: boolean } | null;
  /** 0 to 1. */
  volume: number;
  /** The volume after unmuting. */
  lastNonZeroVolume: number;
  currentTime: number;
  duration: number;
  hasNext: boolean;
  hasPrevious: boolean;
  canLikeTrack: boolean;
  canBanTrack: boolean;
  isTrackLiked: boolean;
  isTrackBanned: boolean;
}>;

export type OfflineType = 'playlist' | 'station';
export type OfflineEntryStatus = 'downloading' | 'downloaded' | 'error';

/** The playlist or station as the page sent it, with fields that page and host add for the offline copy. */
export type OfflineMetadata = {
  [field: string]: unknown;
  /** Missing in copies from versions that didn't save the owner. */
  _offlineUserId?: string;
  localCoverImage?: string;
  /** The service's hash of the item when the copy was made. */
  mediaHash?: string;
};

/** A track as the page sent it; the host sets the three named fields. */
export type OfflineTrack = { [field: string]: unknown; id: string; file: string; localFile: string };

export type FailedTrack = { trackId: string | null; reason: string };

export type OfflineEntry = {
  status: OfflineEntryStatus;
  metadata: OfflineMetadata;
  /** In the item's order. During a download, only the finished tracks. */
  tracks: OfflineTrack[];
  failedTracks: FailedTrack[];
  totalTracks: number;
  downloadedTracksCount: number;
  /** 0 to 100. */
  downloadProgress: number;
};

export type OfflineManifests = {
  playlists: Record<string, OfflineEntry>;
  stations: Record<string, OfflineEntry>;
};

/** For the host's own requests to the service. */
export type OfflineOptions = { authToken?: string; apiBase?: string };

export type OfflineDownloadOptions = OfflineOptions & {
  /** Without it, the download isn't reported to the service. */
  userId?: string;
  /** Reported to the service instead of the item's own type and id. */
  mediaType?: string;
  mediaId?: string;
  /** Not used by the host. */
  maxTracks?: number;
};

export type OfflineManagerBridge = {
  getManifests(): Promise<OfflineManifests>;
  downloadItem(
    type: OfflineType,
    item: object,
    tracks: readonly object[],
    options?: OfflineDownloadOptions,
  ): Promise<{ success: true; itemId: string }>;
  removeTrackFromItem(
    type: OfflineType,
    itemId: string,
    trackId: string,
    options?: OfflineDownloadOptions,
  ): Promise<boolean>;
  updateItemMetadata(type: OfflineType, itemId: string, metadataPatch?: object): Promise<boolean>;
  cancelDownload(
    type: OfflineType,
    itemId: string,
  ): Promise<{ success: true; itemId: string } | { success: false; message: string }>;
  deleteItem(type: OfflineType, itemId: string, options?: OfflineDownloadOptions): Promise<boolean>;
  checkDownloaded(type: OfflineType, itemId: string): Promise<OfflineEntryStatus | null>;
  enqueuePlayedTrack(trackId: string, userId: string): Promise<true>;
  getPlayedTracksQueue(userId: string): Promise<string[]>;
  /** Removes the user's `count` oldest plays. */
  clearPlayedTracksQueue(userId: string, count: number): Promise<true>;
};

type Unsubscribe = () => void;
/** Listeners get null instead of Electron's event, which would give the page access to all channels. */
export type On<Values extends unknown[] = []> = (
  listener: (event: null, ...values: Values) => void,
) => Unsubscribe;

export type CreateKind = 'station' | 'playlist' | 'schedule';

export type DesktopPlaybackBridge = {
  setAuthState(state: DesktopAuthState): void;
  setPlaying(playing: boolean): void;
  setTrackState(state: DesktopTrackState): void;
  setLanguage(language: string): void;
  /** The HTTP status of the response, or null if none comes in time. */
  findStatus(url: string, timeoutMs: number): Promise<number | null>;
  onPlayPause: On;
  onNext: On;
  onPrevious: On;
  onVolumeUp: On;
  onVolumeDown: On;
  onSeekForward: On;
  onSeekBackward: On;
  onToggleQueue: On;
  onNavigate: On<[path: string, kind: 'navigate' | CreateKind]>;
  onLogout: On;
  onMiniCmd: On<[command: MiniPlayerCommand, ...values: unknown[]]>;
  onMiniOpened: On;
  removeAllListeners(): void;
};

export type MiniPlayerCommand =
  | 'play-pause'
  | 'next'
  | 'previous'
  | 'volume'
  | 'seek'
  | 'like'
  | 'unlike'
  | 'ban'
  | 'unban';

export type MiniPlayerBridge = {
  open(): void;
  close(): void;
  isOpen(): Promise<boolean>;
  syncState(state: MiniPlayerState): void;
  onState: On<[state: MiniPlayerState]>;
  onClosed: On;
  ready(): void;
  playPause(): void;
  next(): void;
  previous(): void;
  setVolume(volume: number): void;
  seek(seconds: number): void;
  likeTrack(trackId: string): void;
  unlikeTrack(trackId: string): void;
  banTrack(trackId: string): void;
  unbanTrack(trackId: string): void;
  removeListeners(): void;
};

declare global {
  /** Set by preload.ts before the page's first script; missing in browsers. */
  interface Window {
    readonly IN_DESKTOP_ENV?: boolean;
    readonly IN_DESKTOP_DEV?: boolean;
    readonly IS_MAC?: boolean;
    readonly IS_WINDOWS?: boolean;
    readonly IS_MAS?: boolean;
    readonly RENDERER_READY?: boolean;
    readonly desktopPlayback?: DesktopPlaybackBridge;
    readonly miniPlayer?: MiniPlayerBridge;
    readonly offlineManager?: OfflineManagerBridge;
  }
}
