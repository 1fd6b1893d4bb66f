import type { Permission } from '../auth/authTypes';
import type { Loads } from '../store/followLoad';

/** A customer whom a reseller or super admin may impersonate. */
export type ResellerClient = {
  _id?: string;
  id?: string;
  email: string;
  first_name?: string;
  last_name?: string;
  company_name?: string;
  profilePicture?: string;
  zonesCount?: number;
  costPerZone?: number;
  revenuePerZone?: number;
  currency?: string;
  billingPeriodUnit?: 'monthly' | 'yearly';
};

export type ResellerSummary = {
  totalZones: number;
  totalCost: number;
  totalRevenue: number;
  marginAmount: number;
  marginPercent: number;
};

export type UsersState = {
  users: ResellerClient[];
  resellerSummary: ResellerSummary | null;
  loading: boolean;
  resellerSummaryLoading: boolean;
  loads: Loads<'users' | 'resellerSummary'>;
};

/** What the account's location admins may do. */
export type PermissionsState = {
  permissions: Permission[];
  loading: boolean;
  readOnly: boolean;
  /** True if `permissions` are the service's list, and not just the user's own. */
  isLoaded?: boolean;
};
