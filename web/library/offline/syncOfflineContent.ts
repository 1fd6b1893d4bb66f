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
  /** A hash of the item's content. If it has changed, the copy is outdated. */
  mediaHash: string;
};

/** The items that the service lists as downloaded by the user. Deleted items are missing. */
const getOfflineContent = () => apiClient.get<OfflineContentRecord[]>('/offline-content/');

/**
 * Updates the user's downloads: now, whenever the network is back, and twice a day. Returns a function that stops it.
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
  // The manifests are read before the service's list is requested. In the other order, a download that ends in between
  // would be missing in the list.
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
      // The report of this download may have failed. Downloading the item again repeats the report, and only loads
      // missing files.
      await redownloadCopy[type](id, { reportAs: userId });
    } catch (error) {
      // A 404 for the item's tracks doesn't mean that the item is gone.
      const isGone = error instanceof ApiError && error.status === 404 && error.path.endsWith(id);
      if (!isGone) throw error;
      await deleteOfflineCopy(type, id);
    }
  } else if (
    // A copy without a hash may be outdated, too. Files that are already on disk aren't downloaded again.
    metadata.mediaHash !== hash ||
    (type === 'station' && stationSettingsChanged(metadata, await stationsApi.fetchStation(id)))
  ) {
    await redownloadCopy[type](id);
  }
}

/** The settings of a station, either from the host's manifest or from the service. */
type StationSettings = Record<string, unknown>;

const toTexts = (list: unknown) => (Array.isArray(list) ? list.map(String) : []);

const readStyles = (group: unknown) =>
  typeof group === 'object' && group && 'styles' in group ? toTexts(group.styles) : [];

/** Compares the settings that decide what a station plays, in case they have no influence on the service's hash. */
export function stationSettingsChanged(stored?: StationSettings, fresh?: StationSettings): boolean {
  if (!stored || !fresh) return false;
  const describe = ({ bpmRange, genres, languages, targetGroup }: StationSettings) =>
    JSON.stringify([
      toTexts(bpmRange),
      ...[toTexts(genres), toTexts(languages), readStyles(targetGroup)].map(texts => texts.sort()),
    ]);
  return describe(stored) !== describe(fresh);
}
