import type { CompanyAddress } from '../locations/addressTypes';

export type UserRole = 'brand-admin' | 'location-admin' | 'location';

/** Most permissions only restrict location admins: see `permissions.ts`. */
export type Permission =
  | `${'station' | 'playlist' | 'schedule' | 'zone'}:${'create' | 'edit' | 'delete'}`
  | 'playlist:share'
  | 'playlist:explicit:override'
  | `track:${'like' | 'ban' | 'search' | 'explicit:play' | 'explicit:override'}`
  | 'premade-station:view'
  | 'premade-playlist:view'
  | 'crossfade:edit'
  | 'crossfade:reproduce'
  | 'ai:station-suggest'
  | `genre:${string}`;

type ZoneWord = 'zone' | 'device' | 'user';
type LocationWord = 'location' | 'user' | 'team';

/** What the account calls its zones and locations. */
export type LabelPreferences = { zone?: ZoneWord; location?: LocationWord };

/** Which tours the user has finished or closed. */
export type ProductTours = { web?: boolean; 'admin-dashboard'?: boolean };

export type User = {
  _id?: string;
  id?: string;
  email: string;
  first_name?: string;
  last_name?: string;
  company_name?: string;
  company_address?: CompanyAddress;
  brandName?: string | null;
  business_type?: string;
  sub_business_type?: string | null;
  role: UserRole;
  isBrandAdmin?: boolean;
  permissions?: Permission[];
  zones?: string[];
  language?: string;
  timezone?: string | null;
  /** Seconds; 0 is off. */
  crossFadeDuration?: number;
  labelPreferences?: LabelPreferences;
  genres?: string[] | null;
  bpmRange?: [number, number] | null;
  /** Ids of liked tracks. */
  love?: string[];
  profilePicture?: string;
  productTours?: ProductTours;
  subscriptionState?: string;
  subscriptionDueSince?: string | null;
  zoneBillingMode?: string;
  monthlyActiveZone?: number;
  monthlyActiveZoneMin?: number;
  monthlyActiveZoneMax?: number;
};

/** A session. The sign-in page and single sign-on leave out some of the optional fields. */
export type TokenData = {
  token: string;
  refreshToken: string;
  expiresAt: string | number;
  refreshTokenExpiresAt: string | number;
  role?: UserRole;
  subscriptionState?: string;
  locale?: string;
  redirectId?: string;
};

export type AuthState = {
  user: User | null;
  tokenData: TokenData | null;
  /** The user is being loaded or not yet known. */
  requesting: boolean;
  loggingOut: boolean;
  canHandlePreMadeStations: boolean;
  canHandlePreMadePlaylists: boolean;
  hasSuperAdmin: boolean;
  hasSuperAdminLoading: boolean;
};

export type LanguageState = {
  language: string;
  isModalOpen: boolean;
  /**
   * Set when the texts are loaded. Nothing reads it, but the change makes selectors with translated names run again.
   */
  shownLanguage?: string;
};
