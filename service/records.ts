export type Id = string;
export type Iso = string; // date-time text, "2025-01-31T09:00:00.000Z"
export type Role = 'brand-admin' | 'location-admin' | 'location';

export interface TokenData {
  token: string;
  refreshToken: string;
  expiresAt: Iso;
  refreshTokenExpiresAt: Iso;
  role: Role;
  subscriptionState: string;
  locale: string; // language code
}

export type Permission =
  // only location admins may lack some of these
  | `${'station' | 'playlist' | 'schedule' | 'zone'}:${'create' | 'edit' | 'delete'}`
  | 'playlist:share'
  | 'playlist:explicit:override'
  | `track:${'like' | 'ban' | 'search' | 'explicit:play' | 'explicit:override'}`
  | 'premade-station:view'
  | 'premade-playlist:view'
  | 'crossfade:edit'
  | 'crossfade:reproduce'
  | 'ai:station-suggest'
  | 'genre:*'
  | `genre:${string}`; // GenreEntry.name

export interface CompanyAddress {
  street_house?: string;
  city?: string;
  zip_city?: string; // postal code
  country?: string; // name or two-letter code
  lat?: number | string;
  lng?: number | string; // numeric text allowed
}

export interface User {
  _id: Id;
  id: Id;
  email: string;
  first_name: string;
  last_name: string;
  company_name?: string;
  company_address?: CompanyAddress;
  brandName?: string | null; // for a location, the name of its brand
  business_type?: string; // BusinessType.name; old users: oldName
  sub_business_type?: string | null; // SubBusinessType.key
  role: Role;
  isBrandAdmin?: boolean; // true for role "brand-admin": the page then treats a missing crossFadeDuration as 0
  permissions: Permission[]; // brand admins and single locations need all: the page checks some for every role
  zones: Id[]; // first = active zone at sign-in
  language: string; // one of the page's SUPPORTED_LANGUAGES
  timezone?: string | null; // "Europe/Berlin"
  crossFadeDuration: number; // 0 (off) or 3..12 seconds
  labelPreferences?: { zone: 'zone' | 'device' | 'user'; location: 'location' | 'team' | 'user' };
  genres?: string[];
  bpmRange?: [number, number];
  love: Id[]; // liked track ids, same set as GET /liked
  profilePicture?: string;
  productTours?: { web?: boolean; 'admin-dashboard'?: boolean }; // a tour whose flag is missing opens by itself
  subscriptionState?: string; // "SUBSCRIBED" …
  subscriptionDueSince?: Iso | null; // with "SUBSCRIBED", a date means that a payment is overdue
  zoneBillingMode?: string; // with "per_monthly_active", the next three fields are used
  monthlyActiveZone?: number;
  monthlyActiveZoneMin?: number;
  monthlyActiveZoneMax?: number;
}

export interface MediaContext {
  type: 'station' | 'playlist' | 'schedule' | 'premadeStation' | 'premadePlaylist';
  id: Id;
}

export interface Zone {
  _id: Id;
  id: Id;
  name: string;
  description: string;
  active: boolean; // in use, and paid for
  locationId?: Id;
  locationName?: string;
  mediaToPlay?: MediaContext;
  playing?: ZonePlaying; // the last report; the zone counts as streaming for 30 min after `started` (sonos: 90 min)
  online?: boolean; // missing = unknown, counts as online
  crossfade?: ZoneCrossfade;
  streamingDevice?: Id; // the page also accepts {_id}, {id} and {$oid}
  hasStreamingDevice: boolean; // the page also needs it in the response of PATCH
  authorizedStations: Id[];
  authorizedPlaylists: Id[];
  authorizedSchedules: Id[]; // the page also accepts entries {id}
  isZoneNewlyInactive: boolean; // stopped playing recently: shown as "Issues"
}
export interface ZoneCrossfade {
  enabled: boolean;
  crossFadeDuration: number;
}
export interface ZonePlaying {
  track?: Id;
  title?: string;
  artistName?: string;
  coverImage?: string;
  started?: Iso;
  source: string; // "web" "mobile" <desktop tag> "sonos" "devodoZu" "dudezid" "loxone"
  metadata?: TrackMetadata | LiveMetadata; // LiveMetadata in zones with a device
}
export interface TrackMetadata {
  // sent by the page, and returned unchanged
  id: Id;
  _id: Id;
  url: string;
  title: string;
  description: string;
  artist: string;
  artwork: string;
  date: number /* release year */;
  duration: number /* s */;
  isLiked: false;
  isBanned: false;
  isExplicit: boolean;
  isInstrumental: boolean;
}
export interface LiveMetadata {
  durationMs: number;
  positionMs: number;
  volume: number /* 0..100 */;
  state: string;
}

