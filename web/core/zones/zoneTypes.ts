export type MediaContextType = 'station' | 'playlist' | 'schedule' | 'premadeStation' | 'premadePlaylist';

/** What a zone or the player has to play. */
export type MediaContext = { type: MediaContextType; id: string };

/** The kinds of media that a zone keeps a list of allowed ids for. */
export type AuthorizedMediaType = 'station' | 'playlist' | 'schedule';
export type AuthorizedList = 'authorizedStations' | 'authorizedPlaylists' | 'authorizedSchedules';

export type DeviceKind = 'devodozu' | 'dudezid';
export type DeviceSource = 'devodoZu' | 'dudezid';

/** The zone's current track, as the page reports it to the service. */
export type DeviceTrackMetadata = {
  isLiked: false;
  isBanned: false;
  id: string;
  _id: string;
  url: string;
  title: string;
  /** Year of release. */
  date: number;
  /** Seconds. */
  duration: number;
  artist: string;
  description: string;
  artwork: string;
  isExplicit: boolean;
  isInstrumental: boolean;
};

/** What a device reports while it plays. `volume` runs from 0 to 100. */
export type LiveMetadata = { durationMs: number; positionMs: number; volume: number; state: string };

/** The service sends the fields of `DeviceTrackMetadata`, those of `LiveMetadata`, or some of both. */
export type PlayingMetadata = Partial<Omit<DeviceTrackMetadata, 'isLiked' | 'isBanned'> & LiveMetadata> & {
  isLiked?: boolean;
  isBanned?: boolean;
};

export type ZonePlaying = {
  track?: string;
  title?: string;
  artistName?: string;
  coverImage?: string;
  started?: string;
  /** "web", "mobile", the desktop build's tag, "sonos", "devodoZu", "dudezid" or "loxone". */
  source?: string;
  metadata?: PlayingMetadata | null;
};

export type ZoneCrossfade = { enabled?: boolean; crossFadeDuration?: number };

/** A hardware player. `brand` is its kind, in any letter case. */
export type StreamingDevice = {
  _id?: string;
  id?: string;
  name?: string;
  brand?: string;
  serialNumber?: string;
  serial_number?: string;
  serial?: string;
  deviceId?: string;
  device_id?: string;
};

export type StreamingDeviceLink = string | { _id?: string; id?: string; $oid?: string };

export type DeviceStatus = {
  online?: boolean;
  /** "playing", "transitioning", or any other text if the device doesn't play. */
  state?: string;
  playing?: ZonePlaying;
  crossfade?: ZoneCrossfade;
};

export type Zone = {
  _id: string;
  id: string;
  name: string;
  description?: string;
  /** Active zones are billed. */
  active: boolean;
  locationId?: string;
  locationName?: string;
  mediaToPlay?: MediaContext;
  /**
   * While `mediaToPlay` is unsent: the media that the service has instead, null if it has none. Otherwise undefined.
   */
  mediaAtService?: MediaContext | null;
  playing?: ZonePlaying;
  /** Missing means unknown, which counts as online. */
  online?: boolean;
  streamingDevice?: StreamingDeviceLink | null;
  hasStreamingDevice?: boolean;
  device?: StreamingDevice;
  /** Like `playing.source`, or the serial number of the device that plays the zone. */
  source?: string;
  authorizedStations?: string[];
  authorizedPlaylists?: string[];
  authorizedSchedules?: string[];
  /** Stopped playing a short time ago: shown as "Issues". */
  isZoneNewlyInactive?: boolean;
  isStreaming: boolean;
};

/** The fields that an edit of a zone may send. */
export type ZonePatch = Partial<Pick<Zone, 'name' | 'description' | 'mediaToPlay' | AuthorizedList>>;

export type ZoneCommand =
  | {
      type: 'refresh_content' | 'pause' | 'resume' | 'next' | 'previous' | 'stop';
      params: Record<string, never>;
    }
  /** A whole number from 0 to 100. */
  | { type: 'set_volume'; params: { volume: number } }
  | { type: 'set_crossfade'; params: { enabled: boolean; durationS: number } };

export type ZoneCommandType = ZoneCommand['type'];

/** An item that is already shown as allowed on a zone, while the request is pending. */
export type PendingAuthorization = { zoneId: string; list: AuthorizedList; id: string };

export type ZonesState = {
  ownerUserId: string | null;
  zones: Zone[];
  /** Stays false while known zones are reloaded. */
  loading: boolean;
  hasFailed: boolean;
  /** The zone that this application plays for, or whose device it commands. */
  currentZone: Zone | null;
  /**
   * The zone that the desktop application has left because of an outage. Afterwards the application returns there,
   * unless music plays or the user has chosen a zone. Until then this zone is persisted as the current one.
   */
  leftZoneId: string | null;
  streamingDevices: StreamingDevice[];
  streamingDevicesStatus: 'idle' | 'loading' | 'ready';
  /** The zones' lists of allowed items already contain these. */
  pendingAuthorizations: PendingAuthorization[];
};
