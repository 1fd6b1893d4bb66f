import type { OfflineType } from '../../../src/bridgeTypes';
import { deleteOfflineCopy, redownloadCopy } from '../../core/library/offlineCopies';
import { logError } from '../../core/log';
import { getOfflineManager, listOwnCopies, type OwnCopy } from '../../core/offline';
import { inOrder } from '../../core/requests/inOrder';
import { apiClient } from '../../core/service/apiClient';
import { ApiError } from '../../core/service/apiError';
import { asList } from '../../core/service/asList';
import { isOffline } from '../../core/service/network';
import { stationsApi } from '../../core/stations/stationsApi';
import { sendSettings } from './copySettings';

const SYNC_INTERVAL_MS = 12 * 60 * 60 * 1000;

type OfflineContentRecord = {
  mediaId?: { _id?: string };
  mediaType: OfflineType;
  /** Changes with the item. */
  mediaHash: string;
};

/** What the service believes to lie on the user's devices, as far as it still exists. */
const getOfflineContent = () => apiClient.get<OfflineContentRecord[]>('/offline-content/');

/**
 * Keeps the user's copies in step with the service: now, whenever the network is back, and twice a day.
 * Gives the way to stop it.
 */
export function syncOfflineContent(userId: string): () => void {
  const stop = new AbortController();
  let isWaiting = false;
  const sync = () => {
    if (isWaiting) return;
    isWaiting = true;
    inOrder('sync of offline copies', () => {
      isWaiting = false;
      return syncCopies(userId, stop.signal);
    }).catch((error: unknown) => logError('[offlineSync] Sync check failed:', error));
  };
  sync();
  const timer = setInterval(sync, SYNC_INTERVAL_MS);
  addEventListener('online', sync, { signal: stop.signal });
  return () => {
    stop.abort();
    clearInterval(timer);
  };
}

async function syncCopies(userId: string, stop: AbortSignal) {
  const manager = getOfflineManager();
  if (!manager || isOffline() || stop.aborted) return;
  // In this order: what the host has reported by now is in the list that is asked for next.
  const copies = listOwnCopies(await manager.getManifests(), userId).filter(
    ({ entry }) => entry.status === 'downloaded',
  );
  for (const { type, id, entry } of copies) {
    if (type === 'playlist')
      await sendSettings(id, entry).catch((error: unknown) =>
        logError(`[offlineSync] Failed to send the settings of playlist ${id}`, error),
      );
  }
  const records = await asList(getOfflineContent());
  const hashes = new Map(records.map(({ mediaId, mediaHash }) => [mediaId?._id, mediaHash]));
  for (const copy of copies) {
    if (stop.aborted) return;
    await syncCopy(copy, hashes.get(copy.id), userId).catch((error: unknown) => {
      if (!String(error).includes('already in progress'))
        logError(`[offlineSync] Failed to resync ${copy.type} ${copy.id}`, error);
    });
  }
}

async function syncCopy(
  { type, id, entry: { metadata } }: OwnCopy,
  hash: string | undefined,
  userId: string,
) {
  if (hash === undefined) {
    try {
      // The list may merely lack it. Nothing is fetched twice, but the host reports again what is there.
      await redownloadCopy[type](id, { reportAs: userId });
    } catch (error) {
      // The answer about its songs says nothing about the item.
      const isGone = error instanceof ApiError && error.status === 404 && error.path.endsWith(id);
      if (!isGone) throw error;
      await deleteOfflineCopy(type, id);
    }
  } else if (
    // Without one nobody knows of which state the copy is; what lies on disk already is not fetched again.
    metadata.mediaHash !== hash ||
    (type === 'station' && stationSettingsChanged(metadata, await stationsApi.fetchStation(id)))
  ) {
    await redownloadCopy[type](id);
  }
}

/** As the host kept it, or as the service sends it now. */
type StationSettings = Record<string, unknown>;

const toTexts = (list: unknown) => (Array.isArray(list) ? list.map(String) : []);

const readStyles = (group: unknown) =>
  typeof group === 'object' && group && 'styles' in group ? toTexts(group.styles) : [];

/** The service's hash does not cover what a station plays. */
export function stationSettingsChanged(stored?: StationSettings, fresh?: StationSettings): boolean {
  if (!stored || !fresh) return false;
  const describe = ({ bpmRange, genres, languages, targetGroup }: StationSettings) =>
    JSON.stringify([
      toTexts(bpmRange),
      ...[toTexts(genres), toTexts(languages), readStyles(targetGroup)].map(texts => texts.sort()),
    ]);
  return describe(stored) !== describe(fresh);
}
