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
    // What an earlier user left would take over at the next start.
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

/** To be done before the page is left, else the next start brings the former user back. */
const leaveUser = (): AppThunk => dispatch => {
  dispatch(userLeft());
  persistor.flush();
};

/** From here on the page is another account's. */
const switchAccount =
  (session: TokenData): AppThunk =>
  dispatch => {
    startSession(session.token);
    writeSession('token', session);
    dispatch(leaveUser());
    // Without a session the new address would start everything a second time.
    dispatch(setToken({ token: session }));
    navigateTo(ROUTES.HOME);
    // The web build loads the page anew, which asks by itself. A session that this one began to renew
    // would be lost: its refresh token spent, the new one answered to nobody.
    if (!isDesktopApp()) return;
    void dispatch(fetchImpersonatableUsers());
    void dispatch(fetchUser());
  };

type ActAs = {
  data: Partial<TokenData>;
  /** Not support acts, but somebody with an account of their own. */
  isOwnAccount?: boolean;
};

/** The own session waits under `ownKey`; acting as the next account from there leaves it alone. */
function keepOwnSession(ownKey: SessionKey) {
  // Whoever acts as one of their locations returns to their own account, and not to that.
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

/** A super admin or a reseller acts as a customer. */
export const impersonate = createAppAsyncThunk('auth/impersonate', (given: ActAs, { dispatch }) => {
  const data = readGiven(given);
  if (!readSession('admin_token')) writeStored(OWN_ACCOUNT_KEY, given.isOwnAccount || undefined);
  keepOwnSession('admin_token');
  writeSession('brand_admin_token', undefined);
  writeSession('impersonation_token', data);
  dispatch(switchAccount(data));
  return { data };
});

/** A brand admin acts as one of its locations. */
export const impersonateLocation = createAppAsyncThunk(
  'auth/impersonateLocation',
  (given: ActAs, { dispatch }) => {
    const data = readGiven(given);
    keepOwnSession('brand_admin_token');
    dispatch(switchAccount(data));
    return { data };
  },
);

/** The one to go back to. */
function readOwnSession(key: SessionKey, sentence: string): TokenData | null {
  const session = readSession(key);
  if (session?.token) return session;
  if (localStorage.getItem(key) !== null) {
    logError(sentence, new Error('The saved session is not readable'));
    return null;
  }
  // Another window has gone back already, and this one was about to follow.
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
 * While nothing is loaded yet: whoever acts as somebody whose session has ended is themselves again, one level up. False
 * when nobody waits there.
 */
export function restoreOwnSession(): boolean {
  const key = readSession('brand_admin_token') ? 'brand_admin_token' : 'admin_token';
  const own = readSession(key);
  if (!own?.token) return false;
  writeSession('token', own);
  writeSession(key, undefined);
  // The next start would go on with it.
  if (key === 'admin_token') writeSession('impersonation_token', undefined);
  return true;
}
