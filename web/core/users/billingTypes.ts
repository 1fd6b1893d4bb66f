/** Money is in minor units (cents) everywhere in this file. */
export type SubscriptionItem = {
  amount?: number;
  unit_price: number;
  quantity?: number | string;
  metered_quantity?: number | string;
};

export type Coupon = {
  name: string;
  status: string;
  discountType: 'percentage' | 'fixed_amount';
  discountPercentage?: number;
  discountAmount?: number;
};

export type Subscription = {
  id: string;
  status: string;
  planId?: string;
  currency?: string;
  billing_period_unit: 'month' | 'year';
  subscription_items?: SubscriptionItem[];
  coupons?: Coupon[];
  /** Unix time in seconds. */
  current_term_end: number;
  due_invoices_count: number;
  total_dues: number;
  /** Date text, or Unix time in seconds. */
  due_since?: string | number;
};

export type BillingSubscriptions = {
  brandAdminSubscriptions?: Subscription[];
  locationSubscriptions?: { email: string; subscriptions?: Subscription[] }[];
  subscribedZones: number;
};

export type SubscriptionLevel = 'brand-admin' | 'location' | 'none';

export type SeatChangeAction = 'add' | 'remove';

/** A change of the number of paid zones; `quantity` is the number after it. */
export type SeatChange = {
  id: string;
  createdAt: string;
  action: SeatChangeAction;
  changeOption?: string;
  user?: { email: string };
  quantity: number;
};

export type BillingAddress = {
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
};

export type PricingPlan = {
  id: string;
  name: string;
  /** For one zone and one period; -1 means on request. */
  price: number;
  period: number;
  periodUnit: 'month' | 'year';
  currencyCode: 'GBP' | 'EUR' | 'USD' | 'CAD';
  status: string;
  description: string;
  invoiceName: string;
  enabledInPortal: boolean;
};
