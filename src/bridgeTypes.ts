// What page and host tell each other. Every record crosses as a copy of plain data.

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

/** A message carries the fields that changed. The host passes the track on as it came. */
export type MiniPlayerState<Track = unknown> = Partial<{
  language: string;
  currentTrack: Track | null;
  playing: boolean;
  /** It plays, but nothing is heard: a file or the network is awaited. */
  isSilent: boolean;
  isOffline: boolean;
  /** With the device that plays it in place of this computer. */
  zone: { id: string; device?: { brand: string }; online?: boolean } | null;
  /** 0 to 1. */
  volume: number;
  /** What unmuting goes back to. */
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

/** The item as the page handed it over, with what page and host note about the copy. */
export type OfflineMetadata = {
  [field: string]: unknown;
  /** Missing on copies made before owners were recorded. */
  _offlineUserId?: string;
  localCoverImage?: string;
  /** What the service held when the copy was made. */
  mediaHash?: string;
};

/** A track as the page handed it over; the host sets the three named fields. */
export type OfflineTrack = { [field: string]: unknown; id: string; file: string; localFile: string };

export type FailedTrack = { trackId: string | null; reason: string };

export type OfflineEntry = {
  status: OfflineEntryStatus;
  metadata: OfflineMetadata;
  /** In the order of the item; while it is downloading, as they arrive. */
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

/** What the host needs to ask the service by itself. */
export type OfflineOptions = { authToken?: string; apiBase?: string };

export type OfflineDownloadOptions = OfflineOptions & {
  /** Without it the service is told nothing. */
  userId?: string;
  /** What the service is told when it differs from the item itself. */
  mediaType?: string;
  mediaId?: string;
  /** For the page's own use. */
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
  /** Forgets so many of the user's plays, the oldest first. */
  clearPlayedTracksQueue(userId: string, count: number): Promise<true>;
};

type Unsubscribe = () => void;
/** Listeners get null in place of the platform's event, which would open the raw channel to the page. */
export type On<Values extends unknown[] = []> = (
  listener: (event: null, ...values: Values) => void,
) => Unsubscribe;

export type CreateKind = 'station' | 'playlist' | 'schedule';

export type DesktopPlaybackBridge = {
  setAuthState(state: DesktopAuthState): void;
  setPlaying(playing: boolean): void;
  setTrackState(state: DesktopTrackState): void;
  setLanguage(language: string): void;
  /** The status with which an address answers; null when nothing does. */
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
  /** Set by the host's bridge script before the page starts; a browser has none of them. */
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
