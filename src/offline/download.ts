import { existsSync } from 'node:fs';
import { setTimeout as pause } from 'node:timers/promises';
import type { FailedTrack, OfflineDownloadOptions, OfflineEntry, OfflineTrack } from '../bridgeTypes';
import { coverUrlOf, idOfTrack, IMAGE_URL, TRACK_URL } from './assets';
import { imageIdOf, isSafeId, safeJoin, type ItemRef } from './ids';
import type { OfflineStore } from './OfflineStore';
import { fetchTrackUrl } from './reports';
import { cancelled, downloadFile, DownloadError, isDiskFull, runWithConcurrency } from './transfers';

// One run: fetches what an item needs and fills its entry. The manager starts it and deals with its end.

const DOWNLOAD_CONCURRENCY = 4;
const PROGRESS_SAVE_INTERVAL_MS = 500;
const FAILURE_PAUSE_MS = 2_000;

type PageRecord = { [field: string]: unknown };
export const asRecord = (value: unknown): PageRecord =>
  value && typeof value === 'object' ? { ...value } : {};

export type DownloadState = {
  item: ItemRef;
  /** Lies in the manifests from the start. */
  entry: OfflineEntry;
  options: OfflineDownloadOptions;
  isCancelled: boolean;
  /** Ends all requests. */
  stop: AbortController;
  /** What the item needs: nobody else may remove these files. */
  assets: { tracks: Set<string>; images: Set<string> };
  /** By place in the request, so that the order survives. */
  arrived: OfflineTrack[];
  /** Taken out of the item by the user meanwhile. */
  droppedTrackIds: Set<string>;
  failedTracks: FailedTrack[];
  /** Lacks tracks that may be had another time. */
  isIncomplete: boolean;
  savedAt: number;
};

export function createDownload(
  item: ItemRef,
  metadata: PageRecord,
  total: number,
  options: OfflineDownloadOptions,
) {
  const entry: OfflineEntry = {
    status: 'downloading',
    metadata,
    tracks: [],
    failedTracks: [],
    totalTracks: total,
    downloadedTracksCount: 0,
    downloadProgress: total ? 0 : 100,
  };
  const download: DownloadState = {
    item,
    entry,
    options,
    isCancelled: false,
    stop: new AbortController(),
    assets: { tracks: new Set(), images: new Set() },
    arrived: [],
    droppedTrackIds: new Set(),
    failedTracks: [],
    isIncomplete: false,
    savedAt: -Infinity,
  };
  return download;
}

export function cancelDownload(download: DownloadState) {
  download.isCancelled = true;
  download.stop.abort();
}

async function fetchCover({ imagesPath }: OfflineStore, { entry, assets, stop }: DownloadState) {
  const url = coverUrlOf(entry.metadata);
  if (!url) return;
  const imageId = imageIdOf(url);
  assets.images.add(imageId);
  await downloadFile({ url, dest: safeJoin(imagesPath, imageId), isScrambled: false, signal: stop.signal });
  entry.metadata.localCoverImage = IMAGE_URL + imageId;
}

/** Where the files on disk came from. */
function collectUrls(store: OfflineStore) {
  const urls = new Map<string, string>();
  for (const { tracks } of store.allEntries()) {
    for (const track of tracks) if (track.file) urls.set(idOfTrack(track), track.file);
  }
  return urls;
}

/** The entry lists what has arrived so far, and what has not, should the host end before the rest is there. */
function listTracks({ entry, arrived, assets, droppedTrackIds }: DownloadState) {
  // Places whose track failed are holes, which `filter` leaves out.
  entry.tracks = arrived.filter(track => !droppedTrackIds.has(track.id));
  entry.downloadedTracksCount = entry.tracks.length;
  const done = new Set([...entry.tracks.map(idOfTrack), ...droppedTrackIds]);
  entry.failedTracks = [...assets.tracks]
    .filter(id => !done.has(id))
    .map(trackId => ({ trackId, reason: 'interrupted' }));
}

