import { useSyncExternalStore } from 'react';
import type { OfflineEntry, OfflineManifests, OfflineOptions, OfflineType } from '../../src/bridgeTypes';
import { AppConfig, isDesktopApp } from './config';
import { inOrder } from './requests/inOrder';
import { getTokenFromStorage } from './service/session';
import { useAppSelector } from './store/hooks';

// Offline copies lie with the desktop host. This file reaches it and keeps the one snapshot of its
// manifests that all screens read. In a browser the snapshot stays empty.

export const getOfflineManager = () => globalThis.window?.offlineManager ?? null;

export const getOfflineManifests = async () => (await getOfflineManager()?.getManifests()) ?? null;

/** What the host needs to ask the service by itself; every download and deletion carries it. */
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

/** A copy made before owners were recorded is everybody's. */
export function isEntryOwnedByUser(entry: Owned | null | undefined, userId: string | null | undefined) {
  if (!entry) return false;
  const owner = entry.metadata?._offlineUserId;
  if (!owner) return true;
  return Boolean(userId) && String(owner) === String(userId);
}

export type OwnCopy = { type: OfflineType; id: string; entry: OfflineEntry };

/** All copies of the user, also those that are being made or have failed. */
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

/** Downloads of one item take turns: the host refuses a second one while the first runs. */
export const inCopyOrder = <T>(type: OfflineType, id: string, task: () => Promise<T>) =>
  inOrder(`offline copy of ${type} ${id}`, task);

export const OFFLINE_MANIFESTS_CHANGED = 'offline-manifests-changed';

/** To be called after every change of the copies: buttons and marks then read them anew. */
export const dispatchOfflineManifestsChanged = () =>
  window.dispatchEvent(new Event(OFFLINE_MANIFESTS_CHANGED));

/** Which tracks lie on disk. Keys of `downloading` are type, colon and item id. */
type Membership = {
  tracksByUser: Map<string, Set<string>>;
  downloading: Map<string, { owner: string; tracks: Set<string> }>;
};

let snapshot: OfflineManifests | null = null;
let membership: Membership = { tracksByUser: new Map(), downloading: new Map() };
let loading: Promise<void> | undefined;
let isListening = false;
const listeners = new Set<() => void>();

const notify = () => listeners.forEach(listener => listener());

const itemKey = (type: OfflineType, id: string) => `${type}:${id}`;

export function rebuildOfflineMembership(manifests: OfflineManifests | null): void {
  const next: Membership = { tracksByUser: new Map(), downloading: new Map() };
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
  membership = next;
}

/** Equal contents give equal texts, whatever their order. */
function describeMembership(): string {
  const users = [...membership.tracksByUser].map(([owner, ids]) => `${owner}:${[...ids].sort()}`);
  const items = [...membership.downloading].map(([key, { tracks }]) => `${key}:${[...tracks].sort()}`);
  return `${users.sort().join('|')}#${items.sort().join('|')}`;
}

/**
 * Takes over manifests that somebody has just read. A running download reads them every second:
 * with `notifyOnMembershipChangeOnly` its mere progress wakes nobody.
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
    // The snapshot before stays good enough.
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
  membership.tracksByUser.get(userId)?.has(trackId) ?? false;

/** The item is being downloaded and this track of it is not on disk yet. */
export function isTrackDownloadPending(userId: string, trackId: string, type: OfflineType, itemId: string) {
  const item = membership.downloading.get(itemKey(type, itemId));
  return item?.owner === userId && !item.tracks.has(trackId);
}

/** Whether the signed-in user has a finished copy of the item. */
export function useIsItemDownloaded(type: OfflineType, itemId: string | undefined): boolean {
  const userId = useAppSelector(({ auth }) => auth.user?._id || auth.user?.id);
  const isDownloaded = () => {
    if (!isDesktopApp() || !userId || !itemId) return false;
    const entry = getManifestEntry(snapshot, type, itemId);
    return isEntryOwnedByUser(entry, userId) && entry?.status === 'downloaded';
  };
  return useSyncExternalStore(subscribeOfflineManifests, isDownloaded);
}
