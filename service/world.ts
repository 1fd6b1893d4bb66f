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
 * Stands at the start of every address of our own files (`${FILES_ORIGIN}/covers/<id>`, `${FILES_ORIGIN}/audio/<id>.wav`,
 * `${FILES_ORIGIN}/default.jpg`, `${FILES_ORIGIN}/mood_calm.jpg`); answers put the running service's origin in its place.
 */
export const FILES_ORIGIN = '{files}';

/** Ids grow with time, since "Date created" sorts by id text. `n` tells records of one second apart. */
export const makeId = (milliseconds: number, n: number): Id =>
  Math.floor(milliseconds / 1000)
    .toString(16)
    .padStart(8, '0') + n.toString(16).padStart(16, '0');

export type SeedName = 'location' | 'location-admin' | 'brand-admin' | 'reseller' | 'super-admin' | 'new';

/**
 * Everything the service knows: plain data, so that two worlds can be compared.
 * Maps are keyed by the record's `id` unless they say otherwise, and keep their order: it is the order of lists.
 */
export interface World {
  /** The world's time when it begins, in milliseconds; it runs on from there. Seeded dates lie before it. */
  startsAt: number;

  // People and places
  users: Map<Id, User>; // `love` = liked tracks; `zones` = ids of the zones they see
  accounts: Map<Id, Account>; // what a user's own record doesn't show, under the same id
  locations: Map<Id, StoredLocation>; // id = id of the location's own account
  invitations: Map<Id, StoredInvitation>;
  zones: Map<Id, StoredZone>;
  devices: Map<Id, StoredDevice>;

  // Music
  tracks: Map<Id, Track>;
  outsideTitles: Map<Id, OutsideTitle>; // found by search, not licensed
  playlists: Map<Id, StoredPlaylist>;
  stations: Map<Id, StoredStation>;
  schedules: Map<Id, StoredSchedule>;
  timeslots: Map<Id, StoredSlot>;
  premadeStations: Map<Id, PremadeStation>; // oldest first, as every Map here
  premadePlaylists: Map<Id, StoredPremadePlaylist>;

  // What happened, oldest first
  plays: Play[];
  events: StoredEvent[];
  imports: Map<Id, StoredImport>;
  offline: OfflineItem[];
  trackReports: { userId: Id; trackId: Id; reportType: string; reason?: string }[];

  // The rest of an account
  alerts: Map<Id, StoredAlert>;
  guides: Map<Id, OnboardingGuide>; // by user id; a missing one is made when asked for
  billing: Map<Id, Billing>; // by the id of the account that pays: see `brandId`

  // The same for everyone
  moods: Mood[];
  genres: GenreEntry[];
  businessTypes: BusinessType[];
  subBusinessTypes: (SubBusinessType & { businessType: string })[]; // `name` of its business type
  seasons: Season[];
  plans: Plan[];

  uploads: Map<Id, Upload>; // pictures that people sent, by the id in their address; empty at first
}

export interface Account {
  id: Id;
  seed?: SeedName; // its name for /control/session; seeded users with a name are listed on the sign-in page
  password: string;
  brandId?: Id; // the brand admin whose location this is; missing = pays for itself
  clients?: Client[]; // customers it may act as; missing = no reseller
  invitedClients?: string[]; // e-mail addresses; they become customers when they sign up
  isSuperAdmin: boolean; // its `clients` see no plan and billing tab
  subscriptionLevel: 'brand-admin' | 'location' | 'none';
  banned: Id[]; // track ids
  lists?: Record<Id, { index: number; shuffle: boolean }>; // of liked, banned and pre-made tracks
  locationPermissions?: Permission[]; // of a brand admin: what its location admins may do; missing = everything
  reviewInvites: string[]; // triggers that were sent
  hasSuggestion?: boolean; // for a station that is not saved yet
  deleteAccountAt?: Iso;
}

/** `id` = the customer's user id; names, picture and number of zones come from there. */
export type Client = Pick<
  ResellerClient,
  'id' | 'costPerZone' | 'revenuePerZone' | 'currency' | 'billingPeriodUnit'
>;

/** A brand with locations has one with `is_default`, whose id is the brand admin's own. */
export type StoredLocation = Omit<Location, 'zones'> & { brandId: Id };
export type StoredInvitation = LocationInvitation & { brandId: Id };

/** `ownerId` = the brand admin, or the user of a single location, who then also is `locationId`. */
export type StoredZone = Zone & { ownerId: Id };

/** `ownerId` as for zones. */
export type StoredDevice = StreamingDevice & {
  ownerId: Id;
  reachable: boolean; // false: its status and its zone say "online: false"
  volume: number; // 0..100
  player?: DevicePlayer; // missing = plays its zone's media from the first question on
};
export interface DevicePlayer {
  /** What its tracks come from: of a schedule, the music of the slot. */
  sourceId?: Id;
  tracks: Id[];
  at: number; // place in `tracks`
  isPlaying: boolean;
  positionMs: number; // at the time `since`
  since: number; // world time in milliseconds
  busyUntil: number; // "transitioning" until then
}

/** `ownerId` = who made it: a brand's location gets the brand admin's items through its zones' lists. */
export type StoredPlaylist = Playlist & {
  ownerId: Id;
  waitingTracks: WaitingTrack[];
  copiedFrom?: Id; // the playlist a super admin copied into this account
};
export type StoredStation = Omit<Station, 'userCreated'> & { ownerId: Id }; // `userCreated` depends on who asks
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
/** One that is "pending" or "processing" goes on by itself with the time since `startedAt`. */
export type StoredImport = ImportJob & {
  playlistId: Id;
  startedAt: number; // world time in milliseconds
  tracks: Id[]; // found in the catalogue; they join the playlist one by one
  waitingTracks: WaitingTrack[]; // not licensed; they follow
  arrived: number; // how many of both have joined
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
  subscriptions: BillingSubscriptions; // `subscribedZones` is counted when asked for
  seatChanges: SeatChange[]; // newest first
  address: BillingAddress;
  hasPortal: boolean;
}
export interface Upload {
  type: string; // "image/png"
  bytes: Uint8Array;
}

/** What `makeWorld` of worlds.ts takes. */
export interface WorldOptions {
  world: 'demo' | 'empty' | 'large';
  seed: number;
  now: number; // becomes `startsAt`
}

/** What a sound is made of. */
export type SoundParameters = Pick<Track, 'id' | 'duration' | 'bpm' | 'genres'>;
