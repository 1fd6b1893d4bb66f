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

/** Cheapest first. The plan without a fixed price is last. */
export function listOfferedPlans(plans: readonly PricingPlan[], offer: Offer): PricingPlan[] {
  const { period, currency } = offer;
  const offered = plans.filter(
    ({ id, periodUnit, currencyCode, enabledInPortal }) =>
      periodUnit === period &&
      currencyCode === currency &&
      enabledInPortal &&
      // The provider still lists yearly plans that are no longer sold. Only the ids of current ones contain a "1".
      (period === 'month' || id.includes('1')),
  );
  return [...offered.sort((a, b) => a.price - b.price), customPricePlan(offer)];
}

/** The price per month with monthly billing, by tier. */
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

/** Returns the text key of the plan's button, which also decides what a click does. */
export function getPlanAction({ status, price, enabledInPortal }: Buyable) {
  if (status !== 'active') return 'Not Available';
  return price === ON_REQUEST || !enabledInPortal ? 'Contact Us' : 'Get Started';
}

/** Whether a plan id from the URL is for sale. True if the list doesn't contain it: the service checks such ids. */
export function isForSale(plans: readonly PricingPlan[], planId: string) {
  const plan = plans.find(({ id }) => id === planId);
  return planId !== CUSTOM_PLAN_ID && (!plan || getPlanAction(plan) === 'Get Started');
}

type Room = { layout: 'standalone' | 'embedded'; maxSlidesToShow?: number };

/** Returns how many cards fit side by side. `width` is that of the row, in pixels. */
export function computeSlidesToShow(width: number, planCount: number, { layout, maxSlidesToShow }: Room) {
  const steps = layout === 'embedded' ? [640, 1020] : [800, 1000, 1600];
  const fitting = 1 + steps.filter(step => width >= step).length;
  return Math.min(Math.max(1, Math.min(fitting, maxSlidesToShow ?? Infinity)), planCount);
}
