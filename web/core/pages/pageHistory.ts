import {
  createPath,
  NavigationType,
  parsePath,
  type Location,
  type NavigateOptions,
  type To,
} from 'react-router';
import { isDesktopApp } from '../config';
import { CLOSED } from './anchors';
import { stripTrailingSlash } from './routes';
import { hasUnsavedWork, leavePage } from './unsavedWork';

/** The state of an entry in the browser's history. */
type Entry = {
  key?: string;
  /** The router's state. */
  usr?: unknown;
  /** Counts the entries of this application in the tab, from 0. */
  step?: number;
  /** Shows no page of its own: whoever comes back to it leaves the application. */
  isExit?: boolean;
} | null;

/** Dialogs, drawers, the phone's player, and menus. */
const COVERS = '[aria-modal="true"], .menu-shade';

const createKey = () => Math.random().toString(36).slice(2, 10);

function toHref(to: To): string {
  const path = typeof to === 'string' ? to : createPath(to);
  // Browsers would take "//name" for another host.
  return isDesktopApp() ? `#${path}` : path.replace(/^\/{2,}/, '/');
}

/** The desktop build keeps the page's path in the address's hash. */
function readLocation(): Location {
  const { pathname, search, hash } = window.location;
  const entry: Entry = window.history.state;
  const place = isDesktopApp() ? parsePath(hash.slice(1)) : { pathname, search, hash };
  return {
    pathname: stripTrailingSlash(place.pathname || '/'),
    search: place.search ?? '',
    hash: place.hash ?? '',
    state: entry?.usr ?? null,
    key: entry?.key ?? 'default',
  };
}

let current: Location | undefined;
let navigationType = NavigationType.Pop;
const listeners = new Set<() => void>();

function refresh(type = NavigationType.Pop) {
  current = readLocation();
  navigationType = type;
  for (const listener of listeners) listener();
}

let step = 0;
/** How far somebody wanted to go, while the page is brought back. */
let stoppedSteps = 0;
let mayLeave = false;

/** Without a number are the page's first entry, and one that somebody makes by setting the hash: a new place, too. */
function numberEntry() {
  const entry: Entry = window.history.state;
  step = entry?.step ?? step;
  if (entry?.step === undefined) window.history.replaceState({ ...entry, step }, '');
}
if (globalThis.history) numberEntry();

const isCovered = () => [...document.querySelectorAll(COVERS)].some(cover => !cover.closest(CLOSED));

/**
 * Back on the first history entry leaves the application without an event, and the music stops. So a dialog that opens
 * there adds an entry: Back then closes the dialog.
 */
function guardFirstEntry() {
  if (step > 0 || !isCovered()) return;
  const entry: Entry = window.history.state;
  window.history.replaceState({ ...entry, isExit: true } satisfies Entry, '');
  step = 1;
  window.history.pushState({ ...entry, step } satisfies Entry, '');
}
if (globalThis.document)
  new MutationObserver(guardFirstEntry).observe(document, { subtree: true, childList: true });

function pressEscape() {
  const target = document.activeElement ?? document.body;
  target.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
}

function goUnconfirmed(steps: number) {
  mayLeave = true; // the question still fades out
  window.history.go(steps);
}

// Also fires when somebody sets the hash.
globalThis.addEventListener?.('popstate', () => {
  const entry: Entry = window.history.state;
  const steps = (entry?.step ?? step) - step;
  // Back first closes what lies over the page, as on phones, and never takes away unasked what was typed.
  if (steps !== 0 && !mayLeave && (isCovered() || hasUnsavedWork())) {
    stoppedSteps = steps;
    return window.history.go(-steps);
  }
  if (steps === 0 && stoppedSteps !== 0) {
    const wantedSteps = stoppedSteps;
    stoppedSteps = 0;
    return isCovered() ? pressEscape() : leavePage(() => goUnconfirmed(wantedSteps));
  }
  mayLeave = false;
  numberEntry();
  refresh();
  if (entry?.isExit && steps < 0) window.history.back();
});

function go(method: 'pushState' | 'replaceState', to: To, usr?: unknown) {
  if (method === 'pushState') step += 1;
  window.history[method]({ key: createKey(), usr, step } satisfies Entry, '', toHref(to));
  refresh(method === 'pushState' ? NavigationType.Push : NavigationType.Replace);
}

/** The page's address, for the router and for whoever stands outside of it. Changing it reloads nothing. */
export const pageHistory = {
  getLocation: () => (current ??= readLocation()),
  /** How that place was reached. */
  getNavigationType: () => navigationType,
  subscribe(listener: () => void) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
  createHref: toHref,
  push: (to: To, state?: unknown, _options?: NavigateOptions) => go('pushState', to, state),
  replace: (to: To, state?: unknown, _options?: NavigateOptions) => go('replaceState', to, state),
  go: (steps: number) => window.history.go(steps),
};
