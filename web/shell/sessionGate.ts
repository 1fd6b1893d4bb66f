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
import { keepDestination } from './destination';
import { decideSession, type GateAction, type Situation } from './sessionDecision';
import { readSsoFragment, takeSsoSessionFromUrl } from './ssoSession';

const RETRY_MS = 15_000;

/**
 * Keeps session and address in step from now on: whoever has no session is sent to the sign-in page,
 * whoever has one gets their belongings loaded. The first decision is made before anything is drawn.
 */
export function startSessionGate(store: AppStore): void {
  const { dispatch, getState } = store;
  let isUnloaded = false;
  let hasSentAway = false;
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

  /** A restored record may be a former user's. */
  function forgetUser() {
    if (getState().auth.user) dispatch(userLeft());
  }

  function enter({ session, load, isNew, path }: Extract<GateAction, { type: 'enter' }>) {
    if (isNew) {
      writeSession('impersonation_token', undefined);
      writeSession('token', session);
      forgetUser();
    }
    // Without a line no newer record comes.
    playerPort.setCrossfadeDuration(getState().auth.user?.crossFadeDuration);
    tryStorage(() => sessionStorage.removeItem(REDIRECT_AFTER_IMPERSONATE_KEY));
    startSession(session.token);
    // Without zones of an earlier visit there is nothing to show before the answers are here.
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

  /** Until then the stored session is not taken up: where the service refuses it, that would sign out the new one, too. */
  async function confirmSwitch({ session, path }: Extract<GateAction, { type: 'confirmSwitch' }>) {
    isConfirming = true;
    // The link must not stay: the history and other parties' scripts would see it.
    // Nor may the mobile app be offered now: where it is missing, Android loads the page again, without the link.
    pageHistory.replace(`${ROUTES.HOME}?openApp=0`);
    const canSwitch = await dispatch(confirmAccountSwitch({ session, path }));
    isConfirming = false;
    if (canSwitch) enter({ type: 'enter', session, load: !isOffline(), isNew: true, path });
    else decide();
  }

  /** After a power cut the router is there long before its way out: the browser sees a network, and no answer comes. */
  async function loadUser() {
    const isLatest = startLatest('user of the session');
    const { meta } = await dispatch(fetchUser());
    if (!isLatest()) return;
    if (meta.requestStatus === 'fulfilled') return leaveForm();
    isUnloaded = true;
    clearTimeout(retry);
    retry = setTimeout(decide, RETRY_MS);
  }

  /** Whose record came late was sent to the sign-in page meanwhile, although signed in. */
  function leaveForm() {
    const { pathname, state } = pageHistory.getLocation();
    const from: To | undefined = state?.from;
    if (pathname === ROUTES.LOGIN && from) pageHistory.replace(from);
  }

  /** Somebody signed in, and their record did not load. */
  function missUser() {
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
      case 'receiveVisitor':
        forgetUser();
        if (action.path) pageHistory.replace(action.path);
        return void dispatch(setRequesting({ requesting: false }));
      case 'signIn':
        if (action.returnTo) keepDestination(action.returnTo);
        // Going back to a page without a session must not be a trap.
        pageHistory[hasSentAway ? 'replace' : 'push'](action.path);
        hasSentAway = true;
    }
  }

  function decide() {
    // Whoever is on the way through an organisation, or back from it, brings a new session.
    const isComing = readSsoFragment() !== '' || isSsoPath(pageHistory.getLocation().pathname);
    if (!isConfirming && !isComing) act(decideSession(readSituation()));
  }

  takeSsoSessionFromUrl();
  pageHistory.subscribe(decide);
  decide();
  addEventListener('online', decide);
  followSession(store, () => {
    decide();
    clearTimeout(retry);
    retry = setTimeout(missUser, RETRY_MS);
  });
  addEventListener('pageshow', ({ persisted }) => {
    // The browser brought back a page as it was left, which may have been another user's.
    const { user, tokenData } = getState().auth;
    const isCurrent = user !== null && tokenData?.token === readSession('token')?.token;
    if (!persisted || isCurrent || isPublicRoute(getCurrentPath())) return;
    dropUnsavedWork();
    location.reload();
  });
}

/** Storage may be switched off. */
function tryStorage<T>(access: () => T): T | null {
  try {
    return access();
  } catch {
    return null;
  }
}

/** Calls back once whoever changes the session is done with it. */
function followSession(store: AppStore, onChange: () => void) {
  const hasSession = () => store.getState().auth.tokenData !== null;
  let before = hasSession();
  store.subscribe(() => {
    if (hasSession() === before) return;
    before = !before;
    setTimeout(onChange);
  });
}
