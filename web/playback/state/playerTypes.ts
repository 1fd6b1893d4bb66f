import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import type { Track } from '../../core/tracks/trackTypes';

/** `queueId` tells entries apart: the same track may be in the queue twice. */
export type QueuedTrack = Track & {
  queueId: number;
  /** Only set if the track follows a list of tracks: the zone's own media, with which the queue continues. */
  media?: MediaContext;
  /** The user has added this track: it stays when the queue is reloaded. */
  isAddedByHand?: boolean;
  /** Plays offline in place of the chosen music, which isn't downloaded. It is removed when the service is back. */
  isSubstitute?: boolean;
  /** For a track of a schedule: id of the media in the slot that it was requested for. */
  slotMediaId?: string;
};

export type RemoteCrossfade = { enabled: boolean; durationS: number };

/** What a play button asks for: media, or a list of tracks. */
export type PlayRequest = {
  mediaToPlay?: MediaContext;
  songs?: Track[];
  /** The track that was clicked. It plays even if the list has changed since. */
  track?: Track;
  /** Position of that track in the list, or of the track to start with. */
  index?: number;
};

export type StartedContext = {
  context: MediaContext | null;
  current: QueuedTrack | null;
  /** null: not loaded yet, for example because the service can't be reached. */
  queue: QueuedTrack[] | null;
  lastPlayedTracks: QueuedTrack[];
  /** `current` was already playing before the service responded. */
  playedInstantly?: boolean;
};

/** A zone that becomes the current one, and the track that it played last. */
export type ZoneTakeover = { zone: Zone; current: QueuedTrack | null };

/** What is known of a zone that a device plays. Missing fields stay as they are. `volume` runs from 0 to 1. */
export type ZonePlayback = {
  current?: Track | null;
  playing?: boolean;
  mediaToPlay?: MediaContext;
  currentTime?: number;
  volume?: number;
};

export type PlayerState = {
  /** Grows with each start, change of zone and sign-out. Operations that began before that are aborted. */
  startNumber: number;
  /** Music plays here, on a cast speaker or on the zone's device, or a schedule waits for its next slot. */
  playing: boolean;
  /** Whether music that is loading will play when it is ready: false after a pause. */
  playWhenReady: boolean;
  /** `playing`, but nothing has played for some seconds, for example because the track is still loading. */
  isStalled: boolean;
  muted: boolean;
  /** Seconds. */
  currentTime: number;
  /** Seconds; 0 is unknown. */
  duration: number;
  /** The play of the current track was reported to the service. */
  wasTracked: boolean;
  /** The report of the current track's play is pending. */
  sendingTrack: boolean;
  /** The station, playlist or schedule that plays; null for a list of tracks. */
  mediaToPlay: MediaContext | null;
  currentTrack: QueuedTrack | null;
  /** 0 to 1. */
  volume: number;
  /** 0 to 1: what "Unmute" restores. */
  lastNonZeroVolume: number;
  /** `performance.now()` when the user last changed the volume. */
  volumeMovedAt: number;
  /** The page's own volume, while the fields above hold that of a device. */
  pageVolume: Pick<PlayerState, 'volume' | 'muted' | 'lastNonZeroVolume'> | null;
  /** What plays after the current track. */
  queue: QueuedTrack[];
  /** More tracks are being requested, or will be when the service can be reached again. */
  isQueuePending: boolean;
  /** There is no next track yet: the player moves on as soon as one arrives. */
  isMovePending: boolean;
  /** Oldest first. */
  lastPlayedTracks: QueuedTrack[];
  /** Shuffled playlists play in cycles. These tracks were queued in the current cycle, or will be. */
  shuffleServedIds: string[];
  /** The tracks that were queued in the current cycle, in playing order: the next cycle repeats it. */
  shuffleCycle: Track[];
  /** The tracks that will be queued later in the current cycle. */
  shufflePending: Track[];
  /** A cast speaker plays in place of the page. */
  casting: boolean;
  loadingRecentlyPlayed: boolean;
  /** The zone that the player was last initialized for. */
  zoneId: string | null;
  /** A zone that the user left while its schedule waited for the next slot: it waits again when they return. */
  waitingZoneId: string | null;
  /** New music or the next track is loading. */
  loading: boolean;
  /** The track that is loading, if it is known. */
  loadingTrackId: string | null;
  crossfadeEnabled: boolean;
  /** Seconds. */
  crossfadeDuration: number;
  /** In the mini player: whether the user may like tracks. */
  canLikeTrack: boolean;
  /** In the mini player: whether the user may ban tracks. */
  canBanTrack: boolean;
  /** A device plays the current zone; the page only controls it. */
  remoteDeviceMode: boolean;
  /** The device of the current zone reports its position. */
  remoteLiveProgress: boolean;
  /** Whether the device of each zone is online; undefined until its status is loaded. */
  remoteDeviceOnlineByZoneId: Record<string, boolean | undefined>;
  /** The device is changing its track. */
  remoteDeviceTransitioning: boolean;
  /** The device's crossfade; null is unknown. */
  remoteCrossfade: RemoteCrossfade | null;
};
