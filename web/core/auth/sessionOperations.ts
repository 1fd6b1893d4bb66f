import { isDesktopApp } from '../config';
import { logError, setReportedUser } from '../log';
import { getCurrentPath, navigateTo, ROUTES } from '../pages/routes';
import { currentBearer, readSession, type SessionKey, startSession, writeSession } from '../service/session';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import { persistor } from '../store/persistence';
import { writeStored } from '../store/stored';
import type { AppThunk } from '../store/storeTypes';
import { fetchImpersonatableUsers } from '../users/usersOperations';
import { setToken, userLeft } from './authActions';
import { fetchUser } from './authOperations';
import type { TokenData } from './authTypes';
import { OWN_ACCOUNT_KEY } from './impersonation';

export const login = createAppAsyncThunk('auth/login', (session: TokenData, { dispatch }) => {
  if (session.token) {
    startSession(session.token);
    // Removes all sessions of an earlier user, which the next page load would restore.
    for (const key of ALL_SESSIONS) writeSession(key, key === 'token' ? session : undefined);
    void dispatch(fetchImpersonatableUsers());
    void dispatch(fetchUser());
  }
  return session;
});

const ALL_SESSIONS = ['token', 'admin_token', 'brand_admin_token', 'impersonation_token'] as const;

export const logout = createAppAsyncThunk('auth/logout', (_: void, { dispatch }) => {
  for (const key of ALL_SESSIONS) writeSession(key, undefined);
  startSession('');
  setReportedUser(null);
  dispatch(leaveUser());
  if (getCurrentPath() !== ROUTES.LOGIN) navigateTo(ROUTES.LOGIN, { replace: true });
});

/** Persists the reset state at once: otherwise the next page load would restore the former user. */
const leaveUser = (): AppThunk => dispatch => {
  dispatch(userLeft());
  persistor.flush();
};

/** Switches to the user whom this session belongs to. */
const switchAccount =
  (session: TokenData): AppThunk =>
  dispatch => {
    startSession(session.token);
    writeSession('token', session);
    dispatch(leaveUser());
    // Before navigating: without a session in the store, the new page would load everything a second time.
    dispatch(setToken({ token: session }));
    navigateTo(ROUTES.HOME);
    // On the web `navigateTo` reloads the page, which then loads the user. If a token refresh started here, its
    // response would be lost, and with it the session.
    if (!isDesktopApp()) return;
    void dispatch(fetchImpersonatableUsers());
    void dispatch(fetchUser());
  };

type ActAs = {
  data: Partial<TokenData>;
  /** The impersonating user has an account of their own, such as a reseller. The support team has none. */
  isOwnAccount?: boolean;
};

/** Stores the admin's own session under `ownKey`, unless one is already there from an earlier impersonation. */
function keepOwnSession(ownKey: SessionKey) {
  // While a brand admin impersonates a location, `brand_admin_token` is their own session, and `token` the location's.
  const own = readSession('brand_admin_token') ?? readSession('token');
  if (own && !readSession(ownKey)) writeSession(ownKey, own);
}

const readGiven = ({ data }: ActAs): TokenData => ({
  token: data.token ?? '',
  refreshToken: data.refreshToken ?? '',
  expiresAt: data.expiresAt ?? '',
  refreshTokenExpiresAt: data.refreshTokenExpiresAt ?? '',
  role: data.role,
  subscriptionState: data.subscriptionState,
  locale: data.locale,
});

/** A super admin or reseller impersonates a customer. */
export const impersonate = createAppAsyncThunk('auth/impersonate', (given: ActAs, { dispatch }) => {
  const data = readGiven(given);
  if (!readSession('admin_token')) writeStored(OWN_ACCOUNT_KEY, given.isOwnAccount || undefined);
  keepOwnSession('admin_token');
  writeSession('brand_admin_token', undefined);
  writeSession('impersonation_token', data);
  dispatch(switchAccount(data));
  return { data };
});

/** A brand admin impersonates one of their locations. */
export const impersonateLocation = createAppAsyncThunk(
  'auth/impersonateLocation',
  (given: ActAs, { dispatch }) => {
    const data = readGiven(given);
    keepOwnSession('brand_admin_token');
    dispatch(switchAccount(data));
    return { data };
  },
);

/** Returns the session to go back to, or null. */
function readOwnSession(key: SessionKey, sentence: string): TokenData | null {
  const session = readSession(key);
  if (session?.token) return session;
  if (localStorage.getItem(key) !== null) {
    logError(sentence, new Error('The saved session is not readable'));
    return null;
  }
  // Another window has already returned to the admin's session, but this one hasn't switched to it yet.
  const current = readSession('token');
  return current?.token && current.token !== currentBearer() ? current : null;
}

export const returnToAdmin = createAppAsyncThunk(
  'auth/returnToAdmin',
  async (_: void, { dispatch }): Promise<TokenData | null> => {
    const session = readOwnSession('admin_token', 'Failed to return to admin:');
    if (!session) {
      await dispatch(logout());
      return null;
    }
    for (const key of ALL_SESSIONS) if (key !== 'token') writeSession(key, undefined);
    dispatch(switchAccount(session));
    return session;
  },
);

export const returnToBrandAdmin = createAppAsyncThunk(
  'auth/returnToBrandAdmin',
  async (_: void, { dispatch }): Promise<TokenData | null> => {
    const session = readOwnSession('brand_admin_token', 'Failed to return to brand admin:');
    if (!session) return dispatch(returnToAdmin()).unwrap();
    writeSession('brand_admin_token', undefined);
    dispatch(switchAccount(session));
    return session;
  },
);

/**
 * Replaces the stored session, which the service has refused, with that of the admin who impersonates the user. Returns
 * false if nobody does.
 */
export function restoreOwnSession(): boolean {
  const key = readSession('brand_admin_token') ? 'brand_admin_token' : 'admin_token';
  const own = readSession(key);
  if (!own?.token) return false;
  writeSession('token', own);
  writeSession(key, undefined);
  // Otherwise the next page load would start the impersonation again.
  if (key === 'admin_token') writeSession('impersonation_token', undefined);
  return true;
}
