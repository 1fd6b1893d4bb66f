import type {
  Alert,
  BillingAddress,
  BillingSubscriptions,
  BusinessType,
  GenreEntry,
  Id,
  ImportJob,
  Iso,
  Location,
  LocationInvitation,
  Mood,
  OnboardingGuide,
  OutsideTitle,
  Permission,
  Plan,
  Playlist,
  PremadePlaylist,
  PremadeStation,
  ResellerClient,
  Schedule,
  Season,
  SeatChange,
  Station,
  StreamingDevice,
  SubBusinessType,
  TimeSlot,
  Track,
  User,
  WaitingTrack,
  Zone,
  ZoneEvent,
} from './records';

/**
 * A placeholder in the URLs of the service's own files, such as `${FILES_ORIGIN}/covers/<id>`. Responses contain the
 * real origin instead.
 */
export const FILES_ORIGIN = '{files}';

/**
 * Newer records have greater ids, because the page sorts by id for "Date created". `n` distinguishes records of the
 * same second.
 */
export const makeId = (milliseconds: number, n: number): Id =>
  Math.floor(milliseconds / 1000)
    .toString(16)
    .padStart(8, '0') + n.toString(16).padStart(16, '0');

export type SeedName = 'location' | 'location-admin' | 'brand-admin' | 'reseller' | 'super-admin' | 'new';

/**
 * All data of the service, as plain data, so that two worlds can be compared. Unless noted otherwise, maps are keyed by
 * `id`, and the oldest record comes first.
 */
export interface World {
  /** The start of the world's clock in milliseconds. All seeded records are older. */
  startsAt: number;

  // People and places
  users: Map<Id, User>; // `love` = liked tracks; `zones` = ids of the user's zones
  accounts: Map<Id, Account>; // fields of a user that the API doesn't return; same id
  locations: Map<Id, StoredLocation>; // same id as the location's user
  invitations: Map<Id, StoredInvitation>;
  zones: Map<Id, StoredZone>;
  devices: Map<Id, StoredDevice>;

  // Music
  tracks: Map<Id, Track>;
  outsideTitles: Map<Id, OutsideTitle>; // tracks of other catalogues, which only search finds
  playlists: Map<Id, StoredPlaylist>;
  stations: Map<Id, StoredStation>;
  schedules: Map<Id, StoredSchedule>;
  timeslots: Map<Id, StoredSlot>;
  premadeStations: Map<Id, PremadeStation>; // the API lists the newest first
  premadePlaylists: Map<Id, StoredPremadePlaylist>;

  // What happened, oldest first
  plays: Play[];
  events: StoredEvent[];
  imports: Map<Id, StoredImport>;
  offline: OfflineItem[];
  trackReports: { userId: Id; trackId: Id; reportType: string; reason?: string }[];

  // Other data of an account
  alerts: Map<Id, StoredAlert>;
  guides: Map<Id, OnboardingGuide>; // by user id; created at the first request
  billing: Map<Id, Billing>; // by the id that `billedTo()` returns

  // The same for all users
  moods: Mood[];
  genres: GenreEntry[];
  businessTypes: BusinessType[];
  subBusinessTypes: (SubBusinessType & { businessType: string })[]; // `businessType` = `name` of the business type
  seasons: Season[];
  plans: Plan[];

  uploads: Map<Id, Upload>; // uploaded pictures, by the id in their URL
}

export interface Account {
  id: Id;
  seed?: SeedName; // short name for /control/session; the sign-in page lists only users with a short name
  password: string;
  brandId?: Id; // for a location of a brand: the id of the brand admin
  clients?: Client[]; // customers whom the user may impersonate; missing = not a reseller
  invitedClients?: string[]; // e-mail addresses; they become customers when they sign up
  isSuperAdmin: boolean; // may impersonate everybody; their `clients` can't see plan and billing
  subscriptionLevel: 'brand-admin' | 'location' | 'none';
  banned: Id[]; // track ids
  lists?: Record<Id, { index: number; shuffle: boolean }>; // by id: liked and banned tracks, pre-made playlists
  locationPermissions?: Permission[]; // of a brand admin: the permissions of its location admins; missing = all
  reviewInvites: string[]; // triggers of the review invitations that were sent
  hasSuggestion?: boolean; // a station was suggested, but none has been saved since
  deleteAccountAt?: Iso;
}

