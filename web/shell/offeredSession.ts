import type { TokenData } from '../core/auth/authTypes';
import { impersonate } from '../core/auth/sessionOperations';
import { userApi } from '../core/auth/userApi';
import { getRecordId, nameAccount } from '../core/auth/userRules';
import { logError } from '../core/log';
import { REDIRECT_AFTER_IMPERSONATE_KEY, ROUTES } from '../core/pages/routes';
import { findOwner } from '../core/service/apiClient';
import { assertSession, currentSession } from '../core/service/session';
import type { AppThunk } from '../core/store/storeTypes';
import { showGeneralError } from '../core/toasts';
import { loadModule } from '../texts/loadModule';

type Offer = { session: TokenData; path: string };

/**
 * A link brought a session while another one is at work. Anybody can make such a link, so nothing changes until
 * the user has read whose account it leads into; theirs then waits for them. `enter` takes up one of their own.
 */
export const considerSession =
  ({ session, path }: Offer, enter: () => void): AppThunk<Promise<void>> =>
  async dispatch => {
    const current = currentSession();
    try {
      const [user, other] = await Promise.all([userApi.fetchUser(), findOwner(session)]);
      assertSession(current);
      if (getRecordId(user) === getRecordId(other)) return enter();
      const { askToGoOnAs } = await loadModule(() => import('./askToGoOnAs'));
      assertSession(current);
      askToGoOnAs(nameAccount(user), nameAccount(other), async () => {
        if (path !== ROUTES.HOME) sessionStorage.setItem(REDIRECT_AFTER_IMPERSONATE_KEY, path);
        await dispatch(impersonate({ data: session, isOwnAccount: true }));
      });
    } catch (error) {
      logError('The session of a link could not be taken up:', error);
      if (current === currentSession()) showGeneralError();
    }
  };
