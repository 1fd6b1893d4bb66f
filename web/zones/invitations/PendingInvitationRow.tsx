/*
 * Draws one pending invitation with its expiry and the buttons to resend and cancel it. The row
 * has no state or timer: the expired mark and the countdown both follow from the `now` that the
 * list passes in. The handlers take the id as an argument, so all rows can share the same
 * functions and `memo` can skip rows whose props haven't changed.
 */
import { memo } from 'react';
import { useLabelPreferences } from '../../core/labels';
import type { InvitationAction, LocationInvitation } from '../../core/locations/locationTypes';
import { BaseButton } from '../../kit/buttons/BaseButton';
import { formatDate, withColon } from '../../texts/formats';
import { isExpired } from './listInvitations';

type PendingInvitationRowProps = {
  invitation: LocationInvitation;
  /**
   * Any action disables the cancel button, while the resend button shows "resend" as loading and
   * is disabled by "cancel".
   */
  action: InvitationAction | undefined;
  /** Unix time in ms. Until then the invitation can't be resent. */
  lockedUntil: number | undefined;
  now: number;
  onResend: (id: string, email: string) => void;
  onCancelClick: (id: string) => void;
};

export const PendingInvitationRow = memo(function PendingInvitationRow({
  invitation,
  action,
  lockedUntil = 0,
  now,
  onResend,
  onCancelClick,
}: PendingInvitationRowProps) {
  const { t } = useLabelPreferences();
  const { _id, inviteeEmail, expiresAt } = invitation;
  const isOver = isExpired(invitation, now);
  // Rounding up keeps the button locked to the end: 59,001 ms left shows 60s, and 1 ms still shows
  // 1s. Without a lock, the default 0 gives a negative number.
  const secondsLeft = Math.ceil((lockedUntil - now) / 1_000);
  const isLocked = secondsLeft > 0;
  return (
    <li className={`invitation ${isOver ? 'is-expired' : ''}`}>
      <div className="invitation-texts">
        <span className="invitation-address">
          <strong title={inviteeEmail}>{inviteeEmail}</strong>
          {isOver && <em>{t('Expired')}</em>}
        </span>
        <span>{`${withColon(t('Expires'))} ${formatDate(expiresAt, { dateStyle: 'medium', timeStyle: 'short' })}`}</span>
      </div>
      <BaseButton
        size="small"
        title={isLocked ? `${t('Resend')} (${secondsLeft}s)` : t('Resend')}
        loading={action === 'resend'}
        disabled={isLocked || action === 'cancel'}
        onClick={() => onResend(_id, inviteeEmail)}
      />
      <BaseButton
        size="small"
        title={t('Cancel')}
        disabled={action !== undefined}
        onClick={() => onCancelClick(_id)}
      />
    </li>
  );
});
