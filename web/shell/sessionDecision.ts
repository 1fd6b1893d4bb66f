import type { TokenData } from '../core/auth/authTypes';
import { getRedirectFromQuery, isPublicRoute, ROUTES, sanitizeRedirectPath } from '../core/pages/routes';
import { toTime } from '../core/service/session';

export type Situation = {
  storage: {
    token: TokenData | null;
    /** The raw text in storage, which may be invalid. */
    impersonation: string | null;
    /** A super admin or reseller impersonates a customer, and their own session is stored. */
    hasAdmin: boolean;
    redirectAfterImpersonate: string | null;
  };
  /** The router's path and query. */
  address: { path: string; query: string };
  store: {
    /** The session that the page uses now. */
    session: TokenData | null;
    /** The session's data are not loaded yet, because the page was offline or a request failed. */
    isUnloaded: boolean;
    /** The user has signed out, and the browser is about to reload the page. */
    isLeaving: boolean;
  };
  network: { isOffline: boolean };
  now: number;
};

export type GateAction =
  | { type: 'stay' }
  /**
   * Without `load` the page shows persisted data. `isNew`: the session has to be stored first. `path` is the page to
   * open.
   */
  | { type: 'enter'; session: TokenData; load: boolean; isNew?: boolean; path?: string }
  | { type: 'impersonate'; session: TokenData }
  | { type: 'dropImpersonation'; fault: string }
  | { type: 'open'; path: string; fault?: string }
  /** Without `path` the URL stays as it is. */
  | { type: 'showPublicPage'; path?: string }
  /** A link contains a session, and another one is stored. */
  | { type: 'confirmSwitch'; session: TokenData; path: string }
  /** `returnTo` is the page to open after the sign-in. */
  | { type: 'signIn'; path: string; returnTo?: string };

/** Decides what to do with the session. Called again whenever the session or the URL has changed. */
export function decideSession(situation: Situation): GateAction {
  const { address, storage, store, network, now } = situation;
  const load = !network.isOffline;

  if (isImpersonationLink(address.path)) return followLink(situation);
  if (store.session?.token) {
    return store.isUnloaded && load ? { type: 'enter', session: store.session, load } : { type: 'stay' };
  }
  if (store.isLeaving) return { type: 'stay' };

  // With `hasAdmin` the impersonation has already started. `token` may then be a newer session, because the user can
  // switch from the customer to one of the customer's locations.
  if (storage.impersonation !== null && !storage.hasAdmin) {
    const session = parseSession(storage.impersonation);
    if (!session)
      return { type: 'dropImpersonation', fault: 'Invalid impersonation token: it holds no session' };
    if (hasExpired(session, now)) {
      return { type: 'dropImpersonation', fault: 'Impersonation token has expired' };
    }
    if (session.token !== storage.token?.token) return { type: 'impersonate', session };
  }

  // A session must not stay in the URL: the browser's history and third-party scripts would see it.
  const { given, query } = takeSession(address.query);
  const here = address.path + query;

  if (storage.token?.token) {
    // The stored session has expired, unless the clock of this computer is wrong: `confirmSwitch` asks the service.
    if (given && toTime(storage.token.refreshTokenExpiresAt) < now) {
      return { type: 'confirmSwitch', session: given, path: here };
    }
    const wanted = sanitizeRedirectPath(storage.redirectAfterImpersonate);
    const isThere = !wanted || wanted.split('?')[0] === address.path;
    const path = isThere ? here : wanted;
    const isMoving = path !== address.path + address.query;
    return { type: 'enter', session: storage.token, load, ...(isMoving && { path }) };
  }

  if (given) return { type: 'enter', session: given, load, isNew: true, path: here };
  if (isPublicRoute(address.path))
    return { type: 'showPublicPage', ...(query !== address.query && { path: here }) };
  const isWorthReturning = query.includes('plan_id=') && sanitizeRedirectPath(here) !== null;
  return { type: 'signIn', path: ROUTES.LOGIN + query, ...(isWorthReturning && { returnTo: here }) };
}

const LINK_PATH = '/impersonate';

export const isImpersonationLink = (path: string) => path === LINK_PATH || path.startsWith(`${LINK_PATH}/`);

function followLink({ address, storage, network, now }: Situation): GateAction {
  const path = getRedirectFromQuery(new URLSearchParams(address.query)) ?? ROUTES.HOME;
  const text = address.path.slice(LINK_PATH.length).split('/').at(-1);
  if (!text) return { type: 'open', path };
  const session = parseSession(decode(text));
  if (!session)
    return { type: 'open', path, fault: 'Failed to parse impersonate token: it holds no session' };
  if (hasExpired(session, now)) return { type: 'open', path: ROUTES.LOGIN, fault: 'Token has expired' };
  if (replacesSession(storage.token, session)) return { type: 'confirmSwitch', session, path };
  return { type: 'enter', session, load: !network.isOffline, isNew: true, path };
}

/** Whether `session` would replace another stored session. */
export const replacesSession = (own: TokenData | null, session: TokenData) =>
  Boolean(own?.token) && own?.token !== session.token;

const hasExpired = ({ expiresAt }: TokenData, now: number) => toTime(expiresAt) < now;

function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return '';
  }
}

/** The text may be invalid: only an object with an access token is a session. */
function parseSession(text: string | null): TokenData | null {
  try {
    const value: Partial<TokenData> | null = JSON.parse(text ?? '');
    const isSession = typeof value?.token === 'string' && value.token !== '';
    return isSession ? (value as TokenData) : null;
  } catch {
    return null;
  }
}

/** Returns the session in the query, and the query without it. */
function takeSession(query: string) {
  const values = new URLSearchParams(query);
  if (!values.has('token')) return { given: null, query };
  const given = parseSession(values.get('token'));
  values.delete('token');
  return { given, query: values.size > 0 ? `?${values}` : '' };
}
