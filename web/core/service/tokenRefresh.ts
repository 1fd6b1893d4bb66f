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
  /** Until this time (`performance.now()`) no refresh is sent: each attempt fails with `lastError`. */
  blockedUntil: number;
  lastError?: unknown;
  /**
   * An access token that was already about to expire when it was issued. It is only refreshed after a 401: otherwise
   * every request would cause another refresh.
   */
  shortLivedToken?: string;
};

const refreshState: RefreshState = { blockedUntil: 0 };

export const expiresSoon = ({ expiresAt }: TokenData) =>
  toTime(expiresAt) - Date.now() < TOKEN_REFRESH_MARGIN_MS;

/**
 * Call this after each token refresh, also of another window. Otherwise two windows would refresh short-lived tokens in
 * turns, without end.
 */
export function noteShortLivedToken(session: TokenData): void {
  refreshState.shortLivedToken = expiresSoon(session) ? session.token : undefined;
}

/** Refreshes the stored session if its access token is about to expire, else returns undefined. Never rejects. */
export function refreshIfNeeded(): Promise<unknown> | undefined {
  if (isOffline()) return undefined;
  const session = getTokenFromStorage();
  if (!session?.refreshToken || !session.expiresAt || session.token === refreshState.shortLivedToken)
    return undefined;
  // Another window has stored this session, maybe for another user. This window notices that when the service refuses
  // its own token.
  if (session.token !== currentBearer() || !expiresSoon(session)) return undefined;
  return refreshAccessToken(session.refreshToken).catch(() => {});
}

/**
 * Refreshes the current session. If the service refuses with 401, the user is signed out. After other errors there is a
 * delay before the next attempt.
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
 * Refreshes a stored session. Simultaneous calls share one request. Resolves to the session that is stored afterwards:
 * another window, a sign-in or an impersonation may have replaced it.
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
 * A refresh token works only once. Without this lock the second window would be refused, and all windows signed out.
 */
async function withWindowLock<T>(task: () => Promise<T>): Promise<T> {
  let run: Promise<T> | undefined;
  const start = () => (run ??= task());
  try {
    // The lock may be missing: on http pages, or without permission to store data. The timeout is for a window that is
    // frozen and never releases the lock.
    const signal = AbortSignal.timeout(TIMEOUT_MS.tokenRefresh);
    await navigator.locks.request('renew-session', { signal }, start);
  } catch {
    // If the lock fails, the task runs without it. Errors of the task itself are thrown by `start()` below.
  }
  return start();
}

/** Sent without the access token and the headers that identify the page. */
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

/**
 * The user may have started or ended an impersonation meanwhile: stores the new tokens under the key that has the
 * session now.
 */
function storeRefreshedSession(refreshed: TokenData, usedRefreshToken: string): void {
  for (const key of ['token', 'admin_token', 'brand_admin_token'] as const) {
    const stored = readSession(key);
    if (stored?.refreshToken !== usedRefreshToken) continue;
    const session = { ...stored, ...refreshed };
    writeSession(key, session);
    if (key !== 'token') continue;
    noteShortLivedToken(session);
    // Another window may have stored this session for another user.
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
