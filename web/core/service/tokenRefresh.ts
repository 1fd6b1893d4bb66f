import type { TokenData } from '../auth/authTypes';
import { AppConfig } from '../config';
import { shareRun } from '../requests/shareRun';
import { mainStore } from '../store/mainStore';
import { sessionRefused, tokenRefreshed } from '../store/serviceEvents';
import { ApiError, getErrorStatus } from './apiError';
import { isOffline } from './network';
import { TIMEOUT_MS } from './timeouts';
import { sendRequest } from './sendRequest';
import {
  continueSession,
  currentBearer,
  getTokenFromStorage,
  readSession,
  type SessionKey,
  toTime,
  writeSession,
} from './session';

export const TOKEN_REFRESH_MARGIN_MS = 300_000;
export const REFRESH_RETRY_DELAY_MS = 15_000;
export const RATE_LIMIT_DELAY_MS = 60_000;

type RefreshState = {
  /** Until this time, on the clock that nobody sets, no renewal starts; each fails with `lastError`. */
  blockedUntil: number;
  lastError?: unknown;
  /** An access token that came with so little life that renewing it again would never end. */
  shortLivedToken?: string;
};

const refreshState: RefreshState = { blockedUntil: 0 };

export const expiresSoon = ({ expiresAt }: TokenData) =>
  toTime(expiresAt) - Date.now() < TOKEN_REFRESH_MARGIN_MS;

/** For every session that has just come. Two windows would else renew each other's for ever. */
export function noteShortLivedToken(session: TokenData): void {
  refreshState.shortLivedToken = expiresSoon(session) ? session.token : undefined;
}

/**
 * Renews the stored session when its access token is about to end. A failure changes nothing. Gives nothing to wait
 * for when there is no need.
 */
export function refreshIfNeeded(): Promise<unknown> | undefined {
  if (isOffline()) return undefined;
  const session = getTokenFromStorage();
  if (!session?.refreshToken || !session.expiresAt || session.token === refreshState.shortLivedToken)
    return undefined;
  // Another window has stored it: whose it is shows when this window's own is refused.
  if (session.token !== currentBearer() || !expiresSoon(session)) return undefined;
  return refreshAccessToken(session.refreshToken).catch(() => {});
}

/**
 * Renews the session at work. It ends when the service itself refuses; after any other failure there is a pause before
 * the next try.
 */
export const refreshAccessToken = (refreshToken: string): Promise<TokenData> =>
  shareRun('token refresh', async () => {
    if (performance.now() < refreshState.blockedUntil) throw refreshState.lastError;
    try {
      const session = await refreshStoredSession('token', refreshToken);
      refreshState.blockedUntil = 0;
      return session;
    } catch (error) {
      if (getErrorStatus(error) !== 401) {
        refreshState.lastError = error;
        refreshState.blockedUntil = performance.now() + retryDelay(error);
      } else if (getTokenFromStorage()) {
        mainStore().dispatch(sessionRefused());
      }
      throw error;
    }
  });

/**
 * Buys a new access token for a stored session, once for all who ask. Gives what is stored then, which may be the work
 * of another window, a sign-in or a change of account.
 */
export function refreshStoredSession(key: SessionKey, refreshToken: string): Promise<TokenData> {
  const findReplacement = () => {
    const stored = readSession(key);
    return stored?.token && stored.refreshToken !== refreshToken ? stored : undefined;
  };
  const refresh = async () => {
    const earlier = findReplacement();
    if (earlier) return earlier;
    try {
      const refreshed = await getRefreshToken(refreshToken);
      storeRefreshedSession(refreshed, refreshToken);
      return readSession(key) ?? refreshed;
    } catch (error) {
      const replacement = findReplacement();
      if (replacement) return replacement;
      throw error;
    }
  };
  return shareRun(`refresh of ${refreshToken}`, () => withWindowLock(refresh));
}

/**
 * A refresh token buys once. Without taking turns, the window whose renewal comes second is refused
 * and would sign out everybody.
 */
async function withWindowLock<T>(task: () => Promise<T>): Promise<T> {
  let run: Promise<T> | undefined;
  const start = () => (run ??= task());
  try {
    // Browsers have no locks on plain http pages, and refuse them to a page that may store nothing. A window that
    // hangs, or sleeps in the background, never gives its turn back.
    const signal = AbortSignal.timeout(TIMEOUT_MS.tokenRefresh);
    await navigator.locks.request('renew-session', { signal }, start);
  } catch {
    // That of the task itself reaches whoever waits for it.
  }
  return start();
}

/** The token request. It carries neither bearer nor identifying headers. */
async function getRefreshToken(refreshToken: string): Promise<TokenData> {
  const session = (await sendRequest({
    method: 'POST',
    path: '/v1/token',
    headers: { 'Content-Type': 'application/x-www-form-urlencoded' },
    body: new URLSearchParams({
      grant_type: 'refresh_token',
      refresh_token: refreshToken,
      client_id: AppConfig.CLIENT_ID,
    }),
    signal: AbortSignal.timeout(TIMEOUT_MS.tokenRefresh),
  })) as TokenData | undefined;
  if (!session?.token) throw new Error('Refresh returned no token');
  return session;
}

/** The session may have been left while the reply was on its way: it goes where its owner is now. */
function storeRefreshedSession(refreshed: TokenData, usedRefreshToken: string): void {
  for (const key of ['token', 'admin_token', 'brand_admin_token'] as const) {
    const stored = readSession(key);
    if (stored?.refreshToken !== usedRefreshToken) continue;
    const session = { ...stored, ...refreshed };
    writeSession(key, session);
    if (key !== 'token') continue;
    noteShortLivedToken(session);
    // Another window may have stored it for another user.
    if (stored.token !== currentBearer()) continue;
    continueSession(session.token);
    mainStore().dispatch(tokenRefreshed(session));
  }
}

function retryDelay(error: unknown): number {
  if (!(error instanceof ApiError && error.status === 429)) return REFRESH_RETRY_DELAY_MS;
  const seconds = Number(error.headers.get('retry-after'));
  return seconds > 0 ? seconds * 1000 : RATE_LIMIT_DELAY_MS;
}