export interface StreamingDevice {
  _id: Id;
  id: Id;
  name: string;
  serialNumber: string; // the page also accepts serial_number, serial, deviceId and device_id
  brand: string; // "dudezid" (all commands, live status) or "devodozu" (only refresh_content); upper or lower case
}
// If a status has a `state`, a `durationMs`, `online: false` or the source "dudezid", the page uses it as the device's
// live state. Other devices only report which track has started.
export interface DeviceStatus {
  online: boolean;
  state: string; // "playing", "transitioning", anything else = not playing
  playing?: ZonePlaying;
  crossfade?: ZoneCrossfade;
}

export interface Location {
  _id: Id;
  id: Id; // Zone.locationId refers to it
  location_name: string;
  description?: string;
  email: string; // e-mail of the location's user, also in the location's billing entry
  is_default: boolean; // the page hides the default location
  permissions: Permission[];
  company_address?: CompanyAddress;
  zones?: Zone[]; // only in the response of POST /locations
}
export interface LocationInvitation {
  _id: Id;
  inviteeEmail: string;
  createdAt: Iso;
  expiresAt: Iso;
}

export interface TargetGroup {
  ageGroup: ('18-24' | '25-34' | '35-49' | '50-64' | '65-80')[];
  ageRange?: { start: number; end: number }; // used only when ageGroup is empty
  gender: 'man' | 'woman' | 'manWoman';
  styles: ('mainstream' | 'trendy' | 'alternative')[];
}
export interface Station {
  _id: Id;
  id: Id;
  name: string;
  description: string;
  coverImage: string;
  hasCustomCover: boolean;
  coverColor?: string;
  targetGroup: TargetGroup;
  bpmRange: [number, number];
  genres: string[];
  languages: string[]; // "english" "french" "german" "latino" "italian"
  instrumentalOnly: boolean;
  preMadeOriginId?: Id; // the pre-made station that this is a copy of
  playlist?: Id | null; // its tracks influence what the station plays
  createdBy: string; // creator's e-mail or full name, compared with the user's
  userCreated: boolean; // created by the signed-in user; false for the brand's stations
  createdAt: Iso;
  updatedAt: Iso;
}
export interface PremadeStation extends Station {
  area?: string;
  timing?: string;
  businessType: string;
  subBusinessType?: string; // SubBusinessType.key
  seasons: string[];
  isSeasonal?: boolean;
}

export interface Playlist {
  _id: Id;
  id: Id;
  name: string;
  description: string; // description may hold HTML
  coverImage: string;
  coverImageLarge?: string;
  coverColor?: string;
  hasCustomCover: boolean;
  tracks: Id[]; // in play order, catalogue tracks only
  index: number; // place in `tracks` of the next track to serve
  shuffle: boolean;
  skipExplicit?: boolean;
  visibility: 'shared' | 'private';
  sharedWith: Id[]; // location ids
  // calculated from its tracks, for recommendations and search results
  metrics: { duration: number; genres: string[]; moods: string[]; minBPM: number; maxBPM: number };
  preMadeOriginId?: Id;
  createdBy: string;
  owner?: { _id: Id; company_name: string };
  __v: number;
}
export interface PremadePlaylist extends Omit<Playlist, 'tracks' | 'index' | 'visibility' | 'sharedWith'> {
  businessType?: string;
  subBusinessType?: string;
  seasons: string[];
  tracks?: Track[]; // full records, only in GET /pre-mades/playlists/:id
}

export interface Track {
  _id: Id;
  id: Id;
  title: string;
  artistName: string;
  duration: number /* s */;
  bpm: number;
  coverImage: string;
  file: string;
  url?: string; // the page plays `url` or, without it, `file`
  genres: string[];
  genreTags: string[]; // genres, and also "explicit" and "instrumental"
  languages: string[];
  styles: string[];
  releaseYear: number;
  isExplicit: boolean;
  isInstrumental: boolean;
  isCertified: boolean;
  source: 'internal';
  isrc?: string;
}
// A track of another catalogue, only in search results. Its id has 22 letters and digits; previews need its `isrc`.
// All tracks in search results may have `artist` and `genresTags` instead of `artistName` and `genreTags`.
export interface OutsideTitle extends Omit<Track, 'source' | 'file'> {
  source: string; // "spotify" …
}
export interface WaitingTrack {
  // requested by a user, but not licensed yet
  sourceId: string;
  meta: { title: string; artist: string; coverImage: string; releaseYear: string };
}
export interface PlayedTrack extends Track {
  playedAt: Iso;
}
export interface TrackPreview {
  isrc: string;
  url: string;
  available_preview: boolean;
}

