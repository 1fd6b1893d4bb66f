import type { TokenData, User } from '../core/auth/authTypes';
import { impersonate, restoreOwnSession } from '../core/auth/sessionOperations';
import { getRecordId, readUser } from '../core/auth/userRules';
import { logError } from '../core/log';
import { REDIRECT_AFTER_IMPERSONATE_KEY, ROUTES } from '../core/pages/routes';
import { retryOnce } from '../core/requests/retryOnce';
import { apiClient, fetchSessionOwner } from '../core/service/apiClient';
import { getErrorStatus } from '../core/service/apiError';
import { assertSession, currentSession } from '../core/service/session';
import type { AppThunk } from '../core/store/storeTypes';
import { showGeneralError } from '../core/toasts';
import { loadModule } from '../texts/loadModule';

type Offer = { session: TokenData; path: string };

/** Returns the signed-in user, or null if the service no longer accepts their session. */
async function findUser(): Promise<User | null> {
  try {
    return readUser(await apiClient.get<User | undefined>('/user/me', { sessionKey: 'token' }));
  } catch (error) {
    if (getErrorStatus(error) !== 401) throw error;
    return restoreOwnSession() ? findUser() : null;
  }
}

/**
 * Called if a link contains a session, but another one is stored. Resolves to true if the link's session can be used at
 * once: the service refuses the stored one, or both belong to the same user. Otherwise a dialog names both accounts and
 * asks, since anybody can create such a link. After the switch the user can return to their own account.
 */
export const confirmAccountSwitch =
  ({ session, path }: Offer): AppThunk<Promise<boolean>> =>
  async dispatch => {
    const current = currentSession();
    try {
      const [user, other] = await retryOnce(() => Promise.all([findUser(), fetchSessionOwner(session)]));
      assertSession(current);
      if (!user || getRecordId(user) === getRecordId(other)) return true;
      const { askToSwitchAccount } = await loadModule(() => import('./askToSwitchAccount'));
      assertSession(current);
      // Email addresses, because users can choose any name.
      askToSwitchAccount(user.email, other.email, async () => {
        if (path !== ROUTES.HOME) sessionStorage.setItem(REDIRECT_AFTER_IMPERSONATE_KEY, path);
        await dispatch(impersonate({ data: session, isOwnAccount: true }));
      });
    } catch (error) {
      logError('The session of a link could not be taken up:', error);
      if (current === currentSession()) showGeneralError();
    }
    return false;
  };
