/*
 * Adds up an account's subscriptions into monthly and yearly amounts, plan names, discounts and
 * the next billing date. The number of zones is settled first, from the user's active zones or
 * from the billing data, because quantities and prices depend on it. Each subscription is then
 * reduced to a monthly part: items give a gross amount, active coupons lower it, and yearly
 * amounts are divided by 12. The totals are sums over these parts. Nothing is stored between
 * calls, and the inputs are not changed.
 */
import type { User } from '../../core/auth/authTypes';
import type {
  BillingSubscriptions,
  Coupon,
  Subscription,
  SubscriptionItem,
} from '../../core/users/billingTypes';
import { planNameFromPlanId } from '../plans/planTiers';

type MonthlyActiveZones = Pick<
  User,
  'zoneBillingMode' | 'monthlyActiveZone' | 'monthlyActiveZoneMin' | 'monthlyActiveZoneMax'
>;

export type ActiveDiscount = Pick<Coupon, 'name' | 'discountType' | 'discountAmount'> & {
  /** In percent of the price, also if the discount is a fixed amount. */
  discountPercentage: number;
};

/** Amounts are in minor units, such as cents. */
export type BillingSummary = {
  numberOfSubscribedLocations: number;
  subscribedPlans: Subscription['billing_period_unit'][];
  planNames: string[];
  monthlyFeePerSeat: number;
  monthlyTotalFee: number;
  yearlyFeePerZone: number;
  currency: string | undefined;
  activeDiscounts: ActiveDiscount[];
  /** Unix time in seconds. */
  nextBillingDate: number | undefined;
  /**
   * Per month like the fees, so 1200 off a yearly subscription counts as 100 here.
   */
  totalDiscountAmount: number;
};

export const isBilledByActiveZones = (user: MonthlyActiveZones | null | undefined) =>
  user?.zoneBillingMode === 'per_monthly_active';

/** The active zones of the month, within the limits of the contract. */
export function clampMonthlyActiveZones(user: MonthlyActiveZones): number {
  const { monthlyActiveZone = 0, monthlyActiveZoneMin = 0, monthlyActiveZoneMax = 0 } = user;
  // With a minimum of 5 and a maximum of 10, 3 active zones count as 5 and 12 count as 10. A
  // maximum of 0 means no upper limit. The maximum is applied last, so it wins if it is below the
  // minimum.
  const count = Math.max(monthlyActiveZone, monthlyActiveZoneMin);
  return monthlyActiveZoneMax > 0 ? Math.min(count, monthlyActiveZoneMax) : count;
}

/** The service sends some numbers as strings. */
const readCount = (value: number | string | undefined) => {
  // "3" becomes 3, while a missing, negative or non-numeric value becomes 0, so callers can use
  // `||` to go on to the next source.
  const count = Number(value ?? 0);
  return Number.isFinite(count) && count > 0 ? count : 0;
};

/**
 * The item's own quantity comes first, then the zones of the account, then the metered quantity. A
 * 0 counts as missing at each step: quantity 0 with 4 zones gives 4.
 */
export const billableQuantity = ({ quantity, metered_quantity }: SubscriptionItem, zones = 0) =>
  readCount(quantity) || Math.max(zones, 0) || readCount(metered_quantity);

const isActive = ({ status }: { status: string }) => status === 'active';
const sum = <T>(items: readonly T[], valueOf: (item: T) => number) =>
  items.reduce((total, item) => total + valueOf(item), 0);

/**
 * Works as a reducer, so each coupon applies to what the one before it left. From 100, 10 percent
 * and then a fixed 20 leave 70, but the other order leaves 72. A fixed amount can't push the price
 * below 0.
 */
const applyCoupon = (amount: number, { discountType, discountPercentage = 0, discountAmount = 0 }: Coupon) =>
  discountType === 'percentage'
    ? amount * (1 - discountPercentage / 100)
    : Math.max(amount - discountAmount, 0);

