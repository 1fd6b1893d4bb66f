/*
 * Draws a chip for the billing state of a location, or nothing if there is nothing to warn about.
 * A due payment comes before a cancelled plan, and `only` limits the chip to one of the two. A
 * signed-in location that owes a payment itself can open the subscription dialog from here; for
 * other unpaid invoices the chip is locked and gives a reason.
 */
import type { CSSProperties, MouseEvent } from 'react';
import { selectUser } from '../../core/auth/authSelectors';
import { isStoreBuild } from '../../core/config';
import { useLabelPreferences } from '../../core/labels';
import type { PaymentStatus } from '../../core/locations/locationTypes';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { uiActions } from '../../core/ui/uiActions';
import { BaseButton, type BaseButtonProps } from '../../kit/buttons/BaseButton';
import { Tooltip } from '../../kit/hints/Tooltip';
import { CardIcon } from '../../kit/icons/signIcons';
import './LocationBillingChip.css';

type LocationBillingChipProps = {
  /** `undefined` if nothing is unpaid or cancelled. */
  paymentStatus: PaymentStatus | undefined;
  size?: 'small' | 'compact';
  only?: 'cancelled' | 'payment-due';
  style?: CSSProperties;
};

/** Warns if a location has unpaid invoices or no plan any more. */
export function LocationBillingChip({
  paymentStatus,
  size = 'small',
  only,
  style,
}: LocationBillingChipProps) {
  const { t, tLocationLabel } = useLabelPreferences();
  const dispatch = useAppDispatch();
  const user = useAppSelector(selectUser);
  if (isStoreBuild()) return null;

  // Depends on the signed-in user alone, so the chip can appear even if `paymentStatus` is
  // undefined.
  const isOwnDue =
    user?.role === 'location' &&
    Boolean(user.subscriptionDueSince) &&
    user.subscriptionState === 'SUBSCRIBED';
  if (isOwnDue || paymentStatus?.hasUnpaidInvoices) {
    const openSubscription = (event: MouseEvent) => {
      // Keeps the click from also reaching handlers of the elements around the chip.
      event.stopPropagation();
      dispatch(uiActions.openSubscriptionModal());
    };
    // With `only` set to 'cancelled', a location that is both unpaid and cancelled gets no chip,
    // because this branch returns first.
    return only === 'cancelled' ? null : (
      <PaymentDueButton
        className="is-due"
        title={t('Payment due')}
        size={size}
        style={style}
        lockReason={isOwnDue ? undefined : t('unpaidInvoice', { ns: 'account' })}
        onClick={isOwnDue ? openSubscription : undefined}
      />
    );
  }
  // Reached only if no payment is due.
  if (!paymentStatus?.isCancelled || only === 'payment-due') return null;
  const explanation = tLocationLabel(
    'The subscription for this location was cancelled, so it no longer has an active plan.',
  );
  return (
    <Tooltip title={explanation}>
      <PaymentDueButton className="is-cancelled" title={t('Cancelled')} size={size} style={style} />
    </Tooltip>
  );
}

/**
 * A given `icon` replaces the card, whose size is 14 for 'compact' and 16 otherwise.
 */
export const PaymentDueButton = ({ className = '', size = 'small', icon, ...props }: BaseButtonProps) => (
  <BaseButton
    {...props}
    size={size}
    className={`payment-due-button ${className}`}
    icon={icon ?? <CardIcon size={size === 'compact' ? 14 : 16} />}
  />
);
