/*
 * Turns billing data that is already loaded into alerts and cards; nothing here sends requests or
 * keeps state. Both exported views pass their subscriptions to `UnpaidInvoices`, and the brand's
 * view adds the summary cards. `SubscriptionSummaryCards` computes one summary and hands it to the
 * smaller cards together with a translate function. Two conditions shape the result: billing by
 * active zones swaps the counts that are shown, and the `location` level hides the fee cards.
 */
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { selectUser } from '../../core/auth/authSelectors';
import { useLabelPreferences } from '../../core/labels';
import { useAppSelector } from '../../core/store/hooks';
import type { BillingSubscriptions, Subscription, SubscriptionLevel } from '../../core/users/billingTypes';
import { StoreOutlineIcon } from '../../kit/icons/navigationIcons';
import { ClusterIcon } from '../../kit/icons/packageIcons';
import { CalendarIcon, CardIcon } from '../../kit/icons/signIcons';
import { ConsoleCard } from '../../kit/pageParts/ConsoleCard';
import { Notice } from '../../kit/pageParts/Notice';
import { formatDay, formatNumber, withColon } from '../../texts/formats';
import { formatCents, UNKNOWN } from '../money';
import { CoinsIcon, CurrencyIcon, PercentIcon, TrendIcon } from './billingIcons';
import {
  countUnpaidLocations,
  isBilledByActiveZones,
  summarizeSubscriptions,
  type ActiveDiscount,
  type BillingSummary,
} from './subscriptionSummary';

type SubscriptionViewProps = { data: BillingSubscriptions; subscriptionLevel: SubscriptionLevel };

/** The subscriptions that the brand pays itself. */
export function BrandSubscriptionView({ data, subscriptionLevel }: SubscriptionViewProps) {
  // A missing list and an empty one are treated alike. Without a subscription of its own, the
  // brand gets no summary cards and no notice about decentralised billing from this view.
  const subscriptions = data.brandAdminSubscriptions ?? [];
  if (subscriptions.length === 0) return null;
  return (
    <>
      <UnpaidInvoices subscriptions={subscriptions} />
      <SubscriptionSummaryCards data={data} subscriptionLevel={subscriptionLevel} />
    </>
  );
}

/**
 * Puts the subscriptions of all locations into one list and copies the location's email onto each
 * of them, so that an alert can name who owes. A location without a `subscriptions` field adds
 * nothing.
 */
export const LocationSubscriptionAlerts = ({ data }: { data: BillingSubscriptions }) => (
  <UnpaidInvoices
    subscriptions={(data.locationSubscriptions ?? []).flatMap(({ email, subscriptions = [] }) =>
      subscriptions.map(subscription => ({ ...subscription, email })),
    )}
  />
);

/** `email` is the address of the location that has to pay. */
type Owed = Subscription & { email?: string };

function UnpaidInvoices({ subscriptions }: { subscriptions: Owed[] }) {
  // Only the number of due invoices decides here. A subscription with `total_dues` above 0 but no
  // due invoice gets no alert, although `countUnpaidLocations` does count its location.
  const unpaid = subscriptions.filter(({ due_invoices_count }) => due_invoices_count > 0);
  if (unpaid.length === 0) return null;
  return (
    <div className="billing-alerts">
      {unpaid.map(subscription => (
        <UnpaidInvoiceAlert key={subscription.id} subscription={subscription} />
      ))}
    </div>
  );
}

const SECOND_MS = 1000;

/** The price of a zone can include fractions of a cent. */
const EXACT = { maximumFractionDigits: 3 };

/**
 * Accepts seconds since 1970 as a number, or a date as text. `Date` expects milliseconds, so
 * 86,400 becomes 86,400,000, which is 2 January 1970 in UTC. A missing value turns into NaN and
 * thus into an invalid date, which gives `UNKNOWN`.
 */
