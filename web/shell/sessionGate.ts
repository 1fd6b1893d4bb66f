import type { To } from 'react-router';
import { setRequesting, setToken, userLeft } from '../core/auth/authActions';
import { fetchUser } from '../core/auth/authOperations';
import { impersonate } from '../core/auth/sessionOperations';
import { isDesktopApp } from '../core/config';
import { fetchBusinessTypes } from '../core/enums/enumsOperations';
import { pageHistory } from '../core/pages/pageHistory';
import {
  getCurrentPath,
  isPublicRoute,
  isSsoPath,
  REDIRECT_AFTER_IMPERSONATE_KEY,
  ROUTES,
} from '../core/pages/routes';
import { dropUnsavedWork } from '../core/pages/unsavedWork';
import { startLatest } from '../core/requests/latest';
import { isOffline } from '../core/service/network';
import { readSession, startSession, writeSession } from '../core/service/session';
import { playerPort } from '../core/store/playerPort';
import type { AppStore } from '../core/store/storeTypes';
import { confirmAccountSwitch } from './confirmAccountSwitch';
import { fetchPart, frame } from './modules';
import { fetchImpersonatableUsers } from '../core/users/usersOperations';
import { storeDestination } from './destination';
import { decideSession, type GateAction, type Situation } from './sessionDecision';
import { readSsoFragment, takeSsoSessionFromUrl } from './ssoSession';

const RETRY_MS = 15_000;

/**
 * Reacts to every change of session and URL: redirects signed-out users to the sign-in page, and loads the data of
 * signed-in ones. The first decision is made before the first render.
 */
