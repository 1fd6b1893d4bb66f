/*
 * Sends invitations and brings the store up to date afterwards. `sendInvitations` turns the
 * separate answers into lists of sent and failed addresses, so one refusal doesn't hide the
 * successes. The caller then passes the sent ones to `followUpInvitations`, together with the
 * user's status from before the sending.
 */
import { selectUser } from '../../core/auth/authSelectors';
import { inThisSession } from '../../core/auth/inThisSession';
import { refreshUser } from '../../core/auth/refreshUser';
import { locationsApi } from '../../core/locations/locationsApi';
import { fetchPendingLocationInvitations } from '../../core/locations/locationsOperations';
import { logError } from '../../core/log';
import { settleAll } from '../../core/requests/settleAll';
import { ApiError } from '../../core/service/apiError';
import type { AppThunk } from '../../core/store/storeTypes';
import {
  countLocationsWithInvitations,
  sendLocationMilestoneReviewInvite,
} from '../../core/users/reviewInvites';

const isBrandAdminRefusal = (error: unknown) =>
  error instanceof ApiError && error.code === 'LOCATION_ALREADY_BRAND_ADMIN';

/** Resolves with `hasBrandAdmin: true` if the only address belongs to a brand admin, who can't be invited. */
export async function sendInvitations(emails: readonly string[], onSettled?: () => void) {
  const answers = await inThisSession(settleAll(emails, locationsApi.inviteLocation, onSettled));
  // Answers are matched to addresses by position, so `settleAll` has to keep their order.
  const sent = emails.filter((_, at) => answers[at]?.status === 'fulfilled');
  const errors = answers.flatMap(answer => (answer.status === 'rejected' ? [answer.reason] : []));
  for (const error of errors) logError('Error sending invitation:', error);
  // Among several addresses, a brand admin's is listed in `failed` like the others, so the caller
  // can name it.
  const hasBrandAdmin = emails.length === 1 && errors.some(isBrandAdminRefusal);
  const failed = hasBrandAdmin ? [] : emails.filter(email => !sent.includes(email));
  return { sent, failed, hasBrandAdmin };
}

/**
 * Reloads the invitations, and also the user, because the first invitation may turn the user into a brand admin. Never
 * rejects.
 */
export const followUpInvitations =
  (sent: readonly string[], wasBrandAdmin: boolean): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    if (!wasBrandAdmin) await refreshUser().catch(error => logError('Failed to reload the user:', error));
    // Taken before the request, so that if reloading fails, the count can still use the known
    // invitations plus the addresses just sent.
    const before = getState().locations.pendingInvitations;
    const invitations = await dispatch(fetchPendingLocationInvitations())
      .unwrap()
      .catch(() => [...before, ...sent]);
    if (!wasBrandAdmin) return;
    // The user and locations are read again after the waiting, as they may have changed. The call
    // isn't awaited, so it doesn't delay the caller.
    void sendLocationMilestoneReviewInvite({
      user: selectUser(getState()),
      locationCount: countLocationsWithInvitations(getState().locations.locations, invitations),
    });
  };
