import { isSsoPath, ROUTES, sanitizeRedirectPath, stripTrailingSlash } from '../routes';

const KEY = 'redirectAfterLogin';
const FORMS: readonly string[] = [ROUTES.LOGIN, ROUTES.SIGNIN, ROUTES.SIGNUP];

// Whoever has chosen a plan may sign up in another tab. Any other page is wanted in its own tab alone.
const chosenPlan = () => localStorage;
const openedPage = () => sessionStorage;

/** Where a visitor wanted to go; written and read as plain text. */
export function keepDestination(path: string): void {
  try {
    const storage = path.includes('plan_id=') ? chosenPlan() : openedPage();
    storage.setItem(KEY, path);
  } catch {
    // The home page does as well.
  }
}

function takeKept(getStorage: () => Storage): string | null {
  try {
    const kept = getStorage().getItem(KEY);
    getStorage().removeItem(KEY);
    const path = stripTrailingSlash(kept?.split('?')[0] ?? '');
    // Anybody may have written it.
    return sanitizeRedirectPath(kept) !== null && !FORMS.includes(path) && !isSsoPath(path) ? kept : null;
  } catch {
    return null;
  }
}

/** The page to open after the sign-in, which uses up what was kept. */
export function getPostLoginDestination(query: URLSearchParams): string {
  const kept = takeKept(chosenPlan);
  const opened = takeKept(openedPage);
  const plan = query.get('plan_id');
  const pricing = plan && `${ROUTES.PUBLIC_PRICING}?${new URLSearchParams({ plan_id: plan })}`;
  return kept ?? (pricing || opened || ROUTES.HOME);
}
