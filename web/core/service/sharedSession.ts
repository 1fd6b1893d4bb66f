import { getRecordId } from '../auth/userRules';
import { isDesktopApp } from '../config';
import { getCurrentPath, isMiniPlayerWindow, isSignInPath, navigateTo, ROUTES } from '../pages/routes';
import { dropUnsavedWork } from '../pages/unsavedWork';
import { startLatest } from '../requests/latest';
import { persistor } from '../store/persistence';
import { sessionRefused, tokenRefreshed } from '../store/serviceEvents';
import type { AppStore } from '../store/storeTypes';
import { identifySession } from './apiClient';
import { continueSession, getTokenFromStorage, startSession } from './session';
import { noteShortLivedToken } from './tokenRefresh';

const RETRY_DELAY_MS = 5_000;

/**
 * All windows share the stored session. When another window changes it, this one uses the new session, too. If it
 * belongs to another user, this window stops persisting its state, and loads the page again.
 */
export function watchSharedSession(store: AppStore): void {
  addEventListener('storage', ({ key }) => {
    // The key is null after `localStorage.clear()`.
    if (key === 'token' || key === null) void followSession(store);
  });
}

async function followSession(store: AppStore): Promise<void> {
  const isLatest = startLatest('shared-session');
  const stored = getTokenFromStorage();
  if (isMiniPlayerWindow()) return startSession(stored?.token ?? '');
  if (!stored?.token) return leave(store);
  noteShortLivedToken(stored);

  const identified = await identifySession(stored).catch(() => null);
  if (!isLatest()) return;
  if (!identified) {
    setTimeout(() => void (isLatest() && followSession(store)), RETRY_DELAY_MS);
    return;
  }
  const { session, owner } = identified;
  if (getRecordId(owner) === getRecordId(store.getState().auth.user)) {
    continueSession(session.token);
    store.dispatch(tokenRefreshed(session));
    return;
  }
  persistor.stop();
  dropUnsavedWork();
  if (isSignInPath(getCurrentPath())) navigateTo(ROUTES.HOME, { replace: true });
  else location.reload();
}

function leave(store: AppStore): void {
  // The desktop app's only other window is the mini player. It persists nothing, so this window does the sign-out.
  if (isDesktopApp()) return void store.dispatch(sessionRefused());
  const isSignedIn = store.getState().auth.user !== null;
  startSession('');
  if (!isSignedIn) return;
  persistor.stop();
  navigateTo(ROUTES.LOGIN, { replace: true });
}
