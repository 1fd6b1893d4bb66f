import { useSyncExternalStore } from 'react';
import { AppConfig, isDesktopApp } from '../config';
import { canReach } from './canReach';
import { TIMEOUT_MS } from './timeouts';

/** The browser only knows whether there is any network; the line behind the router may be dead. */
let isServiceSilent = false;

export const isOffline = () => isServiceSilent || globalThis.navigator?.onLine === false;

/** The desktop application without a network has what lies on this computer; a browser keeps what it shows. */
export const isDesktopOffline = () => isDesktopApp() && isOffline();

/**
 * Everybody who waits for the network hears of the service as of the network itself, through the
 * browser's own events. The mini player's window asks for nothing itself, and is told.
 */
export function setServiceUnreachable(isSilent: boolean) {
  const before = isOffline();
  isServiceSilent = isSilent;
  if (isOffline() !== before) dispatchEvent(new Event(isSilent ? 'offline' : 'online'));
}

/** A connection lost for a moment is no outage. */
const SECOND_LOOK_MS = 1_000;
const LOOK_AGAIN_MS = 5_000;

type Watch = { doubt(): void; hear(): void };
let watch: Watch | undefined;
let firstLook = Promise.resolve();

/** After a request without an answer: whether that was an outage, as soon as it is known. */
export async function isOutage(): Promise<boolean> {
  await firstLook;
  return isOffline();
}

let unanswered = 0;

/** How many requests to the service wait for their answer. */
export const countPendingRequests = () => unanswered;

/** Notices when a request to the service stays without an answer. */
export async function trackRequest<T>(answer: Promise<T>, signal?: AbortSignal): Promise<T> {
  unanswered += 1;
  const timer = setTimeout(() => watch?.doubt(), TIMEOUT_MS.outageCheck);
  try {
    const result = await answer;
    watch?.hear();
    return result;
  } catch (error) {
    if (!signal?.aborted) watch?.doubt();
    throw error;
  } finally {
    unanswered -= 1;
    clearTimeout(timer);
  }
}

/** On the desktop the host asks, without a word: an outage of days would fill its log. */
const answers = () => canReach(`${AppConfig.API_URL}/plans`, TIMEOUT_MS.ping, 'cors');

/** From now on the page is offline while the service gives no answer, and comes back by itself. */
export function startServiceWatch() {
  const stop = new AbortController();
  let isLooking = false;
  let answersHeard = 0;
  let lookNow = () => {};

  const pause = (ms: number) =>
    new Promise<void>(resolve => {
      const timer = setTimeout(resolve, ms);
      lookNow = () => {
        clearTimeout(timer);
        resolve();
      };
    });

  /** A service that is merely slow may answer others before the probe. */
  async function isThere() {
    const before = answersHeard;
    return (await answers()) || answersHeard > before;
  }

  async function doubt() {
    if (isLooking) return;
    isLooking = true;
    let endLook = () => {};
    firstLook = new Promise(resolve => (endLook = resolve));
    await pause(SECOND_LOOK_MS);
    while (!stop.signal.aborted && !(await isThere())) {
      if (navigator.onLine) setServiceUnreachable(true);
      endLook();
      await pause(LOOK_AGAIN_MS);
    }
    isLooking = false;
    setServiceUnreachable(false);
    endLook();
  }

  const hear = () => {
    answersHeard += 1;
    setServiceUnreachable(false);
  };
  watch = { doubt: () => void doubt(), hear };
  addEventListener('online', () => lookNow(), { signal: stop.signal });
  return () => {
    watch = undefined;
    stop.abort();
    lookNow();
    isServiceSilent = false;
  };
}

/** Every row of a list asks, and the window takes long to add one more to hundreds of listeners. */
const reports = new Set<() => void>();
const reportAll = () => reports.forEach(report => report());

function watchNetwork(report: () => void) {
  if (reports.size === 0) for (const event of NETWORK_EVENTS) addEventListener(event, reportAll);
  reports.add(report);
  return () => {
    reports.delete(report);
    if (reports.size === 0) for (const event of NETWORK_EVENTS) removeEventListener(event, reportAll);
  };
}

const NETWORK_EVENTS = ['online', 'offline'] as const;

export const useIsOffline = () => useSyncExternalStore(watchNetwork, isOffline);
export const useIsDesktopOffline = () => useSyncExternalStore(watchNetwork, isDesktopOffline);
