/*
 * Lists pending invitations with a status filter and a search, and lets the user resend or cancel
 * each one. The store holds the invitations, the loaded flag and the running action for each id,
 * while this component adds the filters, a clock and the resend locks. It doesn't start the first
 * load itself, but shows skeletons until the flag is set. Both actions go through hooks that
 * dispatch to the store, report the result in a toast, and reload the list if the invitation turns
 * out to be gone.
 */
import { Input } from 'antd';
import { memo, useCallback, useEffect, useState } from 'react';
import { useLabelPreferences } from '../../core/labels';
import {
  cancelPendingLocationInvitation,
  fetchPendingLocationInvitations,
  resendPendingLocationInvitation,
} from '../../core/locations/locationsOperations';
import {
  selectPendingInvitationActionById,
  selectPendingInvitations,
  selectPendingInvitationsLoaded,
} from '../../core/locations/locationsSelectors';
import { isGone } from '../../core/pages/leaveIfGone';
import { getErrorReason } from '../../core/service/apiError';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { showErrorToast, showSuccessToast } from '../../core/toasts';
import { showConfirmModal } from '../../kit/dialogs/showConfirmModal';
import { SearchIcon } from '../../kit/icons/navigationIcons';
import { MailIcon } from '../../kit/icons/signIcons';
import { EmptyState } from '../../kit/pageParts/EmptyState';
import { SectionHeader } from '../../kit/pageParts/SectionHeader';
import { Skeleton } from '../../kit/waiting/Skeleton';
import { AddLocationToolbarButton } from '../locationsPage/AddLocationToolbarButton';
import { FilterSelect } from '../locationsPage/FilterSelect';
import { StatusDot } from '../zoneView/StatusDot';
import { listInvitations } from './listInvitations';
import { PendingInvitationRow } from './PendingInvitationRow';
import './invitations.css';

/** Minimum time between two e-mails to the same address. */
const RESEND_PAUSE_MS = 60_000;

/** Invitations that nobody has accepted yet. */
export const PendingInvitations = memo(function PendingInvitations() {
  const { t } = useLabelPreferences();
  const invitations = useAppSelector(selectPendingInvitations);
  const isLoaded = useAppSelector(selectPendingInvitationsLoaded);
  const actions = useAppSelector(selectPendingInvitationActionById);
  // The same `now` goes to the filter and to the rows, so an invitation can't be listed as valid
  // and marked as expired at once.
  const { now, lockedUntil, resend } = useResend();
  const askToCancel = useCancel();
  const [status, setStatus] = useState('');
  const [search, setSearch] = useState('');
  // Only for an account without pending invitations. If filters hide them all, the filters must
  // stay visible, so that case is handled further down. The return has to come after the hooks,
  // which must run on every render.
  if (isLoaded && invitations.length === 0)
    return <EmptyState title={t('No pending invitations')} icon={<MailIcon size={70} />} />;

  const shown = listInvitations(invitations, { status, search, now });
  return (
    <>
      <SectionHeader
        title={t('Pending invitations')}
        chipPlacement="inline"
        chipText={isLoaded ? `${shown.length} ${t('pending')}` : undefined}
        farEnd={<AddLocationToolbarButton />}
      />
      <div className="locations-filters">
        <FilterSelect
          placeholder={t('Filter by status')}
          value={status}
          disabled={!isLoaded}
          options={[
            { value: 'valid', label: t('Valid'), icon: <StatusDot status="streaming" /> },
            { value: 'expired', label: t('Expired'), icon: <StatusDot status="offline" /> },
          ]}
          onChange={setStatus}
        />
        <Input
          className="locations-filters-search"
          size="large"
          allowClear
          prefix={<SearchIcon size={16} />}
          placeholder={t('Search by email...')}
          aria-label={t('Search by email...')}
          value={search}
          disabled={!isLoaded}
          onChange={event => setSearch(event.target.value)}
        />
      </div>
      {!isLoaded && [1, 2, 3].map(key => <Skeleton key={key} className="invitation-skeleton" />)}
      {isLoaded && shown.length === 0 && (
        <EmptyState
          icon={<MailIcon size={70} />}
          title={t('No matching invitations')}
          text={t('Try a different search term')}
        />
      )}
      <ul className="invitations">
        {shown.map(invitation => (
          <PendingInvitationRow
            key={invitation._id}
            invitation={invitation}
            action={actions[invitation._id]}
            lockedUntil={lockedUntil[invitation._id]}
            now={now}
            onResend={resend}
            onCancelClick={askToCancel}
          />
        ))}
      </ul>
    </>
  );
});

