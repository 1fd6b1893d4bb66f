import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import type { Track } from '../../core/tracks/trackTypes';

/** `queueId` tells entries apart: the same track may stand in the queue twice. */
export type QueuedTrack = Track & {
  queueId: number;
  /** Where the zone's own music follows a list of songs: what it plays as. */
  media?: MediaContext;
  /** Somebody put it into the queue, and it stays there when that is renewed. */
  isAddedByHand?: boolean;
  /** Other music than was chosen, because that isn't kept: it gives way as soon as there is a network. */
  isFromDisk?: boolean;
  /** From a schedule: what the slot names that it was asked for. */
  slotMediaId?: string;
};

export type RemoteCrossfade = { enabled: boolean; durationS: number };

/** What a play button asks for: media, or a list of tracks. */
export type PlayRequest = {
  mediaToPlay?: MediaContext;
  songs?: Track[];
  /** The one that was pressed. It is what plays, wherever the list has it by now. */
  track?: Track;
  /** The place of that one, or of another to begin with. */
  index?: number;
};

export type StartedContext = {
  context: MediaContext | null;
  current: QueuedTrack | null;
  /** null: the service could not be asked. */
  queue: QueuedTrack[] | null;
  lastPlayedTracks: QueuedTrack[];
  /** The track has been sounding since before the service was asked. */
  playedInstantly?: boolean;
};

/** What a zone was playing when the player came to it. */
export type ZoneTakeover = { zone: Zone; current: QueuedTrack | null };

/** State of a zone that plays elsewhere; what is missing stays as it is. `volume` runs from 0 to 1. */
export type ZonePlayback = {
  current?: Track | null;
  playing?: boolean;
  mediaToPlay?: MediaContext;
  currentTime?: number;
  volume?: number;
};

export type PlayerState = {
  /** Raised by every start, initialisation and sign-out: what was asked for before is not wanted any more. */
  startNumber: number;
  playing: boolean;
  /** It plays, but nothing has been heard for seconds. */
  isSilent: boolean;
  muted: boolean;
  currentTime: number;
  duration: number;
  wasTracked: boolean;
  sendingTrack: boolean;
  mediaToPlay: MediaContext | null;
  currentTrack: QueuedTrack | null;
  volume: number;
  lastNonZeroVolume: number;
  /** When the user last moved the volume, by the clock of the page. */
  volumeMovedAt: number;
  /** The page's own, while the volume above is that of a device. */
  pageVolume: Pick<PlayerState, 'volume' | 'muted' | 'lastNonZeroVolume'> | null;
  queue: QueuedTrack[];
  /** More is to come: the service is being asked, or could not be asked so far. */
  isQueueAwaited: boolean;
  lastPlayedTracks: QueuedTrack[];
  shuffleServedIds: string[];
  shuffleCycle: Track[];
  shufflePending: Track[];
  casting: boolean;
  /** Next was asked for, or a schedule is silent: the first song that comes is played. */
  isNextAwaited: boolean;
  loadingRecentlyPlayed: boolean;
  /** The zone that it stands for. */
  zoneId: string | null;
  /** The one whose schedule was silent when another was chosen: there it goes on waiting. */
  waitingZoneId: string | null;
  loading: boolean;
  loadingTrackId: string | null;
  /** Paused after the last track was asked for: what is still being loaded then stays silent. */
  pausedWhileLoading: boolean;
  crossfadeEnabled: boolean;
  crossfadeDuration: number;
  canLikeTrack: boolean;
  canBanTrack: boolean;
  remoteDeviceMode: boolean;
  remoteLiveProgress: boolean;
  remoteDeviceOnlineByZoneId: Record<string, boolean | undefined>;
  remoteDeviceTransitioning: boolean;
  remoteCrossfade: RemoteCrossfade | null;
};