export interface Schedule {
  _id: Id;
  id: Id;
  name: string;
  description: string;
  createdBy: string;
  __v: number;
}
export interface TimeSlot {
  _id: Id;
  id: Id;
  station: Id | null;
  playlist: Id | null; // either station or playlist is set, never both
  days: string[]; // "monday" … "sunday"
  timeSlot: { timezone: string; start: { hour: string }; end: { hour: string } }; // "HH:mm:ss"; end <= start: next day
}

export interface ZoneEvent {
  _id: Id;
  type: 'station' | 'playlist' | 'schedule';
  media: Id;
  name: string;
  coverImage: string;
  date: Iso;
}
export interface DaySummary {
  date: string /* YYYY-MM-DD */;
  playCount: number;
  timePlayed: { hours: number; minutes: number };
}

export interface ImportJob {
  _id: Id;
  id: Id;
  source: 'spotify' | 'deezer';
  status: 'pending' | 'processing' | 'rate_limited' | 'done' | 'failed';
  result?: { total?: number; internalTracks?: number; externalTracks?: number }; // external = waiting for a license
}
export interface OfflineContentRecord {
  mediaId: { _id: Id };
  mediaType: 'playlist' | 'station';
  mediaHash: string;
}

export interface Alert {
  id: Id;
  type: 'stop-playing-zones';
  channels: ('email' | 'slack')[];
  daysOfWeek: number[]; // 0 = Sunday
  slackHooks: string[];
}
export interface OnboardingGuide {
  dismissed: boolean;
  steps: { id: GuideStepId; completed: boolean; dismissed: boolean }[];
}
export type GuideStepId =
  | 'setup_complete'
  | 'play_music'
  | 'create_ai_station'
  | 'import_playlist'
  | 'create_playlist'
  | 'create_schedule'
  | 'explicit_configured'
  | 'get_app'
  | 'download_offline'
  | 'invite_colleague';

// Enumerations. `name` is the key of the page's translations.
export interface Mood {
  name: string;
  bpmRange: number[];
  images: { default: string };
}
export interface GenreEntry {
  name: string;
  imageJpg?: string;
  imageWebp?: string;
} // other records refer to a genre by its name
export interface BusinessType {
  name: string;
  oldName?: string;
  key?: string;
  image: string;
  genres: string[];
}
export interface SubBusinessType {
  id: Id;
  key: string;
  translations: { en: string; [language: string]: string };
  active: boolean; // the page also accepts isActive
}
export interface Season {
  key: string;
  name: string;
  isCurrent: boolean;
  startsOn: { month: number; day: number };
} // month 1-12, day 1-31

// Billing. Amounts are in cents; only those of resellers are in euros, dollars or pounds.
export interface BillingSubscriptions {
  brandAdminSubscriptions: Subscription[];
  locationSubscriptions: { email: string; subscriptions: Subscription[] }[];
  subscribedZones: number;
}
export interface Subscription {
  id: string;
  status: string; // "active", "cancelled" …
  planId: string;
  currency: string;
  billing_period_unit: 'month' | 'year';
  subscription_items: {
    amount?: number;
    unit_price: number;
    quantity?: number | string;
    metered_quantity?: number | string;
  }[];
  coupons: {
    name: string;
    status: string /* only "active" coupons count */;
    discountType: 'percentage' | 'fixed_amount';
    discountPercentage?: number;
    discountAmount?: number;
  }[];
  current_term_end: number; // Unix time in seconds
  due_invoices_count: number;
  total_dues: number;
  due_since?: Iso;
}
export interface SeatChange {
  id: Id;
  createdAt: Iso;
  action: 'add' | 'remove';
  changeOption?: string;
  user?: { email: string };
  quantity: number; // zones after the change
}
export interface BillingAddress {
  // all text, all optional; country = ISO code
  first_name?: string;
  last_name?: string;
  company?: string;
  line1?: string;
  line2?: string;
  line3?: string;
  city?: string;
  state?: string;
  zip?: string;
  country?: string;
}
export interface Plan {
  id: string; // contains "meadow", "summit" or "harbor"; the page only offers yearly plans with a "1" in their id
  name: string; // starts with "Meadow", "Summit" or "Harbor"
  price: number; // per zone and period; -1 = on request
  period: number;
  periodUnit: 'month' | 'year';
  currencyCode: 'GBP' | 'EUR' | 'USD' | 'CAD';
  status: string;
  description: string;
  invoiceName: string;
  enabledInPortal: boolean;
}

export interface ResellerClient {
  _id: Id;
  id: Id;
  email: string;
  first_name?: string;
  last_name?: string;
  company_name?: string;
  profilePicture?: string;
  zonesCount: number;
  costPerZone: number;
  revenuePerZone?: number;
  currency?: string;
  billingPeriodUnit?: 'monthly' | 'yearly';
}
export interface ResellerSummary {
  totalZones: number;
  totalCost: number;
  totalRevenue: number;
  marginAmount: number;
  marginPercent: number;
}