/** `now` changes every second, but only while a button shows a countdown. */
function useResend() {
  const { t } = useLabelPreferences();
  const dispatch = useAppDispatch();
  // Passed as a function, so React reads the clock once, for the first render.
  const [now, setNow] = useState(Date.now);
  // End of the pause in Unix ms by invitation id. Old entries may stay, since a time in the past
  // locks nothing. The locks are lost when the list unmounts.
  const [lockedUntil, setLockedUntil] = useState<Record<string, number>>({});
  // A new lock replaces the timer, so one that has already stopped starts again. Without locks
  // `every` is true for the empty list, and the timer ends after a single tick.
  useEffect(() => {
    const timer = setInterval(() => {
      // Comes before the check, so that the tick that ends the timer still updates the rows.
      setNow(Date.now());
      if (Object.values(lockedUntil).every(until => until <= Date.now())) clearInterval(timer);
    }, 1_000);
    return () => clearInterval(timer);
  }, [lockedUntil]);

  const resend = useCallback(
    async (invitationId: string, email: string) => {
      try {
        // `unwrap` turns a failed action into an exception. Without it, the code would go on to
        // the success toast and lock the button.
        await dispatch(resendPendingLocationInvitation({ invitationId, email })).unwrap();
      } catch (error) {
        showErrorToast(getErrorReason(error) ?? t('Failed to resend invitation'));
        if (isGone(error)) void dispatch(fetchPendingLocationInvitations());
        return;
      }
      showSuccessToast(t('Invitation resent successfully'));
      // One time serves both the lock and the clock, so the countdown starts at exactly 60s. The
      // clock may have stood still since the last timer ended: if it were 5 minutes old, the
      // button would start at 360s.
      const sentAt = Date.now();
      // Builds on the latest state, because several resends can overlap and `resend` isn't
      // recreated when the locks change. Copying an older object would lose a lock.
      setLockedUntil(all => ({ ...all, [invitationId]: sentAt + RESEND_PAUSE_MS }));
      setNow(sentAt);
      void dispatch(fetchPendingLocationInvitations());
    },
    [dispatch, t],
  );
  return { now, lockedUntil, resend };
}

/**
 * The returned handler only opens the question. The request starts when the user confirms.
 */
function useCancel() {
  const { t } = useLabelPreferences();
  const dispatch = useAppDispatch();
  return useCallback(
    (invitationId: string) => {
      // The dialog waits for this promise: it closes if the promise resolves and stays open if it
      // rejects.
      const cancel = async () => {
        try {
          await dispatch(cancelPendingLocationInvitation(invitationId)).unwrap();
          showSuccessToast(t('Invitation cancelled successfully'));
        } catch (error) {
          showErrorToast(getErrorReason(error) ?? t('Failed to cancel invitation'));
          // After other errors the dialog stays open for a retry. But if the invitation is gone, it was accepted, or
          // cancelled on another computer.
          if (!isGone(error)) throw error;
          // The error is not thrown again here, so the dialog closes, and the reload removes the
          // outdated row.
          void dispatch(fetchPendingLocationInvitations());
        }
      };
      showConfirmModal({
        title: t('Cancel invitation'),
        content: t('Are you sure you want to cancel this invitation?'),
        okText: t('Yes'),
        cancelText: t('No'),
        onOk: cancel,
      });
    },
    [dispatch, t],
  );
}
