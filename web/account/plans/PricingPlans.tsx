/*
 * Loads the plans and shows those of the chosen period and currency in a carousel, with a
 * comparison table that can be opened below. While loading it shows placeholders, and after a
 * failure only the error with a retry. Period and currency are filters over plans that are already
 * loaded, so changing them sends no new request for plans. The same component serves signed-in
 * pages and the public page, which differ by `showHero`.
 */
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLoad } from '../../core/requests/useLoad';
import { billingApi } from '../../core/users/billingApi';
import type { PricingPlan } from '../../core/users/billingTypes';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { ChoiceSwitch } from '../../kit/fields/ChoiceSwitch';
import { Select } from '../../kit/fields/Select';
import { LoadError } from '../../kit/pageParts/EmptyState';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { PlanComparisonTable } from './PlanComparisonTable';
import { getMonthlyPrices, listOfferedPlans, PRICING_CURRENCIES, type Period } from './planRules';
import { PricingCarousel } from './PricingCarousel';
import { PricingPlanCard } from './PricingPlanCard';
import { ignorePendingCheckout } from './startCheckout';
import { useCheckoutFromAddress } from './useCheckoutFromAddress';
import { usePricingCurrency } from './usePricingCurrency';
import { VisitorCheckout } from './VisitorCheckout';
import './PricingPlans.css';

type PricingPlansProps = {
  maxSlidesToShow?: number;
  /** For the public page: adds a heading and the checkout dialog. */
  showHero?: boolean;
  layout?: 'standalone' | 'embedded';
};

/**
 * One shared array, so that `plans` keeps its identity between renders while nothing is loaded. A
 * new `[]` in every render would look like a change to effects that depend on it.
 */
const NO_PLANS: PricingPlan[] = [];

export function PricingPlans({
  maxSlidesToShow,
  showHero = false,
  layout = 'standalone',
}: PricingPlansProps) {
  const { t } = useTranslation('pricing');
  const load = useLoad('plans', billingApi.getPlans);
  const plans = load.status === 'answered' ? load.answer : NO_PLANS;
  const [period, setPeriod] = useState<Period>('year');
  const { currency, isDetecting, changeCurrency } = usePricingCurrency();
  // Hooks must run in every render, so this stands before the early return and also gets the empty
  // list while the plans are loading or have failed to load.
  useCheckoutFromAddress(plans);
  // The function is returned, not called: React runs it as the cleanup when the component
  // unmounts.
  useEffect(() => ignorePendingCheckout, []);

  // Replaces everything, including the hero and the checkout dialog of the public page.
  if (load.status === 'failed') {
    return (
      <div className="pricing-plans">
        <LoadError title={t('Failed to load pricing plans')} onRetry={load.retry} />
      </div>
    );
  }
  // Takes all plans rather than the offered ones, because with yearly billing the list below holds
  // no monthly plans, yet the cards need their prices for the comparison.
  const monthlyPrices = getMonthlyPrices(plans, currency);
  return (
    <div className="pricing-plans">
      {showHero && <Hero />}
      {load.status === 'waiting' ? (
        <PlansSkeleton />
      ) : (
        <>
          <div className="pricing-tools">
            <div>
              <span className="pricing-discount">{t('yearlyDiscount')}</span>
              <ChoiceSwitch
                label={t('Plans & pricing')}
                value={period}
                options={[
                  { value: 'month', label: t('Monthly') },
                  { value: 'year', label: t('Yearly') },
                ]}
                onChange={chosen => {
                  // A checkout may still be starting for a card that is about to disappear.
                  // Without this call it could go on with the period that the user has just left.
                  ignorePendingCheckout();
                  setPeriod(chosen);
                }}
              />
            </div>
            <Select
              size="large"
              aria-label={t('Currency')}
              value={currency}
              options={PRICING_CURRENCIES.map(({ code, symbol }) => ({
                value: code,
                label: `${symbol} ${code}`,
              }))}
              loading={isDetecting}
              disabled={isDetecting}
              onChange={chosen => {
                // As with the period: the plan of a pending checkout has the old currency.
                ignorePendingCheckout();
                changeCurrency(chosen);
              }}
            />
          </div>
          <PricingCarousel layout={layout} maxSlidesToShow={maxSlidesToShow}>
            {listOfferedPlans(plans, { period, currency }).map(plan => (
              <PricingPlanCard key={plan.id} plan={plan} monthlyPrices={monthlyPrices} />
            ))}
          </PricingCarousel>
          <Comparison />
        </>
      )}
      {/* On all other pages, the shell renders the checkout dialog. */}
      {showHero && <VisitorCheckout />}
    </div>
  );
}

/**
 * Supplies the only `h1` of this component; pages that bring their own header leave it out.
 */
function Hero() {
  const { t } = useTranslation('pricing');
  return (
    <header className="pricing-hero">
      <span>{t('heroEyebrow')}</span>
      <h1>{t('Plans & pricing')}</h1>
      <p>
        {t(
          'Explore different plans to suit your business. From essential music streaming to a premium level of control.',
        )}
      </p>
    </header>
  );
}

function Comparison() {
  const { t } = useTranslation('pricing');
  // Kept here rather than in `PricingPlans`, so that opening the table doesn't render the cards
  // again. The table is mounted only while it is shown.
  const [isShown, setIsShown] = useState(false);
  return (
    <>
      {isShown && <PlanComparisonTable />}
      <div className="pricing-compare">
        <BaseButton
          size="small"
          title={t(isShown ? 'Hide Comparison' : 'Compare Plans')}
          onClick={() => setIsShown(!isShown)}
        />
      </div>
    </>
  );
}

/**
 * Takes up about the place of the tools and three cards, so that the page moves less when the
 * plans arrive. The boxes contain no text, so the label is what screen readers announce.
 */
function PlansSkeleton() {
  const { t } = useTranslation('pricing');
  return (
    <div role="status" aria-label={t('Loading plans…')}>
      <div className="pricing-tools">
        <Skeleton width={312} height={40} radius="var(--r-pill)" />
      </div>
      <div className="pricing-skeletons">
        {[1, 2, 3].map(key => (
          <Skeleton key={key} width="100%" height={550} radius="var(--r-panel)" />
        ))}
      </div>
    </div>
  );
}
