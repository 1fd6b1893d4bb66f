import { pageHistory } from '../core/pages/pageHistory';
import { isSignInPath } from '../core/pages/routes';

let fragment = '';

/**
 * A single sign-on comes back with a session in the address's fragment. There it must not stay: the
 * browser's history and other parties' scripts would see it before the sign-in page has arrived.
 */
export function takeSessionFromAddress(): void {
  const { pathname, search, hash } = pageHistory.getLocation();
  if (!hash.includes('account-auth=')) return;
  // Elsewhere nobody would take it up.
  if (isSignInPath(pathname)) fragment = hash;
  pageHistory.replace({ pathname, search });
}

export const readHandedFragment = () => fragment;
export const forgetHandedFragment = () => void (fragment = '');
