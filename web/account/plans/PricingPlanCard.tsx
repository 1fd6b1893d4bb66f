/*
 * Draws one plan as a card with name, tagline, price, button and features. The tier is derived
 * once from the name of the plan and selects the texts, the features and the highlighting, whereas
 * price and button work from the plan itself. What the button does depends on the action of the
 * plan, on whether the user is signed in, and on whether someone else manages the payment. The
 * feature text with its tooltip is also used by the comparison table.
 */
import { Button } from 'antd';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useLocation, useNavigate } from 'react-router';
import { selectUser } from '../../core/auth/authSelectors';
import { useLabelPreferences } from '../../core/labels';
import { openAppPage, openOutside } from '../../core/pages/openPage';
import { ROUTES } from '../../core/pages/routes';
import { getSiteLink } from '../../core/pages/siteLinks';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { PricingPlan } from '../../core/users/billingTypes';
import { BaseButton, WhiteButton } from '../../kit/buttons/BaseButton';
import { lockedBy } from '../../kit/hints/description';
import { InfoTip } from '../../kit/hints/InfoTip';
import { Tooltip } from '../../kit/hints/Tooltip';
import { CheckIcon } from '../../kit/icons/actionIcons';
import { selectPaysForPlan } from '../accountPage/accountTabs';
import { formatCents } from '../money';
import { getFeatureTooltip, PLAN_CARD_FEATURES, PLAN_TAGLINES, TIER_NAMES } from './planFeatures';
import { getPlanAction, ON_REQUEST } from './planRules';
import { planTierName, planTierSlug, type PlanTier } from './planTiers';
import { startCheckout } from './startCheckout';
import './PricingPlanCard.css';

type PricingPlanCardProps = {
  plan: PricingPlan;
  /** By tier: the price of a month with monthly billing. */
  monthlyPrices: ReadonlyMap<string, number>;
};

export function PricingPlanCard({ plan, monthlyPrices }: PricingPlanCardProps) {
  const { t } = useTranslation('pricing');
  const { nouns } = useLabelPreferences();
  // Two forms of the tier are in use: the name is the key for titles, taglines and monthly prices,
  // the slug for the feature list.
  const tierName = planTierName(plan.name);
  const tier = planTierSlug(tierName);
  const isFeatured = tier === 'summit';
  // A name without an entry falls back to the description of the plan, as the heading falls back
  // to the name itself.
  const tagline = PLAN_TAGLINES[tierName] ?? plan.description;
  return (
    <article className={`plan-card ${isFeatured ? 'is-featured' : ''}`}>
      <header>
        <h2>{t(TIER_NAMES[tierName] ?? tierName)}</h2>
        {isFeatured && <span className="plan-card-badge">{t('Most Popular')}</span>}
      </header>
      <p className="plan-card-tagline">{t(tagline, nouns)}</p>
      <Price plan={plan} monthlyPrice={monthlyPrices.get(tierName)} />
      <PlanButton plan={plan} isFeatured={isFeatured} />
      <Features tier={tier} />
    </article>
  );
}

/** Shows "$" for all dollars, because the currency code is beside the price. */
const PLAIN = { currencyDisplay: 'narrowSymbol', useGrouping: false } as const;

/**
 * `monthlyPrice` is undefined if there is no monthly plan of this tier to compare with; the
 * struck-out price is then omitted.
 */