/** Sums up the brand's subscriptions. `user` only matters if the account is billed by active zones. */
export function summarizeSubscriptions(
  data: BillingSubscriptions,
  user?: MonthlyActiveZones | null,
): BillingSummary {
  // Stays `undefined` unless the account is billed by active zones. The price below relies on
  // this: a count of 0 zones must still replace the item's quantity there.
  const activeZones = user && isBilledByActiveZones(user) ? clampMonthlyActiveZones(user) : undefined;
  const zones = activeZones ?? data.subscribedZones;
  const all = data.brandAdminSubscriptions ?? [];
  // If no subscription is active, all of them are summed up, so that the summary still has plans
  // and amounts. The next billing date stays `undefined` in that case.
  const considered = all.some(isActive) ? all.filter(isActive) : all;

  const parts = considered.map(subscription => {
    const { subscription_items: items = [], coupons = [], billing_period_unit: unit } = subscription;
    const quantity = sum(items, item => billableQuantity(item, zones));
    // An amount that is a finite number is taken as it is. Otherwise the unit price is multiplied,
    // by the active zones if the account is billed by them.
    const gross = sum(items, item =>
      Number.isFinite(item.amount)
        ? Number(item.amount)
        : item.unit_price * (activeZones ?? billableQuantity(item, zones)),
    );
    const discounts = coupons.filter(isActive);
    const net = discounts.reduce(applyCoupon, gross);
    const months = unit === 'year' ? 12 : 1;
    // Only used to express fixed discounts in percent. It takes the first item's unit price for
    // the quantity of all items.
    const base = (items[0]?.unit_price ?? 0) * quantity;
    return {
      quantity,
      monthlyAmount: net / months,
      monthlyDiscount: Math.max(gross - net, 0) / months,
      discounts: discounts.map(coupon => toActiveDiscount(coupon, base)),
    };
  });

  const monthlyTotalFee = sum(parts, part => part.monthlyAmount);
  // Without a zone count, the quantities of the subscriptions stand in for it. If both are 0, the
  // fee per seat is 0 instead of a division by zero. A total of 9000 for 3 zones gives 3000 per
  // seat and 36000 per year.
  const seats = zones || sum(parts, part => part.quantity);
  const monthlyFeePerSeat = seats ? monthlyTotalFee / seats : 0;
  return {
    numberOfSubscribedLocations: data.locationSubscriptions?.length ?? 0,
    subscribedPlans: [...new Set(considered.map(subscription => subscription.billing_period_unit))],
    planNames: [...new Set(considered.map(({ planId }) => planNameFromPlanId(planId)).filter(Boolean))],
    monthlyFeePerSeat,
    monthlyTotalFee,
    yearlyFeePerZone: monthlyFeePerSeat * 12,
    currency: considered[0]?.currency,
    activeDiscounts: parts.flatMap(part => part.discounts),
    nextBillingDate: considered.find(isActive)?.current_term_end,
    totalDiscountAmount: sum(parts, part => part.monthlyDiscount),
  };
}

function toActiveDiscount(coupon: Coupon, base: number): ActiveDiscount {
  const { name, discountType, discountAmount, discountPercentage = 0 } = coupon;
  // A base of 0 can't be divided by, so the coupon's own percentage, or 0, is used then. With a
  // base of 10000, a fixed 500 becomes 5 percent, and a discount above the base is capped at 100.
  const isShare = discountType === 'fixed_amount' && discountAmount && base > 0;
  return {
    name,
    discountType,
    discountAmount,
    discountPercentage: isShare ? Math.min(discountAmount / base, 1) * 100 : discountPercentage,
  };
}

type Paid = BillingSubscriptions['locationSubscriptions'];

/** Counts the locations that have to pay something. */
export const countUnpaidLocations = (locations: Paid = []) =>
  locations.filter(({ subscriptions = [] }) =>
    subscriptions.some(
      ({ due_invoices_count = 0, total_dues = 0 }) => due_invoices_count > 0 || total_dues > 0,
    ),
  ).length;
