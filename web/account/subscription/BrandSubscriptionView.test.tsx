// @vitest-environment happy-dom
import { screen } from '@testing-library/react';
import { expect, it } from 'vitest';
import { draw } from '../../zones/zoneTesting';
import type { BillingSubscriptions, Coupon } from '../../core/users/billingTypes';
import { BrandSubscriptionView } from './BrandSubscriptionView';

/**
 * One monthly subscription with nothing due, so no unpaid invoice alert appears. It has no items
 * or coupons; the savings test adds them to a copy.
 */
const data: BillingSubscriptions = {
  brandAdminSubscriptions: [
    {
      id: 's1',
      status: 'active',
      planId: 'meadow-eur',
      currency: 'eur',
      billing_period_unit: 'month' as const,
      due_invoices_count: 0,
      total_dues: 0,
      current_term_end: 0,
    },
  ],
  subscribedZones: 4,
};

// A maximum of 0 means that there is no limit, and its card is left out. `Number(isShown)` is then
// the expected number of matches: 0 or 1.
it.each([
  { most: 0, isShown: false },
  { most: 9, isShown: true },
])('shows a maximum of $most zones: $isShown', ({ most, isShown }) => {
  // The other two counts are 3 and 5, so neither can be mistaken for the 0 or 9 that the test
  // looks for.
  const user = {
    id: 'u1',
    email: '',
    role: 'location' as const,
    zoneBillingMode: 'per_monthly_active' as const,
    monthlyActiveZone: 3,
    monthlyActiveZoneMin: 5,
    monthlyActiveZoneMax: most,
  };
  draw(<BrandSubscriptionView data={data} subscriptionLevel="brand-admin" />, { state: { auth: { user } } });
  expect(screen.queryAllByText(String(most)).length).toBe(Number(isShown));
});

it('shows a dash for values that the service leaves out', () => {
  // There is no currency to format the 100 with, and "soon" can't be parsed as a date, so both
  // values end up as a dash.
  const bare = { id: 's', status: 'active', due_invoices_count: 2, total_dues: 100, due_since: 'soon' };
  const subscription = { ...bare, billing_period_unit: 'month' as const, current_term_end: NaN };
  draw(
    <BrandSubscriptionView
      data={{ brandAdminSubscriptions: [subscription], subscribedZones: 4 }}
      subscriptionLevel="brand-admin"
    />,
  );
  expect(screen.getByText('Amount: –')).toBeTruthy();
  expect(screen.getByText('Payment due since: –')).toBeTruthy();
});

it('shows the savings of a discount below one percent', () => {
  // 100 off 30,000 is about 0.33 percent, which rounds to 0, so the discount card is left out. The
  // savings card still appears with 100 × 12 = 1200 cents, or €12.00.
  const coupon: Coupon = { name: 'One', status: 'active', discountType: 'fixed_amount', discountAmount: 100 };
  const subscriptions = (data.brandAdminSubscriptions ?? []).map(subscription => ({
    ...subscription,
    subscription_items: [{ unit_price: 30_000, quantity: 1 }],
    coupons: [coupon],
  }));
  draw(
    <BrandSubscriptionView
      data={{ ...data, brandAdminSubscriptions: subscriptions }}
      subscriptionLevel="brand-admin"
    />,
  );
  expect(screen.getByText('€12.00')).toBeTruthy();
  expect(screen.queryByText('Applied discount')).toBeNull();
});
