import type { TokenData, User } from '../auth/authTypes';
import { getRecordId, readUser } from '../auth/userRules';
import { detectOperatingSystem, getAppVersion, getPlatformTag } from '../config';
import { shareRun } from '../requests/shareRun';
import { mainStore } from '../store/mainStore';
import { sessionRefused } from '../store/serviceEvents';
import { ApiError, getErrorStatus } from './apiError';
import { type Params, type RequestDetails, sendRequest } from './sendRequest';
import {
  assertSession,
  continueSession,
  currentBearer,
  currentSession,
  getTokenFromStorage,
  readSession,
  type SessionKey,
} from './session';
import {
  expiresSoon,
  noteShortLivedToken,
  refreshAccessToken,
  refreshIfNeeded,
  refreshStoredSession,
} from './tokenRefresh';

type ApiOptions = Pick<RequestDetails, 'isLongWork'> & {
  /** Arrays are sent as `name[]=a&name[]=b`; undefined and null are left out. */
  params?: Params;
  headers?: Record<string, string>;
  signal?: AbortSignal;
  /**
   * Sends the request with another stored session, for example that of an impersonating admin. A 401 then doesn't sign
   * the user out. If there is no such session, the user's is used.
   */
  sessionKey?: SessionKey;
};

/** Uses a longer timeout. Otherwise users would repeat a slow creation, and get two items. */
export const LONG_WORK = { isLongWork: true } as const;

/** Resolves to the response's body, which the `…Api` objects convert into our records. */
export const apiClient = {
  get: <T>(path: string, options?: ApiOptions) => request<T>('GET', path, undefined, options),
  post: <T>(path: string, body?: unknown, options?: ApiOptions) => request<T>('POST', path, body, options),
  put: <T>(path: string, body?: unknown, options?: ApiOptions) => request<T>('PUT', path, body, options),
  patch: <T>(path: string, body?: unknown, options?: ApiOptions) => request<T>('PATCH', path, body, options),
  delete: <T>(path: string, options?: ApiOptions) => request<T>('DELETE', path, undefined, options),
};

async function request<T>(method: string, path: string, body: unknown, options: ApiOptions = {}): Promise<T> {
  const { sessionKey, ...rest } = options;
  const details = { ...rest, method, path, body };
  const owner = sessionKey && readSession(sessionKey);
  const data = await (sessionKey && owner?.token
    ? sendWithStoredSession(sessionKey, owner, details)
    : sendInSession(details));
  // The `…Api` objects check the fields that they need.
  return data as T;
}

async function sendWithStoredSession(key: SessionKey, owner: TokenData, details: RequestDetails) {
  const session = expiresSoon(owner)
    ? await refreshStoredSession(key, owner.refreshToken).catch(() => owner)
    : owner;
  try {
    return await sendAs(session.token, details);
  } catch (error) {
    if (getErrorStatus(error) !== 401 || !session.refreshToken) throw error;
    // If this fails, the caller gets the error, but nobody is signed out.
    const refreshed = await refreshStoredSession(key, session.refreshToken);
    return sendAs(refreshed.token, details);
  }
}

async function sendInSession(details: RequestDetails): Promise<unknown> {
  const session = currentSession();
  let data: unknown;
  try {
    // Only awaits a token refresh if there is one. Otherwise the request is sent at once, before React renders the
    // page.
    const tokenRefresh = refreshIfNeeded();
    if (tokenRefresh) await tokenRefresh;
    assertSession(session);
    data = await sendWithTokenRefresh(details, session);
  } catch (error) {
    // After a sign-out the caller gets `error`, which may have caused it. If another user has signed in, the caller
    // gets an `AbortError`.
    if (currentBearer()) assertSession(session);
    throw error;
  }
  assertSession(session);
  return data;
}

async function sendWithTokenRefresh(details: RequestDetails, session: number): Promise<unknown> {
  const bearer = currentBearer();
  try {
    return await sendAs(bearer, details);
  } catch (error) {
    const isRefused = error instanceof ApiError && error.status === 401;
    if (!isRefused || currentSession() !== session) throw error;
    const newer = await findNewerSession(bearer, error);
    assertSession(session);
    if (newer.token === currentBearer()) return sendAs(newer.token, details);
    // If the newer session belongs to another user, or if this can't be checked, the request isn't retried.
    const own = await findOwnSession(newer).catch(() => null);
    assertSession(session);
    if (!own) throw error;
    noteShortLivedToken(own);
    continueSession(own.token);
    return sendAs(own.token, details);
  }
}

/** Resolves to the user who owns a session. */
export const fetchSessionOwner = ({ token }: TokenData) =>
  shareRun(`owner of ${token}`, async () =>
    readUser((await sendAs(token, { method: 'GET', path: '/user/me' })) as User | undefined),
  );

/** Finds out who owns the stored session, because another window may have switched accounts. */
export async function identifySession(stored: TokenData): Promise<{ session: TokenData; owner: User }> {
  try {
    return { session: stored, owner: await fetchSessionOwner(stored) };
  } catch (error) {
    if (getErrorStatus(error) !== 401) throw error;
    // The access token has expired, for example while the computer was asleep.
    const session = await refreshAccessToken(stored.refreshToken);
    return { session, owner: await fetchSessionOwner(session) };
  }
}

/** Returns the stored session if it belongs to the shown user, else null. */
async function findOwnSession(stored: TokenData): Promise<TokenData | null> {
  const { user } = mainStore().getState().auth;
  if (!user) return stored;
  const { session, owner } = await identifySession(stored);
  return getRecordId(owner) === getRecordId(user) ? session : null;
}

/** After a 401: returns the session for a retry. Throws `refusal`, or the error of the token refresh. */
async function findNewerSession(refused: string, refusal: ApiError): Promise<TokenData> {
  const stored = getTokenFromStorage();
  if (stored?.token && stored.token !== refused) return stored;
  if (!stored?.refreshToken) {
    mainStore().dispatch(sessionRefused());
    throw refusal;
  }
  try {
    return await refreshAccessToken(stored.refreshToken);
  } catch (error) {
    const isOtherFailure = error instanceof ApiError && error.status !== undefined && error.status !== 401;
    throw isOtherFailure ? error : refusal;
  }
}

function sendAs(bearer: string, details: RequestDetails): Promise<unknown> {
  const headers = {
    ...(bearer && { Authorization: `Bearer ${bearer}` }),
    ...details.headers,
    'X-App-Platform': getPlatformTag(),
    'X-App-Version': getAppVersion(),
    'X-Platform': detectOperatingSystem(),
  };
  return sendRequest({ ...details, headers });
}
