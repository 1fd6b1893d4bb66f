import type { PricingPlan } from '../../core/users/billingTypes';
import { planTierName } from './planTiers';

export type Period = PricingPlan['periodUnit'];
export type Currency = PricingPlan['currencyCode'];

export const PRICING_CURRENCIES: readonly { code: Currency; symbol: string }[] = [
  { code: 'GBP', symbol: '£' },
  { code: 'EUR', symbol: '€' },
  { code: 'USD', symbol: '$' },
  { code: 'CAD', symbol: '$' },
];

type Offer = { period: Period; currency: Currency };

export const ON_REQUEST = -1;
const CUSTOM_PLAN_ID = 'harbor-plan';

const customPricePlan = ({ period, currency }: Offer): PricingPlan => ({
  id: CUSTOM_PLAN_ID,
  name: 'Harbor',
  price: ON_REQUEST,
  period: 1,
  periodUnit: period,
  currencyCode: currency,
  status: 'active',
  description: 'For brands with multiple regions, locations and music zones.',
  invoiceName: 'Harbor',
  enabledInPortal: true,
});

/** Cheapest first, and at the end the one that has no price. */
export function listOfferedPlans(plans: readonly PricingPlan[], offer: Offer): PricingPlan[] {
  const { period, currency } = offer;
  const offered = plans.filter(
    ({ id, periodUnit, currencyCode, enabledInPortal }) =>
      periodUnit === period &&
      currencyCode === currency &&
      enabledInPortal &&
      // The provider also keeps yearly plans that are no longer sold; those that are hold a "1".
      (period === 'month' || id.includes('1')),
  );
  return [...offered.sort((a, b) => a.price - b.price), customPricePlan(offer)];
}

/** By tier: what a month costs those who don't pay for a year. */
export const getMonthlyPrices = (plans: readonly PricingPlan[], currency: Currency) =>
  new Map(
    plans
      .filter(
        ({ periodUnit, currencyCode, price }) =>
          periodUnit === 'month' && currencyCode === currency && price !== ON_REQUEST,
      )
      .map(plan => [planTierName(plan.name), plan.price]),
  );

type Buyable = Pick<PricingPlan, 'status' | 'price' | 'enabledInPortal'>;

/** Text key of the button, and what a press does. */
export function getPlanAction({ status, price, enabledInPortal }: Buyable) {
  if (status !== 'active') return 'Not Available';
  return price === ON_REQUEST || !enabledInPortal ? 'Contact Us' : 'Get Started';
}

/** An id in the address may be anybody's: only a plan that is known not to be for sale is refused here. */
export function isForSale(plans: readonly PricingPlan[], planId: string) {
  const plan = plans.find(({ id }) => id === planId);
  return planId !== CUSTOM_PLAN_ID && (!plan || getPlanAction(plan) === 'Get Started');
}

type Room = { layout: 'standalone' | 'embedded'; maxSlidesToShow?: number };

/** How many cards stand beside each other; the widths are those of the row. */
export function computeSlidesToShow(width: number, planCount: number, { layout, maxSlidesToShow }: Room) {
  const steps = layout === 'embedded' ? [640, 1020] : [800, 1000, 1600];
  const fitting = 1 + steps.filter(step => width >= step).length;
  return Math.min(Math.max(1, Math.min(fitting, maxSlidesToShow ?? Infinity)), planCount);
}
