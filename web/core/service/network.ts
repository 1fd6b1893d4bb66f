import { useSyncExternalStore } from 'react';
import { AppConfig, isDesktopApp } from '../config';
import { canReach } from './canReach';
import { TIMEOUT_MS } from './timeouts';

/** The browser only knows whether there is any network; the line behind the router may be dead. */
let isServiceUnreachable = false;

export const isOffline = () => isServiceUnreachable || globalThis.navigator?.onLine === false;

/** The desktop application without a network has what lies on this computer; a browser keeps what it shows. */
export const isDesktopOffline = () => isDesktopApp() && isOffline();

/**
 * Everybody who waits for the network hears of the service as of the network itself, through the
 * browser's own events. The mini player's window asks for nothing itself, and is told.
 */
export function setServiceUnreachable(isUnreachable: boolean) {
  const before = isOffline();
  isServiceUnreachable = isUnreachable;
  if (isOffline() !== before) dispatchEvent(new Event(isUnreachable ? 'offline' : 'online'));
}

/** A connection lost for a moment is no outage. */
const FIRST_PROBE_DELAY_MS = 1_000;
const PROBE_INTERVAL_MS = 5_000;

type OutageDetector = { suspectOutage(): void; noteResponse(): void };
let detector: OutageDetector | undefined;
let firstProbe = Promise.resolve();

/** After a request without an answer: whether that was an outage, as soon as it is known. */
export async function isOutage(): Promise<boolean> {
  await firstProbe;
  return isOffline();
}

let pendingRequests = 0;

/** How many requests to the service wait for their answer. */
export const countPendingRequests = () => pendingRequests;

/** Notices when a request to the service stays without an answer. */
export async function trackRequest<T>(request: Promise<T>, signal?: AbortSignal): Promise<T> {
  pendingRequests += 1;
  const timer = setTimeout(() => detector?.suspectOutage(), TIMEOUT_MS.outageCheck);
  try {
    const response = await request;
    detector?.noteResponse();
    return response;
  } catch (error) {
    if (!signal?.aborted) detector?.suspectOutage();
    throw error;
  } finally {
    pendingRequests -= 1;
    clearTimeout(timer);
  }
}

/** On the desktop the host asks, without a word: an outage of days would fill its log. */
const pingService = () => canReach(`${AppConfig.API_URL}/plans`, TIMEOUT_MS.ping, 'cors');

/** From now on the page is offline while the service gives no answer, and comes back by itself. */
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

  /** A service that is merely slow may answer others before the probe. */
  async function isReachable() {
    const before = responseCount;
    return (await pingService()) || responseCount > before;
  }

  async function probeUntilReachable() {
    if (isProbing) return;
    isProbing = true;
    let endFirstProbe = () => {};
    firstProbe = new Promise(resolve => (endFirstProbe = resolve));
    await pause(FIRST_PROBE_DELAY_MS);
    while (!stop.signal.aborted && !(await isReachable())) {
      if (navigator.onLine) setServiceUnreachable(true);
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

/** Every row of a list asks, and the window takes long to add one more to hundreds of listeners. */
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

const NETWORK_EVENTS = ['online', 'offline'] as const;

export const useIsOffline = () => useSyncExternalStore(subscribe, isOffline);
export const useIsDesktopOffline = () => useSyncExternalStore(subscribe, isDesktopOffline);
