import type { TokenData } from '../auth/authTypes';
import { AppConfig } from '../config';
import { mainStore } from '../store/mainStore';
import { sessionRefused, tokenRenewed } from '../store/serviceEvents';
import { ApiError } from './apiError';
import { isOffline } from './network';
import { PATIENCE_MS } from './patience';
import { sendRequest } from './sendRequest';
import { continueSession, currentBearer, getTokenFromStorage, readSession, writeSession } from './session';

export const TOKEN_REFRESH_MARGIN_MS = 300_000;
export const REFRESH_RETRY_DELAY_MS = 15_000;
export const RATE_LIMIT_DELAY_MS = 60_000;

type RefreshState = {
  inFlight?: Promise<TokenData>;
  /** Until this time, on the clock that nobody sets, no renewal starts; each fails with `lastError`. */
  blockedUntil: number;
  lastError?: unknown;
  /** An access token that came with so little life that renewing it again would never end. */
  shortLivedToken?: string;
};

const refreshState: RefreshState = { blockedUntil: 0 };

export const endsSoon = ({ expiresAt }: TokenData) =>
  Date.parse(expiresAt) - Date.now() < TOKEN_REFRESH_MARGIN_MS;

/** For every session that has just come. Two windows would else renew each other's for ever. */
export function noteLife(session: TokenData): void {
  refreshState.shortLivedToken = endsSoon(session) ? session.token : undefined;
}

/**
 * Renews the stored session when its access token is about to end. A failure changes nothing. Gives nothing to wait
 * for when there is no need.
 */
export function renewIfNeeded(): Promise<unknown> | undefined {
  if (isOffline()) return undefined;
  const session = getTokenFromStorage();
  if (!session?.refreshToken || !session.expiresAt || session.token === refreshState.shortLivedToken)
    return undefined;
  // Another window has stored it: whose it is shows when this window's own is refused.
  if (session.token !== currentBearer() || !endsSoon(session)) return undefined;
  return refreshAccessToken(session.refreshToken).catch(() => {});
}

/**
 * Buys a new access token. All callers of one moment share one request. Gives the stored session, which may be the
 * work of another window.
 */
export function refreshAccessToken(refreshToken: string): Promise<TokenData> {
  if (refreshState.inFlight) return refreshState.inFlight;
  if (performance.now() < refreshState.blockedUntil) return Promise.reject(refreshState.lastError);
  const run = oneWindowAtATime(() => renew(refreshToken)).finally(() => {
    refreshState.inFlight = undefined;
  });
  refreshState.inFlight = run;
  return run;
}

/**
 * A refresh token buys once. Without taking turns, the window whose renewal comes second is refused
 * and would sign out everybody.
 */
async function oneWindowAtATime<T>(task: () => Promise<T>): Promise<T> {
  let run: Promise<T> | undefined;
  const begin = () => (run ??= task());
  try {
    // Browsers have no locks on plain http pages, and refuse them to a page that may store nothing. A window that
    // hangs, or sleeps in the background, never gives its turn back.
    const signal = AbortSignal.timeout(PATIENCE_MS.renewal);
    await navigator.locks.request('renew-session', { signal }, begin);
  } catch {
    // That of the task itself reaches whoever waits for it.
  }
  return begin();
}

async function renew(refreshToken: string): Promise<TokenData> {
  const before = findReplacement(refreshToken);
  if (before) return before;
  let session: TokenData;
  try {
    session = await getRefreshToken(refreshToken);
  } catch (error) {
    const replacement = findReplacement(refreshToken);
    if (replacement) return replacement;
    if (!(error instanceof ApiError && error.status === 401)) {
      refreshState.lastError = error;
      refreshState.blockedUntil = performance.now() + retryDelay(error);
    } else if (getTokenFromStorage()) {
      mainStore().dispatch(sessionRefused());
    }
    throw error;
  }
  refreshState.blockedUntil = 0;
  refreshState.lastError = undefined;
  putBack(session, refreshToken);
  const stored = getTokenFromStorage();
  if (!stored?.token) throw new Error('Signed out while the session was renewed');
  return stored;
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
    signal: AbortSignal.timeout(PATIENCE_MS.renewal),
  })) as TokenData | undefined;
  if (!session?.token) throw new Error('Refresh returned no token');
  return session;
}

/** Where the own session of whoever acts as somebody else waits for them. */
export type WaitingSessionKey = 'admin_token' | 'brand_admin_token';

const waitingRuns = new Map<string, Promise<TokenData>>();

/** Renews a waiting session in its own place. `used` is the one that is about to end or was refused. */
export function renewWaiting(key: WaitingSessionKey, used: TokenData): Promise<TokenData> {
  const run =
    waitingRuns.get(used.refreshToken) ??
    oneWindowAtATime(async () => {
      const held = readSession(key);
      if (held?.token && held.refreshToken !== used.refreshToken) return held;
      const renewed = await getRefreshToken(used.refreshToken);
      putBack(renewed, used.refreshToken);
      return renewed;
    }).finally(() => waitingRuns.delete(used.refreshToken));
  waitingRuns.set(used.refreshToken, run);
  return run;
}

/** The session may have been left while the reply was on its way: it goes where its owner is now. */
function putBack(session: TokenData, usedRefreshToken: string): void {
  const stored = getTokenFromStorage();
  if (stored?.refreshToken === usedRefreshToken) {
    noteLife(session);
    writeSession('token', session);
    // Another window may have stored it for another user.
    if (stored.token === currentBearer()) {
      continueSession(session.token);
      mainStore().dispatch(tokenRenewed(session));
    }
  }
  for (const key of ['admin_token', 'brand_admin_token'] as const) {
    if (readSession(key)?.refreshToken === usedRefreshToken) writeSession(key, session);
  }
}

/** The stored session, when a sign-in, another window or a change of account put it there meanwhile. */
function findReplacement(usedRefreshToken: string): TokenData | undefined {
  const stored = getTokenFromStorage();
  return stored?.token && stored.refreshToken !== usedRefreshToken ? stored : undefined;
}

function retryDelay(error: unknown): number {
  if (!(error instanceof ApiError && error.status === 429)) return REFRESH_RETRY_DELAY_MS;
  const seconds = Number(error.headers.get('retry-after'));
  return seconds > 0 ? seconds * 1000 : RATE_LIMIT_DELAY_MS;
}
