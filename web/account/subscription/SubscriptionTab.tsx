/*
 * Shows either a plain link to the billing portal or the whole billing page, depending on the
 * build. `PlanAndBilling` loads the subscriptions and the subscription level as one unit and
 * passes them to the views below it. A failed load, a closed portal and a return to the window all
 * lead to the same `load.retry`. The last answer is held meanwhile, so a reload doesn't empty the
 * page.
 */
import { Button } from 'antd';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useNavigate } from 'react-router';
import { isStoreBuild } from '../../core/config';
import { ROUTES } from '../../core/pages/routes';
import { useLoad } from '../../core/requests/useLoad';
import { useAppSelector } from '../../core/store/hooks';
import { billingApi, getSubscriptionLevel } from '../../core/users/billingApi';
import type { BillingSubscriptions, SubscriptionLevel } from '../../core/users/billingTypes';
import { WhiteButton } from '../../kit/buttons/BaseButton';
import { CardIcon } from '../../kit/icons/signIcons';
import { EmptyState, LoadError } from '../../kit/pageParts/EmptyState';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { openBillingPortal } from '../billing/openBillingPortal';
import { opensPortalOutside } from '../billing/outsidePages';
import { BrandSubscriptionView, LocationSubscriptionAlerts } from './BrandSubscriptionView';
import { ZoneChangeHistory } from './ZoneChangeHistory';
import './SubscriptionTab.css';

/** The account's plan and invoices. The Mac App Store build only has a link to them. */
export const SubscriptionTab = () => (isStoreBuild() ? <AccountSettingsElsewhere /> : <PlanAndBilling />);

function AccountSettingsElsewhere() {
  const { t } = useTranslation(['account', 'home']);
  return (
    <EmptyState
      title={t('Account Settings', { ns: 'home' })}
      text={t('Manage your account settings and preferences in your web browser.')}
      action={
        <Button type="primary" size="large" onClick={() => void openBillingPortal()}>
          {t('Open Account Settings')}
        </Button>
      }
    />
  );
}

type Billing = { subscriptions: BillingSubscriptions; level: SubscriptionLevel };

async function loadBilling(): Promise<Billing> {
  // Both requests start at once, and if either fails, the whole load fails. The level decides
  // whether fees may be shown, so the subscriptions are never drawn without it.
  const [subscriptions, { level }] = await Promise.all([
    billingApi.getSubscriptions(),
    getSubscriptionLevel(),
  ]);
  return { subscriptions, level };
}

function PlanAndBilling() {
  const { t } = useTranslation(['account', 'home']);
  // If a reseller pays, the user must not see the prices. So nothing is loaded until that is known.
  const isPayerKnown = useAppSelector(({ auth }) => !auth.hasSuperAdminLoading);
  // A null key holds the request back until the payer is known.
  const load = useLoad(isPayerKnown ? 'billing' : null, loadBilling);
  // Stays undefined only until the first answer, so the skeleton appears just for the first load.
  // If a later reload fails, the error is shown above the figures from before.
  const billing = useLastAnswer(load.status === 'answered' ? load.answer : undefined);
  useReloadAfterPortal(load.retry);
  return (
    <>
      <header className="billing-header">
        <div>
          <h2>{t('Account & Billing', { ns: 'home' })}</h2>
          <p>{t('billingDescription')}</p>
        </div>
        {(billing || load.status !== 'waiting') && (
          <WhiteButton size="small" title={t('manageBilling')} onClick={() => void openBillingPortal()} />
        )}
      </header>
      {load.status === 'failed' && (
        <LoadError title={t('failedToFetchSubscriptionData')} onRetry={load.retry} />
      )}
      {billing ? (
        <>
          {hasNoPlan(billing) && <NoPlan />}
          <BrandSubscriptionView data={billing.subscriptions} subscriptionLevel={billing.level} />
          <LocationSubscriptionAlerts data={billing.subscriptions} />
          <ZoneChangeHistory />
        </>
      ) : (
        load.status === 'waiting' && <BillingSkeleton />
      )}
    </>
  );
}

/**
 * Missing and empty lists both count as none. At the `location` level, empty lists don't lead to
 * the prompt to choose a plan.
 */
const hasNoPlan = ({ subscriptions, level }: Billing) =>
  level !== 'location' &&
  !subscriptions.brandAdminSubscriptions?.length &&
  !subscriptions.locationSubscriptions?.length;

function NoPlan() {
  const { t } = useTranslation('guide');
  const navigate = useNavigate();
  return (
    <EmptyState
      icon={<CardIcon size={40} />}
      title={t('GUIDE_STEP_CHOOSE_PLAN_TITLE')}
      text={t('GUIDE_STEP_CHOOSE_PLAN_DESCRIPTION')}
      action={
        <WhiteButton
          size="small"
          title={t('GUIDE_STEP_CHOOSE_PLAN_CTA')}
          onClick={() => void navigate(ROUTES.PRICING)}
        />
      }
    />
  );
}

/** Returns the last response while the data is reloaded. */
function useLastAnswer<Answer>(answer: Answer | undefined) {
  // Starts with the first render's answer, which is undefined while the request is still running.
  const [held, setHeld] = useState(answer);
  // Setting state while rendering makes React render again at once, without an effect. The
  // comparison ends this after one extra pass, but only if `answer` is the same object from render
  // to render; a fresh object each time would loop.
  if (answer !== undefined && answer !== held) setHeld(answer);
  return answer ?? held;
}

/** Reloads when the billing portal closes: the user may have paid an invoice or changed the plan. */
function useReloadAfterPortal(reload: () => void) {
  const isPortalOpen = useAppSelector(({ ui }) => ui.subscriptionModalOpen);
  useEffect(() => {
    // Returns `reload` as the effect's cleanup, so it doesn't run when the portal opens but when
    // the flag turns false again. It also runs if the tab is unmounted while the portal is open.
    if (isPortalOpen) return reload;
    return undefined;
    // oxlint-disable-next-line react/exhaustive-deps -- `reload` always does the same
  }, [isPortalOpen]);

  useEffect(() => {
    // If the portal is open in the system's browser, reload when the user comes back to this window.
    if (!opensPortalOutside()) return undefined;
    // Every focus reloads, whether or not the portal was opened before. The cleanup has to remove
    // the very same function, so the effect runs again whenever `reload` changes.
    addEventListener('focus', reload);
    return () => removeEventListener('focus', reload);
  }, [reload]);
}

function BillingSkeleton() {
  const { t } = useTranslation('account');
  return (
    <div className="billing-cards" role="status" aria-label={t('loadingSubscriptionInformation')}>
      {[1, 2, 3, 4, 5, 6].map(key => (
        <Skeleton key={key} width="100%" height={80} radius="var(--r-panel)" />
      ))}
    </div>
  );
}
