import { isSignInPath, ROUTES, sanitizeRedirectPath } from '../core/pages/routes';

const KEY = 'redirectAfterLogin';

/** Stores the path that a signed-out user wanted to open, as plain text. */
export function storeDestination(path: string): void {
  try {
    localStorage.setItem(KEY, path);
  } catch {
    // Without storage, the home page opens instead.
  }
}

function takeStoredPath(): string | null {
  try {
    const path = localStorage.getItem(KEY);
    localStorage.removeItem(KEY);
    return path;
  } catch {
    return null;
  }
}

/** Returns the path to open after the sign-in, and removes the stored one. */
export function getPostLoginDestination(query: URLSearchParams): string {
  const stored = takeStoredPath();
  // Other scripts could have changed the stored path.
  const isWanted = sanitizeRedirectPath(stored) !== null && !isSignInPath(stored?.split('?')[0] ?? '');
  if (stored !== null && isWanted) return stored;
  const plan = query.get('plan_id');
  return plan ? `${ROUTES.PUBLIC_PRICING}?${new URLSearchParams({ plan_id: plan })}` : ROUTES.HOME;
}