export function startSessionGate(store: AppStore): void {
  const { dispatch, getState } = store;
  let isUnloaded = false;
  let hasRedirected = false;
  let isConfirming = false;
  let retry: ReturnType<typeof setTimeout> | undefined;

  function readSituation(): Situation {
    const { pathname, search } = pageHistory.getLocation();
    const { tokenData, loggingOut } = getState().auth;
    return {
      storage: {
        token: readSession('token'),
        impersonation: tryStorage(() => localStorage.getItem('impersonation_token')),
        hasAdmin: tryStorage(() => localStorage.getItem('admin_token')) !== null,
        redirectAfterImpersonate: tryStorage(() => sessionStorage.getItem(REDIRECT_AFTER_IMPERSONATE_KEY)),
      },
      address: { path: pathname, query: search },
      store: { session: tokenData, isUnloaded, isLeaving: loggingOut && !isDesktopApp() },
      network: { isOffline: isOffline() },
      now: Date.now(),
    };
  }

  /** Resets the state of the previous user, if there is one. The new session may belong to another user. */
  function forgetUser() {
    if (getState().auth.user) dispatch(userLeft());
  }

  function enter({ session, load, isNew, path }: Extract<GateAction, { type: 'enter' }>) {
    if (isNew) {
      writeSession('impersonation_token', undefined);
      writeSession('token', session);
      forgetUser();
    }
    // Starts with the persisted crossfade: offline, the user's record can't be loaded.
    playerPort.setCrossfadeDuration(getState().auth.user?.crossFadeDuration);
    tryStorage(() => sessionStorage.removeItem(REDIRECT_AFTER_IMPERSONATE_KEY));
    startSession(session.token);
    // Without persisted zones there is nothing to show before the responses have arrived.
    const isWaiting = load && !isUnloaded && getState().zones.zones.length === 0;
    dispatch(setRequesting({ requesting: isWaiting }));
    dispatch(setToken({ token: session }));
    isUnloaded = !load;
    if (load) {
      void loadUser();
      void dispatch(fetchImpersonatableUsers());
      void dispatch(fetchBusinessTypes());
    }
    if (path) pageHistory.replace(path);
    if (!isPublicRoute(pageHistory.getLocation().pathname)) fetchPart(frame).catch(() => {});
  }

  /**
   * Asks the service, and if necessary the user, whether to switch to the account in the URL. Until the service has
   * answered, the stored session isn't started: if the service refused it, the new session would be signed out, too.
   */
  async function confirmSwitch({ session, path }: Extract<GateAction, { type: 'confirmSwitch' }>) {
    isConfirming = true;
    // The session must not stay in the URL: the browser's history and third-party scripts would see it. `openApp=0`
    // prevents the redirect to the mobile app: if it isn't installed, Android would reload the page, and the session
    // would be lost.
    pageHistory.replace(`${ROUTES.HOME}?openApp=0`);
    const canSwitch = await dispatch(confirmAccountSwitch({ session, path }));
    isConfirming = false;
    if (canSwitch) enter({ type: 'enter', session, load: !isOffline(), isNew: true, path });
    else decide();
  }

  /** Retries after an error: after a power cut, the browser may be online long before the router has a connection. */
  async function loadUser() {
    const isLatest = startLatest('user of the session');
    const { meta } = await dispatch(fetchUser());
    if (!isLatest()) return;
    if (meta.requestStatus === 'fulfilled') return returnFromSignIn();
    isUnloaded = true;
    clearTimeout(retry);
    retry = setTimeout(decide, RETRY_MS);
  }

  /** Leaves the sign-in page, if the user was redirected there only because their record arrived late. */
  function returnFromSignIn() {
    const { pathname, state } = pageHistory.getLocation();
    const from: To | undefined = state?.from;
    if (pathname === ROUTES.LOGIN && from) pageHistory.replace(from);
  }

  /** Retries if there is a session, but its user is still missing. */
  function retryMissingUser() {
    const { user, tokenData, requesting } = getState().auth;
    if (!tokenData || user || requesting) return;
    isUnloaded = true;
    decide();
  }

  function act(action: GateAction): void {
    if ('fault' in action && action.fault) console.error(action.fault);
    switch (action.type) {
      case 'stay':
        return;
      case 'enter':
        return enter(action);
      case 'impersonate':
        return void dispatch(impersonate({ data: action.session }));
      case 'dropImpersonation':
        writeSession('impersonation_token', undefined);
        return decide();
      case 'open':
        tryStorage(() => sessionStorage.removeItem(REDIRECT_AFTER_IMPERSONATE_KEY));
        return pageHistory.replace(action.path);
      case 'confirmSwitch':
        return void confirmSwitch(action);
      case 'showPublicPage':
        forgetUser();
        if (action.path) pageHistory.replace(action.path);
        return void dispatch(setRequesting({ requesting: false }));
      case 'signIn':
        if (action.returnTo) storeDestination(action.returnTo);
        // Only the first redirect adds a history entry. Otherwise Back would never get past the sign-in page.
        pageHistory[hasRedirected ? 'replace' : 'push'](action.path);
        hasRedirected = true;
    }
  }

  function decide() {
    // During a single sign-on and right after it, a new session is about to be stored.
    const isSsoPending = readSsoFragment() !== '' || isSsoPath(pageHistory.getLocation().pathname);
    if (!isConfirming && !isSsoPending) act(decideSession(readSituation()));
  }

  takeSsoSessionFromUrl();
  pageHistory.subscribe(decide);
  decide();
  addEventListener('online', decide);
  followSession(store, () => {
    decide();
    clearTimeout(retry);
    retry = setTimeout(retryMissingUser, RETRY_MS);
  });
  addEventListener('pageshow', ({ persisted }) => {
    // The page comes from the back/forward cache and may show another user.
    const { user, tokenData } = getState().auth;
    const isCurrent = user !== null && tokenData?.token === readSession('token')?.token;
    if (!persisted || isCurrent || isPublicRoute(getCurrentPath())) return;
    dropUnsavedWork();
    location.reload();
  });
}

/** Returns null if storage is disabled. */
function tryStorage<T>(access: () => T): T | null {
  try {
    return access();
  } catch {
    return null;
  }
}

/** Calls `onChange` when a session has started or ended, after the code that changed it has finished. */
function followSession(store: AppStore, onChange: () => void) {
  const hasSession = () => store.getState().auth.tokenData !== null;
  let before = hasSession();
  store.subscribe(() => {
    if (hasSession() === before) return;
    before = !before;
    setTimeout(onChange);
  });
}
