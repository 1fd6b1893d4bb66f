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
  /** The entry shows no page: Back skips it, and so leaves the application. */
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

/** In the desktop app the page's path is in the hash of the URL. */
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
/** The steps of a Back or Forward that the page is undoing. It repeats them if the user agrees to lose unsaved work. */
let stoppedSteps = 0;
let mayLeave = false;

/** An entry has no number yet if it is the page's first one, or if a change of the URL's hash has created it. */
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
  mayLeave = true; // otherwise `popstate` would undo this, too, because the confirmation may still be open
  window.history.go(steps);
}

// Browsers fire `popstate` after Back and Forward, and also when the hash of the URL changes.
globalThis.addEventListener?.('popstate', () => {
  const entry: Entry = window.history.state;
  const steps = (entry?.step ?? step) - step;
  // Back closes an open dialog or menu first, as on phones, and asks before unsaved work is lost.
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

/** The page's URL, for the router and for code outside of it. Changes don't reload the page. */
export const pageHistory = {
  getLocation: () => (current ??= readLocation()),
  /** Whether the current URL was pushed, replaced or reached by Back or Forward. */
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