function formatBillingDate(date: string | number | undefined) {
  const day = new Date(typeof date === 'number' ? date * SECOND_MS : (date ?? NaN));
  // For text, the parsed day only serves to check that the date is valid; `formatDay` gets the
  // text itself.
  return Number.isNaN(day.getTime()) ? UNKNOWN : formatDay(typeof date === 'string' ? date : day);
}

function UnpaidInvoiceAlert({ subscription }: { subscription: Owed }) {
  const { t } = useTranslation('account');
  const { due_invoices_count, total_dues = 0, due_since, currency, email } = subscription;
  return (
    <Notice kind="warning" title={`${withColon(t('unpaidInvoice'))} ${due_invoices_count}`}>
      {email && <span>{email}</span>}
      <span>{`${withColon(t('amount'))} ${formatCents(total_dues, currency)}`}</span>
      <span>{`${withColon(t('paymentDueSince'))} ${formatBillingDate(due_since)}`}</span>
    </Notice>
  );
}

function SubscriptionSummaryCards({ data, subscriptionLevel }: SubscriptionViewProps) {
  const { t, nouns } = useLabelPreferences();
  // Later spreads win, so a value from the caller replaces a noun of the same name.
  const text = (key: string, values = {}) => t(key, { ns: 'account', ...nouns, ...values });
  const user = useAppSelector(selectUser);
  const summary = summarizeSubscriptions(data, user);
  const { currency, activeDiscounts } = summary;
  const byActiveZones = isBilledByActiveZones(user);
  // 0 means no upper limit, also when there is no user, and then the card for the maximum is left
  // out.
  const mostZones = user?.monthlyActiveZoneMax ?? 0;
  // At this level the fee per zone and the total fee are hidden, and a notice about the locations'
  // payments appears instead.
  const isDecentralised = subscriptionLevel === 'location';
  // The discount card names only the largest discount, while the savings card uses
  // `totalDiscountAmount`, so the two figures need not match. A discount below half a percent
  // would read as 0%, so its card is left out, but the savings card stays.
  const discount = findLargest(activeDiscounts);
  return (
    <>
      {(byActiveZones || isDecentralised) && (
        <div className="billing-alerts">
          {byActiveZones && (
            <Notice kind="info" title={text('monthlyActiveBillingInfoTitle')}>
              {text('monthlyActiveBillingInfoDescription')}
            </Notice>
          )}
          {isDecentralised && <DecentralisedNotice data={data} text={text} />}
        </div>
      )}
      <div className="billing-cards">
        <ConsoleCard
          icon={<StoreOutlineIcon size={18} />}
          title={text(byActiveZones ? 'numberOfLocationsRequestingToPlay' : 'numberOfSubscribedLocations')}
          value={byActiveZones ? (user?.monthlyActiveZone ?? 0) : summary.numberOfSubscribedLocations}
        />
        <ConsoleCard
          icon={<ClusterIcon size={18} />}
          title={text(byActiveZones ? 'monthlyActiveZoneMin' : 'numberOfSubscribedZones')}
          value={byActiveZones ? (user?.monthlyActiveZoneMin ?? 0) : data.subscribedZones}
        />
        {byActiveZones && mostZones > 0 && (
          <ConsoleCard
            icon={<ClusterIcon size={18} />}
            title={text('monthlyActiveZoneMax')}
            value={mostZones}
          />
        )}
        <PlanCard summary={summary} text={text} />
        {!isDecentralised && (
          <>
            <ConsoleCard
              icon={<CurrencyIcon currency={currency} />}
              title={text('monthlyFeePerZone')}
              value={formatCents(summary.monthlyFeePerSeat, currency, EXACT)}
            />
            <ConsoleCard
              icon={<CoinsIcon size={18} />}
              title={text('monthlyTotalFee')}
              value={formatCents(summary.monthlyTotalFee, currency)}
            />
          </>
        )}
        <TermCard summary={summary} isDecentralised={isDecentralised} text={text} />
        {discount && Math.round(discount.discountPercentage) > 0 && (
          <ConsoleCard
            icon={<PercentIcon size={18} />}
            title={text('appliedDiscount')}
            value={formatNumber(discount.discountPercentage / 100, { style: 'percent' })}
            suffix={<Aside>{discount.name}</Aside>}
          />
        )}
        {discount && (
          <ConsoleCard
            icon={<TrendIcon size={18} />}
            title={text('annualDiscountSavings')}
            value={formatCents(summary.totalDiscountAmount * 12, currency)}
          />
        )}
      </div>
    </>
  );
}

