import { Button } from 'antd';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { selectUser } from '../../core/auth/authSelectors';
import { isStoreBuild } from '../../core/config';
import { useAppSelector } from '../../core/store/hooks';
import { LOGO_MARK_DATA_URI } from '../../kit/pictures/logo';
import { openBillingPortal } from './openBillingPortal';
import './PaymentDueBanner.css';

const DAY_MS = 24 * 60 * 60 * 1000;

/** Reminds of a payment that is overdue. */
export function PaymentDueBanner() {
  const since = useAppSelector(state => {
    const user = selectUser(state);
    return user?.subscriptionState === 'SUBSCRIBED' ? user.subscriptionDueSince : null;
  });
  return since ? <Banner since={Date.parse(since)} /> : null;
}

function Banner({ since }: { since: number }) {
  const { t } = useTranslation('errors');
  const days = useDaysSince(since);
  const [message, button] = isStoreBuild()
    ? ['accountActionRequiredMessage', t('accountActionRequiredButton')]
    : ['subscriptionDueMessage', t('subscriptionDuePayButton')];
  return (
    <section className="payment-due">
      <img src={LOGO_MARK_DATA_URI} width={20} height={15} alt="" />
      <p>{days > 0 ? t(message, { count: days }) : t(`${message}Default`)}</p>
      <Button type="primary" onClick={() => void openBillingPortal()}>
        {button}
      </Button>
    </section>
  );
}

/** Counts a day that has begun as a whole one. Updates every day, because shops leave the page open overnight. */
function useDaysSince(since: number) {
  const [now, setNow] = useState(Date.now);
  const days = Math.max(0, Math.ceil((now - since) / DAY_MS));
  useEffect(() => {
    // `setTimeout` fires at once for delays over 24 days, which a wrong system clock can cause.
    const wait = Math.min(since + days * DAY_MS + 1 - Date.now(), DAY_MS);
    const timer = setTimeout(() => setNow(Date.now()), wait);
    return () => clearTimeout(timer);
  }, [since, days]);
  return days;
}
