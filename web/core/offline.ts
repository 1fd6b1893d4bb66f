import { useSyncExternalStore } from 'react';
import type { OfflineEntry, OfflineManifests, OfflineOptions, OfflineType } from '../../src/bridgeTypes';
import { selectUserId } from './auth/authSelectors';
import { AppConfig, isDesktopApp } from './config';
import { inOrder } from './requests/inOrder';
import { getTokenFromStorage } from './service/session';
import { useAppSelector } from './store/hooks';

// The desktop host stores the downloads, and lists them in its manifests. This file keeps a snapshot of the manifests
// for all components. In browsers the snapshot is always null.

export const getOfflineManager = () => globalThis.window?.offlineManager ?? null;

export const getOfflineManifests = async () => (await getOfflineManager()?.getManifests()) ?? null;

/** Lets the host send requests to the service. Passed with every download and deletion. */
export const getOfflineBaseOptions = (): OfflineOptions => ({
  authToken: getTokenFromStorage()?.token,
  apiBase: AppConfig.API_URL,
});

export function getManifestEntry(
  manifests: OfflineManifests | null | undefined,
  type: OfflineType,
  id: string,
): OfflineEntry | undefined {
  return (type === 'station' ? manifests?.stations : manifests?.playlists)?.[id];
}

type Owned = { metadata?: { _offlineUserId?: unknown } };

/** Downloads of early versions have no owner, and belong to every user. */
export function isEntryOwnedByUser(entry: Owned | null | undefined, userId: string | null | undefined) {
  if (!entry) return false;
  const owner = entry.metadata?._offlineUserId;
  if (!owner) return true;
  return Boolean(userId) && String(owner) === String(userId);
}

export type OwnCopy = { type: OfflineType; id: string; entry: OfflineEntry };

/** The user's downloads, also running and failed ones. Leaves out those without an owner. */
export function listOwnCopies(
  manifests: OfflineManifests | null | undefined,
  userId: string | null,
): OwnCopy[] {
  const list = (type: OfflineType, entries: Record<string, OfflineEntry> = {}) =>
    Object.entries(entries)
      .filter(([, { metadata }]) => String(metadata?._offlineUserId) === userId)
      .map(([id, entry]) => ({ type, id, entry }));
  return [...list('station', manifests?.stations), ...list('playlist', manifests?.playlists)];
}

/** Downloads of one item run one after another: the host refuses a second one while the first is running. */
export const inCopyOrder = <T>(type: OfflineType, id: string, task: () => Promise<T>) =>
  inOrder(`offline copy of ${type} ${id}`, task);

export const OFFLINE_MANIFESTS_CHANGED = 'offline-manifests-changed';

/** Call this after every change of downloads: components then read the manifests again. */
export const dispatchOfflineManifestsChanged = () =>
  window.dispatchEvent(new Event(OFFLINE_MANIFESTS_CHANGED));

/** The downloaded tracks. Keys of `downloading` look like "playlist:<id>". */
type DownloadIndex = {
  tracksByUser: Map<string, Set<string>>;
  downloading: Map<string, { owner: string; tracks: Set<string> }>;
};

let snapshot: OfflineManifests | null = null;
let downloadIndex: DownloadIndex = { tracksByUser: new Map(), downloading: new Map() };
let loading: Promise<void> | undefined;
let isListening = false;
const listeners = new Set<() => void>();

const notify = () => listeners.forEach(listener => listener());

const itemKey = (type: OfflineType, id: string) => `${type}:${id}`;

export function rebuildOfflineMembership(manifests: OfflineManifests | null): void {
  const next: DownloadIndex = { tracksByUser: new Map(), downloading: new Map() };
  const add = (type: OfflineType, entries: Record<string, OfflineEntry> = {}) => {
    for (const [id, { status, metadata, tracks = [] }] of Object.entries(entries)) {
      if (!metadata?._offlineUserId || status === 'error') continue;
      const owner = String(metadata._offlineUserId);
      const trackIds = tracks.map(track => String(track.id || track._id || '')).filter(Boolean);
      const owned = next.tracksByUser.get(owner) ?? new Set();
      next.tracksByUser.set(owner, owned);
      for (const trackId of trackIds) owned.add(trackId);
      if (status === 'downloading') {
        next.downloading.set(itemKey(type, id), { owner, tracks: new Set(trackIds) });
      }
    }
  };
  add('playlist', manifests?.playlists);
  add('station', manifests?.stations);
  downloadIndex = next;
}

/** Returns the same text for the same content, whatever its order. */
function describeMembership(): string {
  const users = [...downloadIndex.tracksByUser].map(([owner, ids]) => `${owner}:${[...ids].sort()}`);
  const items = [...downloadIndex.downloading].map(([key, { tracks }]) => `${key}:${[...tracks].sort()}`);
  return `${users.sort().join('|')}#${items.sort().join('|')}`;
}

/**
 * Replaces the snapshot. While a download is running, this happens every second: with `notifyOnMembershipChangeOnly`
 * components are only notified when tracks were added or removed.
 */
export function setOfflineManifests(
  manifests: OfflineManifests | null,
  { notifyOnMembershipChangeOnly = false } = {},
): void {
  const before = notifyOnMembershipChangeOnly ? describeMembership() : undefined;
  snapshot = manifests;
  rebuildOfflineMembership(manifests);
  if (before === undefined || before !== describeMembership()) notify();
}

async function loadOfflineManifests(): Promise<void> {
  const manager = getOfflineManager();
  if (!isDesktopApp() || !manager) return;
  try {
    snapshot = await manager.getManifests();
    rebuildOfflineMembership(snapshot);
  } catch {
    // The host can't read the manifests: the old snapshot stays in use.
  }
  notify();
}

function reloadOfflineManifests(): void {
  const run = loadOfflineManifests().finally(() => {
    if (loading === run) loading = undefined;
  });
  loading = run;
}

export function subscribeOfflineManifests(listener: () => void): () => void {
  listeners.add(listener);
  if (!isListening) {
    isListening = true;
    window.addEventListener(OFFLINE_MANIFESTS_CHANGED, reloadOfflineManifests);
  }
  if (!snapshot && !loading) reloadOfflineManifests();
  return () => listeners.delete(listener);
}

export const getOfflineManifestsSnapshot = () => snapshot;

export const isTrackDownloadedForUser = (userId: string, trackId: string) =>
  downloadIndex.tracksByUser.get(userId)?.has(trackId) ?? false;

/** Whether the item is being downloaded, but this track isn't there yet. */
export function isTrackDownloadPending(userId: string, trackId: string, type: OfflineType, itemId: string) {
  const item = downloadIndex.downloading.get(itemKey(type, itemId));
  return item?.owner === userId && !item.tracks.has(trackId);
}

/** Whether the signed-in user has completely downloaded the item. */
export function useIsItemDownloaded(type: OfflineType, itemId: string | undefined): boolean {
  const userId = useAppSelector(selectUserId);
  const isDownloaded = () => {
    if (!isDesktopApp() || !userId || !itemId) return false;
    const entry = getManifestEntry(snapshot, type, itemId);
    return isEntryOwnedByUser(entry, userId) && entry?.status === 'downloaded';
  };
  return useSyncExternalStore(subscribeOfflineManifests, isDownloaded);
}
