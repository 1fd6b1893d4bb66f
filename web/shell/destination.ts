import { isSignInPath, ROUTES, sanitizeRedirectPath } from '../core/pages/routes';

const KEY = 'redirectAfterLogin';

/** Where a visitor wanted to go; written and read as plain text. */
export function keepDestination(path: string): void {
  try {
    localStorage.setItem(KEY, path);
  } catch {
    // The home page does as well.
  }
}

function takeKept(): string | null {
  try {
    const path = localStorage.getItem(KEY);
    localStorage.removeItem(KEY);
    return path;
  } catch {
    return null;
  }
}

/** The page to open after the sign-in, which uses up what was kept. */
export function getPostLoginDestination(query: URLSearchParams): string {
  const kept = takeKept();
  // Anybody may have written it.
  const isWanted = sanitizeRedirectPath(kept) !== null && !isSignInPath(kept?.split('?')[0] ?? '');
  if (kept !== null && isWanted) return kept;
  const plan = query.get('plan_id');
  return plan ? `${ROUTES.PUBLIC_PRICING}?${new URLSearchParams({ plan_id: plan })}` : ROUTES.HOME;
}