/** Returns the first one if several are equal. */
function findLargest(discounts: readonly ActiveDiscount[]) {
  // For an empty list `Math.max` returns -Infinity, which fails the check below, as do 0 and NaN.
  // The result is then undefined, and neither discount card is drawn.
  const largest = Math.max(...discounts.map(({ discountPercentage }) => discountPercentage));
  return largest > 0 ? discounts.find(({ discountPercentage }) => discountPercentage === largest) : undefined;
}

/**
 * The translate function that `SubscriptionSummaryCards` builds. Passing it down gives the smaller
 * cards the same namespace and nouns without another hook call.
 */
type Text = (key: string, values?: Record<string, unknown>) => string;

const Aside = ({ children }: { children: ReactNode }) => <span className="billing-aside">{children}</span>;

function DecentralisedNotice({ data, text }: { data: BillingSubscriptions; text: Text }) {
  // Counts every location in the list, including those without subscriptions. With 3 locations of
  // which 1 is unpaid, the text gets unpaid 1 and total 3, and the notice becomes a warning.
  // i18next picks the plural form by `count`, here the total.
  const total = data.locationSubscriptions?.length ?? 0;
  const unpaid = countUnpaidLocations(data.locationSubscriptions);
  const state = unpaid > 0 ? 'decentralizedBillingUnpaidInfo' : 'decentralizedBillingAllPaidInfo';
  return (
    <Notice kind={unpaid > 0 ? 'warning' : 'info'} title={text('decentralizedBillingInfoTitle')}>
      <span>{text('decentralizedBillingInfoDescription')}</span>
      {total > 0 && <span>{text(state, { unpaid, total, count: total })}</span>}
    </Notice>
  );
}

function PlanCard({ summary, text }: { summary: BillingSummary; text: Text }) {
  const { subscribedPlans, planNames } = summary;
  // One yearly subscription is enough to show the plan as yearly: `['month', 'year']` gives
  // "yearly". With no known period the result is false, and the card's value stays empty.
  const period = (subscribedPlans.includes('year') && 'yearly') || (subscribedPlans.length > 0 && 'monthly');
  return (
    <ConsoleCard
      icon={<CardIcon size={18} />}
      title={text('subscribedPlan')}
      value={period ? text(period) : ''}
      suffix={planNames.length > 0 && <Aside>{`(${planNames.join(', ')})`}</Aside>}
    />
  );
}

type TermCardProps = { summary: BillingSummary; isDecentralised: boolean; text: Text };

function TermCard({ summary, isDecentralised, text }: TermCardProps) {
  const { subscribedPlans, nextBillingDate, yearlyFeePerZone, currency } = summary;
  const isYearly = subscribedPlans.includes('year');
  // Without a known billing period there is nothing to say about the term. The yearly fee is a
  // price, so it is hidden from the `location` level like the other fees.
  if (subscribedPlans.length === 0 || (isYearly && isDecentralised)) return null;
  // Picks a translation key and a value that is already formatted. Yearly comes first, so a mix of
  // monthly and yearly plans shows the yearly fee. A `nextBillingDate` of 0 counts as missing, so
  // no date in 1970 appears.
  const [title, value] = isYearly
    ? ['yearlyFeePerZone', formatCents(yearlyFeePerZone, currency)]
    : nextBillingDate
      ? ['nextBillingDate', formatBillingDate(nextBillingDate)]
      : ['potentialYearlySavings', formatCents(0, currency)];
  return <ConsoleCard icon={<CalendarIcon size={18} />} title={text(title)} value={value} />;
}