function Price({ plan, monthlyPrice }: { plan: PricingPlan; monthlyPrice: number | undefined }) {
  const { t } = useTranslation('pricing');
  const { nouns } = useLabelPreferences();
  const { price, periodUnit, currencyCode } = plan;
  // Has to come before the calculation below, since this value is a marker and not an amount.
  if (price === ON_REQUEST) {
    return (
      <div className="plan-card-price">
        <strong>{t('priceCustom')}</strong>
      </div>
    );
  }
  // A yearly plan is priced for the whole year but shown per month. A `price` of 24000 cents
  // appears as 2000 cents, after a struck-out 2500 if that is the monthly price.
  const isYearly = periodUnit === 'year';
  return (
    <div className="plan-card-price">
      {isYearly && monthlyPrice !== undefined && (
        <small>
          {t('wasPrice')} <s>{`${formatCents(monthlyPrice, currencyCode, PLAIN)} ${currencyCode}`}</s>
        </small>
      )}
      <strong>
        {formatCents(isYearly ? price / 12 : price, currencyCode, PLAIN)}
        <span>{currencyCode}</span>
      </strong>
      <small>
        {t('per month per zone', nouns)}
        {isYearly && ` (${t('billed annually')})`}
      </small>
    </div>
  );
}

function PlanButton({ plan, isFeatured }: { plan: PricingPlan; isFeatured: boolean }) {
  const { t } = useTranslation(['pricing', 'guide']);
  const dispatch = useAppDispatch();
  // Selects a boolean instead of the user, so that other changes to the user don't render the
  // button again.
  const isSignedIn = useAppSelector(state => selectUser(state) !== null);
  const language = useAppSelector(state => state.language.language);
  const [isStarting, setIsStarting] = useState(false);
  // Compared with `false` on purpose: an undefined or null result must not lock the button.
  const isManaged = useAppSelector(selectPaysForPlan) === false;
  const navigate = useNavigate();
  const isForVisitors = useLocation().pathname === ROUTES.PUBLIC_PRICING;
  const action = getPlanAction(plan);
  // Only the purchase is locked. "Contact Us" stays available to users who don't pay for the plan
  // themselves.
  const lockReason =
    isManaged && action === 'Get Started' ? t('GUIDE_STEP_PLAN_MANAGED', { ns: 'guide' }) : undefined;

  const press = async () => {
    // Comes first, so visitors are sent to the login whatever the action is. The id of the plan
    // goes along in the address, so that the choice isn't lost.
    if (!isSignedIn) openAppPage(`${ROUTES.LOGIN}?${new URLSearchParams({ plan_id: plan.id })}`);
    else if (action === 'Contact Us') {
      openOutside(getSiteLink('contact', language));
      // The contact page opens apart from the app, so visitors of the public pricing page are also
      // taken to the home page here.
      if (isForVisitors) void navigate(ROUTES.HOME);
    } else if (action === 'Get Started') {
      setIsStarting(true);
      await dispatch(startCheckout(plan.id));
      setIsStarting(false);
    }
  };
  // The highlighted card uses the antd button directly, so it has to add the tooltip and the lock
  // by itself, which the kit buttons below do through `lockReason`. The lock props are spread
  // last, so that they win over the ones before them.
  if (isFeatured) {
    return (
      <Tooltip title={lockReason}>
        <Button
          type="primary"
          size="large"
          loading={isStarting}
          onClick={() => void press()}
          {...lockedBy(lockReason)}
        >
          {t(action)}
        </Button>
      </Tooltip>
    );
  }
  // White sets the purchase apart from the other actions.
  const PlainButton = action === 'Get Started' ? WhiteButton : BaseButton;
  return (
    <PlainButton
      title={t(action)}
      loading={isStarting}
      lockReason={lockReason}
      onClick={() => void press()}
    />
  );
}

function Features({ tier }: { tier: PlanTier }) {
  return (
    <ul>
      {PLAN_CARD_FEATURES[tier].map(feature => (
        <li key={feature}>
          <CheckIcon size={18} />
          <FeatureText feature={feature} />
        </li>
      ))}
    </ul>
  );
}

/** A feature of a plan, with a tooltip if it needs an explanation. */
export function FeatureText({ feature }: { feature: string }) {
  const { t } = useTranslation('pricing');
  // Undefined for features that need no explanation, which then get no icon.
  const tooltip = getFeatureTooltip(feature);
  return (
    <span>
      <span className="plan-feature">{t(feature)}</span>
      {tooltip && <InfoTip text={t(tooltip)} size={14} />}
    </span>
  );
}
