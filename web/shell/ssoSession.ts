import { pageHistory } from '../core/pages/pageHistory';
import { isSignInPath } from '../core/pages/routes';

let fragment = '';

/**
 * Single sign-on returns to the application with a session in the fragment of the URL. The session is removed at once:
 * otherwise the browser's history and third-party scripts would see it before the sign-in page has loaded.
 */
export function takeSsoSessionFromUrl(): void {
  const { pathname, search, hash } = pageHistory.getLocation();
  if (!hash.includes('account-auth=')) return;
  // Only the sign-in page uses the session.
  if (isSignInPath(pathname)) fragment = hash;
  pageHistory.replace({ pathname, search });
}

export const readSsoFragment = () => fragment;
export const forgetSsoFragment = () => void (fragment = '');
