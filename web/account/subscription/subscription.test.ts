/*
 * Checks the billing figures and the list of zone changes as plain functions, without drawing
 * anything. Small factories build complete records, and each test overrides just the fields that
 * it is about. Amounts are in cents.
 */
import { expect, it } from 'vitest';
import type { Coupon, SeatChange, Subscription } from '../../core/users/billingTypes';
import { formatCents } from '../money';
import { clampMonthlyActiveZones, countUnpaidLocations, summarizeSubscriptions } from './subscriptionSummary';
import { listZoneChanges } from './zoneChanges';

const coupon = (more: Partial<Coupon>): Coupon => ({
  name: 'Ten',
  status: 'active',
  discountType: 'percentage',
  discountPercentage: 10,
  ...more,
});
const fixed = (discountAmount: number) => coupon({ discountType: 'fixed_amount', discountAmount });

/**
 * The basis for most figures below: 4 zones at 995 cents make 3980 a month.
 */
const subscription = (more: Partial<Subscription> = {}): Subscription => ({
  id: 's1',
  status: 'active',
  planId: 'meadow-eur',
  currency: 'eur',
  billing_period_unit: 'month',
  subscription_items: [{ unit_price: 995, quantity: 4 }],
  current_term_end: 0,
  due_invoices_count: 0,
  total_dues: 0,
  ...more,
});
const summarize = (subscriptions: Subscription[], user = {}, subscribedZones = 4) =>
  summarizeSubscriptions({ brandAdminSubscriptions: subscriptions, subscribedZones }, user);

// 10 percent off 995 leaves 895.5 cents, hence the three decimals in €8.955. The total is 3980 -
// 398 = 3582, and the yearly savings are 398 × 12 = 4776.
it('calculates the price of a zone', () => {
  const summary = summarize([subscription({ coupons: [coupon({})] })]);
  expect([
    formatCents(summary.monthlyFeePerSeat, summary.currency, { maximumFractionDigits: 3 }),
    formatCents(summary.monthlyTotalFee, summary.currency),
    formatCents(summary.totalDiscountAmount * 12, summary.currency),
    summary.planNames,
  ]).toEqual(['€8.955', '€35.82', '€47.76', ['Meadow']]);
});

/**
 * The minimum is above the maximum on purpose: 3 active zones are raised to 5 and then cut to 4,
 * so the maximum wins.
 */
const BY_ACTIVE_ZONES = {
  zoneBillingMode: 'per_monthly_active',
  monthlyActiveZone: 3,
  monthlyActiveZoneMin: 5,
  monthlyActiveZoneMax: 4,
};

// With two coupons the percentage applies to the full price: 3980 - 398 - 50 = 3532. Taking off
// the 50 first would give 3537. For active zones the quantity is missing and the clamped 4 takes
// its place. A given `amount` of 100 replaces price times quantity.
it.each([
  { what: 'two coupons', of: { coupons: [coupon({}), fixed(50)] }, total: 3532 },
  { what: 'a coupon above the price', of: { coupons: [fixed(999_999)] }, total: 0 },
  { what: 'an expired coupon', of: { coupons: [coupon({ status: 'expired' })] }, total: 3980 },
  { what: 'yearly billing', of: { billing_period_unit: 'year' as const }, total: 3980 / 12 },
  {
    what: 'active zones',
    of: { subscription_items: [{ unit_price: 995 }] },
    user: BY_ACTIVE_ZONES,
    total: 3980,
  },
  { what: 'a given amount', of: { subscription_items: [{ unit_price: 995, amount: 100 }] }, total: 100 },
  {
    what: 'a quantity as text',
    of: { subscription_items: [{ unit_price: 995, quantity: '2' }] },
    total: 1990,
  },
])('calculates the monthly fee with $what', ({ of, user, total }) =>
  expect(summarize([subscription(of)], user).monthlyTotalFee).toBeCloseTo(total),
);

it('considers cancelled subscriptions only when there are no others', () => {
  // Next to an active subscription, the cancelled one adds nothing to the 3980. Two cancelled ones
  // are added up to 7960.
  const cancelled = subscription({ status: 'cancelled' });
  expect(summarize([cancelled, subscription()]).monthlyTotalFee).toBe(3980);
  expect(summarize([cancelled, cancelled]).monthlyTotalFee).toBe(7960);
});

// 995 of 3980 is 25 percent. A discount above the price is capped at 100 percent.
it('converts a fixed discount into a share of the price', () =>
  expect(summarize([subscription({ coupons: [fixed(995), fixed(999_999)] })]).activeDiscounts).toMatchObject([
    { discountPercentage: 25 },
    { discountPercentage: 100 },
  ]));

it('keeps the active zones within the limits of the contract', () => {
  expect(clampMonthlyActiveZones(BY_ACTIVE_ZONES)).toBe(4);
  // A maximum of 0 sets no upper limit, so the 3 active zones are just raised to the minimum of 5.
  expect(clampMonthlyActiveZones({ ...BY_ACTIVE_ZONES, monthlyActiveZoneMax: 0 })).toBe(5);
});

// Location "a" owes 1 cent although its number of due invoices is 0, so it counts. "c" has no
// subscriptions at all and doesn't.
it('counts a location that has to pay, but has no unpaid invoice', () =>
  expect(
    countUnpaidLocations([
      { email: 'a', subscriptions: [subscription({ total_dues: 1 })] },
      { email: 'b', subscriptions: [subscription()] },
      { email: 'c' },
    ]),
  ).toBe(1));

const change = (day: number, action: SeatChange['action'], quantity: number): SeatChange => ({
  id: `${day}`,
  createdAt: new Date(2026, 0, day).toISOString(),
  action,
  quantity,
});

it('returns the difference to the previous change, even if the filter hides that one', () => {
  // Deliberately out of order. By day the quantities are 3, 5, 4 and 3, so the differences from
  // newest to oldest are -1, -1 and 2, and the oldest change counts from zero. With the filter,
  // day 3 is still compared with the hidden day 2.
  const changes = [change(3, 'remove', 4), change(1, 'add', 3), change(2, 'add', 5), change(4, 'remove', 3)];
  const amounts = (type: 'all' | 'remove') => listZoneChanges(changes, type).map(entry => entry.changeAmount);
  expect(amounts('all')).toEqual([-1, -1, 2, 3]);
  expect(amounts('remove')).toEqual([-1, -1]);
});

it('omits the difference for the oldest change of a full list', () => {
  // 50 changes count as a full list, so older ones may exist and the oldest entry has nothing to
  // be compared with. Day numbers outside January roll over into the neighbouring months, which
  // keeps the dates in order.
  const changes = Array.from({ length: 50 }, (_, day) => change(day, 'add', 100 + day));
  expect(listZoneChanges(changes, 'all').map(entry => entry.changeAmount)).toEqual([
    ...Array.from({ length: 49 }, () => 1),
    undefined,
  ]);
});
