import type { TokenData, User } from '../core/auth/authTypes';
import { impersonate, takeBackOwnSession } from '../core/auth/sessionOperations';
import { getRecordId, readUser } from '../core/auth/userRules';
import { logError } from '../core/log';
import { REDIRECT_AFTER_IMPERSONATE_KEY, ROUTES } from '../core/pages/routes';
import { apiClient, findOwner } from '../core/service/apiClient';
import { getErrorStatus } from '../core/service/apiError';
import { assertSession, currentSession } from '../core/service/session';
import type { AppThunk } from '../core/store/storeTypes';
import { showGeneralError } from '../core/toasts';
import { loadModule } from '../texts/loadModule';

type Offer = { session: TokenData; path: string };

/** Who is signed in here; null when the service no longer accepts their session. */
async function findUser(): Promise<User | null> {
  try {
    return readUser(await apiClient.get<User | undefined>('/user/me', { asOwner: 'token' }));
  } catch (error) {
    if (getErrorStatus(error) !== 401) throw error;
    return takeBackOwnSession() ? findUser() : null;
  }
}

/**
 * A link brought a session while another one is stored. Says whether it is to be taken up at once: nobody is signed in
 * any more, or it is the user's own. Anybody can make such a link, so else nothing changes until the user has read whose
 * account it leads into; theirs then waits for them.
 */
export const considerSession =
  ({ session, path }: Offer): AppThunk<Promise<boolean>> =>
  async dispatch => {
    const current = currentSession();
    try {
      const [user, other] = await Promise.all([findUser(), findOwner(session)]);
      assertSession(current);
      if (!user || getRecordId(user) === getRecordId(other)) return true;
      const { askToGoOnAs } = await loadModule(() => import('./askToGoOnAs'));
      assertSession(current);
      // Names are anybody's choice.
      askToGoOnAs(user.email, other.email, async () => {
        if (path !== ROUTES.HOME) sessionStorage.setItem(REDIRECT_AFTER_IMPERSONATE_KEY, path);
        await dispatch(impersonate({ data: session, isOwnAccount: true }));
      });
    } catch (error) {
      logError('The session of a link could not be taken up:', error);
      if (current === currentSession()) showGeneralError();
    }
    return false;
  };