/** `id` is the customer's user id. Names, picture and number of zones come from the user. */
export type Client = Pick<
  ResellerClient,
  'id' | 'costPerZone' | 'revenuePerZone' | 'currency' | 'billingPeriodUnit'
>;

/** Each brand has a location with `is_default`, whose id is that of the brand admin. */
export type StoredLocation = Omit<Location, 'zones'> & { brandId: Id };
export type StoredInvitation = LocationInvitation & { brandId: Id };

/** `ownerId` is the id of the brand admin. For a single location it is the id of the user, the same as `locationId`. */
export type StoredZone = Zone & { ownerId: Id };

/** `ownerId` is the same as for zones. */
export type StoredDevice = StreamingDevice & {
  ownerId: Id;
  reachable: boolean; // false = the device is offline
  volume: number; // 0..100
  player?: DevicePlayer; // created by the first request
};
export interface DevicePlayer {
  /**
   * The id of the station or playlist that plays. For a schedule, this is the station or playlist of the current slot.
   */
  sourceId?: Id;
  tracks: Id[];
  at: number; // index in `tracks`
  isPlaying: boolean;
  positionMs: number; // position in the track at the time `since`
  since: number; // world time in milliseconds
  busyUntil: number; // the state is "transitioning" until this time
}

/**
 * `ownerId` is the user who created it. A brand's locations also get the brand admin's items that are allowed in their
 * zones.
 */
export type StoredPlaylist = Playlist & {
  ownerId: Id;
  waitingTracks: WaitingTrack[];
  copiedFrom?: Id; // the playlist that a super admin has copied into this account
};
export type StoredStation = Omit<Station, 'userCreated'> & { ownerId: Id }; // `userCreated` depends on the user
export type StoredSchedule = Schedule & { ownerId: Id };
export type StoredSlot = TimeSlot & { scheduleId: Id };
export type StoredPremadePlaylist = Omit<PremadePlaylist, 'tracks'> & { tracks: Id[] };

export interface Play {
  trackId: Id;
  userId: Id;
  zoneId?: Id; // missing = heard while offline
  source: string;
  playedAt: Iso;
}
type StoredEvent = ZoneEvent & { zoneId: Id };
/** While it is "pending" or "processing", its progress depends on the time since `startedAt`. */
export type StoredImport = ImportJob & {
  playlistId: Id;
  startedAt: number; // world time in milliseconds
  tracks: Id[]; // found in the catalogue, and added to the playlist one by one
  waitingTracks: WaitingTrack[]; // not licensed; added after `tracks`
  arrived: number; // how many tracks of both lists have been added
};
export interface OfflineItem {
  userId: Id;
  deviceId: string;
  mediaType: 'playlist' | 'station';
  mediaId: Id;
  tracks: Id[];
}
export type StoredAlert = Alert & { ownerId: Id };
export interface Billing {
  subscriptions: BillingSubscriptions; // `subscribedZones` is calculated for each response
  seatChanges: SeatChange[]; // newest first
  address: BillingAddress;
  hasPortal: boolean;
}
export interface Upload {
  type: string; // "image/png"
  bytes: Uint8Array;
}

/** The options of `makeWorld`. */
export interface WorldOptions {
  world: 'demo' | 'empty' | 'large';
  seed: number;
  now: number; // becomes `startsAt`
}

/** The fields that determine the sound of a track. */
export type SoundParameters = Pick<Track, 'id' | 'duration' | 'bpm' | 'genres'>;
