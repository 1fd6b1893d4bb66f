import type { Permission } from '../auth/authTypes';
import type { OrderDirection } from '../listTypes';
import type { Loads } from '../store/followLoad';
import type { Zone } from '../zones/zoneTypes';
import type { CompanyAddress } from './addressTypes';

/** A location from the service. It may have more fields than these. */
export type LocationRecord = {
  _id: string;
  id: string;
  location_name: string;
  description?: string;
  email: string; // of the location's own account; `LocationPaymentStatus` uses it as key
  is_default: boolean;
  permissions: Permission[];
  company_address?: CompanyAddress;
};

export type Location = LocationRecord & { zones: Zone[]; zonesUsed: number };

/** Response to a new location: the zones that were created with it. */
export type CreatedLocation = { zones?: { _id?: string; id?: string }[] };

export type LocationChanges = {
  location_name: string;
  description?: string;
  company_address: CompanyAddress;
};

export type NewLocation = LocationChanges & {
  email: string;
  password: string;
  accept_receive_info: true;
  accept_tos: true;
  first_name: string;
  last_name: string;
};

export type LocationInvitation = {
  _id: string;
  inviteeEmail: string;
  createdAt: string;
  expiresAt: string; // in the past: expired
};

export type InvitationAction = 'cancel' | 'resend';

export type PaymentStatus = {
  hasUnpaidInvoices: boolean;
  dueInvoicesCount: number;
  isCancelled: boolean;
};

/** By the location's e-mail; only locations that owe something or were cancelled have an entry. */
export type LocationPaymentStatus = Record<string, PaymentStatus>;

export type LocationOrder = 'id' | 'name' | 'zones' | 'status';

/** An empty string means that there is no filter. */
export type LocationFilters = {
  search: string;
  status: string; // "streaming", "issues", "offline"
  source: string;
  subscription: string; // "subscribed", "unsubscribed"
  paymentDue: string;
};

export type LocationsState = LocationFilters & {
  locations: Location[];
  clocks: Record<string, string>; // time zones by location id, if the address tells them
  loading: boolean;
  paymentStatus: LocationPaymentStatus;
  paymentStatusLoading: boolean;
  paymentStatusUserId: string | null; // the user whose payment status was loaded last
  currentLocation: LocationRecord | null;
  pendingInvitations: LocationInvitation[];
  pendingInvitationsLoading: boolean;
  pendingInvitationsLoaded: boolean; // also true after a failure
  pendingInvitationsActionById: Record<string, InvitationAction>;
  orderBy: LocationOrder;
  orderDirection: OrderDirection;
  loads: Loads<'locations' | 'location' | 'paymentStatus' | 'invitations'>;
};
