import { useSyncExternalStore } from 'react';
import { AppConfig, isDesktopApp } from '../config';
import { findStatus } from './canReach';
import { TIMEOUT_MS } from './timeouts';

export const NETWORK_EVENTS = ['online', 'offline'] as const;

/** `navigator.onLine` only tells whether there is a network, not whether the service can be reached. */
let isServiceUnreachable = false;

export const isOffline = () => isServiceUnreachable || globalThis.navigator?.onLine === false;

/** Offline, the desktop app can only show and play downloads. In a browser, the page keeps what it has loaded. */
export const isDesktopOffline = () => isDesktopApp() && isOffline();

/**
 * Fires the browser's own events "online" and "offline", which is all that other code has to listen to. The mini player
 * sends no requests, and gets the state from the main window.
 */
export function setServiceUnreachable(isUnreachable: boolean) {
  const before = isOffline();
  isServiceUnreachable = isUnreachable;
  if (isOffline() !== before) dispatchEvent(new Event(isUnreachable ? 'offline' : 'online'));
}

/** Interruptions that are shorter than this don't count as an outage. */
const FIRST_PROBE_DELAY_MS = 1_000;
const PROBE_INTERVAL_MS = 5_000;
/** Errors of a proxy only count as an outage after this time: the service may be restarting. */
const RESTART_MS = 15_000;

type OutageDetector = { suspectOutage(): void; noteResponse(): void };
let detector: OutageDetector | undefined;
let firstProbe = Promise.resolve();

/** Called after a network error or timeout. Resolves to whether there is an outage, as soon as this is known. */
export async function isOutage(): Promise<boolean> {
  await firstProbe;
  return isOffline();
}

let pendingRequests = 0;

export const countPendingRequests = () => pendingRequests;

/**
 * Whether a response suggests an outage; `status` is null without one. In the desktop app, which can play downloads
 * instead, statuses above 500 do, too: they usually come from a proxy.
 */
const isOut = (status: number | null) => status === null || (isDesktopApp() && status > 500);

/** Counts a request as pending. If it fails or takes long, checks whether there is an outage. */
export async function trackRequest(request: Promise<Response>, signal?: AbortSignal): Promise<Response> {
  pendingRequests += 1;
  const timer = setTimeout(() => detector?.suspectOutage(), TIMEOUT_MS.outageCheck);
  try {
    const response = await request;
    if (isOut(response.status)) detector?.suspectOutage();
    else detector?.noteResponse();
    return response;
  } catch (error) {
    if (!signal?.aborted) detector?.suspectOutage();
    throw error;
  } finally {
    pendingRequests -= 1;
    clearTimeout(timer);
  }
}

/**
 * In the desktop app the host sends this request, and doesn't log failures: a long outage would fill the log. It has no
 * access token, so a working service responds to `/user/me` with 401. If the desktop app asked for the plans, it would
 * stay offline while only they fail.
 */
const pingService = () =>
  findStatus(`${AppConfig.API_URL}${isDesktopApp() ? '/user/me' : '/plans'}`, TIMEOUT_MS.ping, 'cors');

/**
 * Starts to detect outages: while the service can't be reached, the page counts as offline. Returns a function that
 * stops this.
 */
export function startServiceWatch() {
  const stop = new AbortController();
  let isProbing = false;
  let responseCount = 0;
  let probeNow = () => {};

  const pause = (ms: number) =>
    new Promise<void>(resolve => {
      const timer = setTimeout(resolve, ms);
      probeNow = () => {
        clearTimeout(timer);
        resolve();
      };
    });

  async function probeUntilReachable() {
    if (isProbing) return;
    isProbing = true;
    const before = responseCount;
    // An outage opens the home page, which would interrupt the user at each restart of the service. Before the first
    // response there is nothing to interrupt.
    const restartEnd = before > 0 ? performance.now() + RESTART_MS : 0;
    let endFirstProbe = () => {};
    firstProbe = new Promise(resolve => (endFirstProbe = resolve));
    await pause(FIRST_PROBE_DELAY_MS);
    while (!stop.signal.aborted) {
      const beforePing = responseCount;
      const status = await pingService();
      // A slow service may respond to another request before it responds to the ping. And a proxy may return errors for
      // the ping only.
      if (!isOut(status) || responseCount > (status === null ? beforePing : before)) break;
      if (navigator.onLine && (status === null || performance.now() > restartEnd))
        setServiceUnreachable(true);
      endFirstProbe();
      await pause(PROBE_INTERVAL_MS);
    }
    isProbing = false;
    setServiceUnreachable(false);
    endFirstProbe();
  }

  const noteResponse = () => {
    responseCount += 1;
    setServiceUnreachable(false);
  };
  detector = { suspectOutage: () => void probeUntilReachable(), noteResponse };
  addEventListener('online', () => probeNow(), { signal: stop.signal });
  return () => {
    detector = undefined;
    stop.abort();
    probeNow();
    isServiceUnreachable = false;
  };
}

/**
 * One listener for all components: hundreds of rows need the state, and adding as many listeners to the window is slow.
 */
const listeners = new Set<() => void>();
const notifyListeners = () => listeners.forEach(listener => listener());

function subscribe(listener: () => void) {
  if (listeners.size === 0) for (const event of NETWORK_EVENTS) addEventListener(event, notifyListeners);
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
    if (listeners.size === 0) for (const event of NETWORK_EVENTS) removeEventListener(event, notifyListeners);
  };
}

export const useIsOffline = () => useSyncExternalStore(subscribe, isOffline);
export const useIsDesktopOffline = () => useSyncExternalStore(subscribe, isDesktopOffline);
