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
  /** A list goes out as `name[]=a&name[]=b`; undefined and null are left out. */
  params?: Params;
  headers?: Record<string, string>;
  signal?: AbortSignal;
  /**
   * The stored session that the request goes out with, such as that of whoever acts as somebody else just now. Its
   * refusal signs out nobody. There is none: the request is the user's.
   */
  sessionKey?: SessionKey;
};

/** For requests that the service may have much to do for; a creation that is merely slow would else come twice. */
export const LONG_WORK = { isLongWork: true } as const;

/** Gives the answer's body, which the endpoint objects turn into our records. */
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
  // The service's contract says what the body is; the endpoint objects check what they rely on.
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
    // Its failure goes to the caller: only a renewal that the service refuses is the end of a session.
    const refreshed = await refreshStoredSession(key, session.refreshToken);
    return sendAs(refreshed.token, details);
  }
}

async function sendInSession(details: RequestDetails): Promise<unknown> {
  const session = currentSession();
  let data: unknown;
  try {
    // Without one the request leaves before the page draws what it was asked for with, which may take longer.
    const tokenRefresh = refreshIfNeeded();
    if (tokenRefresh) await tokenRefresh;
    assertSession(session);
    data = await sendWithTokenRefresh(details, session);
  } catch (error) {
    // The refusal that signed the user out is still theirs; one that reaches the next user is not.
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
    // What was asked for as one user never goes out as another, nor does it while nobody knows.
    const own = await findOwnSession(newer).catch(() => null);
    assertSession(session);
    if (!own) throw error;
    noteShortLivedToken(own);
    continueSession(own.token);
    return sendAs(own.token, details);
  }
}

/** Whose session this is. */
export const fetchSessionOwner = ({ token }: TokenData) =>
  shareRun(`owner of ${token}`, async () =>
    readUser((await sendAs(token, { method: 'GET', path: '/user/me' })) as User | undefined),
  );

/** Windows share the stored session, and another one may have changed the account. */
export async function identifySession(stored: TokenData): Promise<{ session: TokenData; owner: User }> {
  try {
    return { session: stored, owner: await fetchSessionOwner(stored) };
  } catch (error) {
    if (getErrorStatus(error) !== 401) throw error;
    // It has ended since, as it does while a computer sleeps.
    const session = await refreshAccessToken(stored.refreshToken);
    return { session, owner: await fetchSessionOwner(session) };
  }
}

/** The stored session when it is the shown user's. */
async function findOwnSession(stored: TokenData): Promise<TokenData | null> {
  const { user } = mainStore().getState().auth;
  if (!user) return stored;
  const { session, owner } = await identifySession(stored);
  return getRecordId(owner) === getRecordId(user) ? session : null;
}

/** After a 401: the session to try once more with, else `refusal`. */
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