function saveProgress(store: OfflineStore, download: DownloadState) {
  const now = performance.now();
  if (now - download.savedAt < PROGRESS_SAVE_INTERVAL_MS) return;
  download.savedAt = now;
  listTracks(download);
  const { entry } = download;
  entry.downloadProgress = Math.round((entry.tracks.length / (entry.totalTracks || 1)) * 100);
  store.saveManifestsDeferred();
}

const isPermanentFailure = (error: unknown) => error instanceof DownloadError && error.isPermanent;

export async function fetchItem(store: OfflineStore, download: DownloadState, tracks: readonly unknown[]) {
  const { item, entry, options, stop, assets, arrived, failedTracks } = download;
  const { signal } = stop;
  const previous = store.getPrevious(item);
  const failedBefore = new Set(previous?.failedTracks.map(({ trackId }) => trackId));
  const knownUrls = collectUrls(store);
  const records = tracks.map(asRecord);
  for (const id of records.map(idOfTrack)) if (isSafeId(id)) assets.tracks.add(id);
  listTracks(download);
  store.saveManifestsDeferred();
  let interruption: Error | undefined;

  const fetchTrack = async (track: PageRecord, index: number) => {
    if (signal.aborted) return;
    const id = idOfTrack(track);
    if (!isSafeId(id)) {
      failedTracks.push({ trackId: null, reason: id ? 'invalid-track-id' : 'missing-track-id' });
      return;
    }
    const dest = safeJoin(store.tracksPath, id);
    try {
      let url = track.file ? String(track.file) : null;
      // A file on disk stays good, whatever the service says about the track today.
      if (existsSync(dest)) url = knownUrls.get(id) ?? url ?? '';
      else {
        url ??= await fetchTrackUrl(id, options, signal);
        if (!url) throw new DownloadError('missing-file-url', true);
        const file = { dest, isScrambled: true, signal };
        await downloadFile({ ...file, url }).catch(async error => {
          // Addresses expire, and the end of a long list waits for hours.
          const fresh = isPermanentFailure(error) ? await fetchTrackUrl(id, options, signal) : null;
          if (!fresh || fresh === url) throw error;
          url = fresh;
          await downloadFile({ ...file, url });
        });
      }
      arrived[index] = { ...track, id, file: url, localFile: TRACK_URL + id };
      saveProgress(store, download);
    } catch (error) {
      const reason = error instanceof Error ? error.message : String(error);
      failedTracks.push({ trackId: id, reason });
      const mayPass = !isPermanentFailure(error);
      if (mayPass) download.isIncomplete = true;
      // The last good copy gives way only to a whole one. It comes back at once: the network may be gone,
      // and this copy is what the shop plays now.
      const isPreviousBetter = previous && mayPass && !failedBefore.has(id);
      if (signal.aborted) return;
      if (isPreviousBetter || isDiskFull(error)) {
        interruption = new Error(`Gave up, since track ${id} failed: ${reason}`, { cause: error });
        stop.abort();
      } else if (mayPass && arrived.length > 0) {
        // All that is left of a long list would fail within a second's outage.
        await pause(FAILURE_PAUSE_MS, null, { signal }).catch(() => {});
      }
    }
  };

  await fetchCover(store, download);
  await runWithConcurrency(records, DOWNLOAD_CONCURRENCY, fetchTrack);
  if (download.isCancelled) throw cancelled();
  if (interruption) throw interruption;
  listTracks(download);
  if (records.length && !arrived.length) {
    const reasons = failedTracks
      .slice(0, 5)
      .map(({ trackId, reason }) => `${trackId ?? 'unknown'}: ${reason}`);
    // A lost network says nothing about the tracks.
    const advice = download.isIncomplete ? '. Try again later' : '';
    throw new Error(
      `No downloadable tracks found for offline content. Failed reasons: ${reasons.join(', ') || 'none'}${advice}`,
    );
  }
  entry.failedTracks = failedTracks;
}
