import { existsSync } from 'node:fs';
import { setTimeout as pause } from 'node:timers/promises';
import type { FailedTrack, OfflineDownloadOptions, OfflineEntry, OfflineTrack } from '../bridgeTypes';
import { coverUrlOf, idOfTrack, IMAGE_URL, TRACK_URL } from './assets';
import { imageIdOf, isSafeId, safeJoin, type ItemRef } from './ids';
import type { OfflineStore } from './OfflineStore';
import { fetchTrackUrl } from './reports';
import { cancelled, downloadFile, DownloadError, isDiskFull, runWithConcurrency } from './transfers';

// Downloads the files of one playlist or station. OfflineManager starts it and handles its success, failure or
// cancellation.

const DOWNLOAD_CONCURRENCY = 4;
const PROGRESS_SAVE_INTERVAL_MS = 500;
const FAILURE_PAUSE_MS = 2_000;

type PageRecord = { [field: string]: unknown };
export const asRecord = (value: unknown): PageRecord =>
  value && typeof value === 'object' ? { ...value } : {};

export type DownloadState = {
  item: ItemRef;
  /** Listed in the manifests as soon as the download starts. */
  entry: OfflineEntry;
  options: OfflineDownloadOptions;
  isCancelled: boolean;
  /** Aborts all requests. */
  stop: AbortController;
  /** Files that the item needs. They must not be deleted during the download. */
  assets: { tracks: Set<string>; images: Set<string> };
  /** Finished tracks, each at its index in the item. */
  arrived: OfflineTrack[];
  /** Removed from the item by the user during the download. */
  droppedTrackIds: Set<string>;
  failedTracks: FailedTrack[];
  /** Whether tracks have failed that a later attempt may still download. */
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

/** The URLs that the tracks on disk were downloaded from, by track id. */
function collectUrls(store: OfflineStore) {
  const urls = new Map<string, string>();
  for (const { tracks } of store.allEntries()) {
    for (const track of tracks) if (track.file) urls.set(idOfTrack(track), track.file);
  }
  return urls;
}

/** Notes in the entry which tracks are finished and which are missing, in case the host ends during the download. */
function listTracks({ entry, arrived, assets, droppedTrackIds }: DownloadState) {
  // `filter` skips the gaps that failed tracks leave.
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
      // A file on disk is still good, even if the service has no URL for the track any more.
      if (existsSync(dest)) url = knownUrls.get(id) ?? url ?? '';
      else {
        url ??= await fetchTrackUrl(id, options, signal);
        if (!url) throw new DownloadError('missing-file-url', true);
        const file = { dest, isScrambled: true, signal };
        await downloadFile({ ...file, url }).catch(async error => {
          // URLs expire, and the last tracks of a long list wait for hours.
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
      // A complete old copy is better than a new one with gaps, and the shop may be playing it. So if a track fails
      // that didn't fail last time, and a retry may help, the download ends, and the old copy is restored.
      const isPreviousBetter = previous && mayPass && !failedBefore.has(id);
      if (signal.aborted) return;
      if (isPreviousBetter || isDiskFull(error)) {
        interruption = new Error(`Gave up, since track ${id} failed: ${reason}`, { cause: error });
        stop.abort();
      } else if (mayPass && arrived.length > 0) {
        // Without a pause, all remaining tracks would fail during an outage of a second.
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
    // After network or server errors, a retry may help.
    const advice = download.isIncomplete ? '. Try again later' : '';
    throw new Error(
      `No downloadable tracks found for offline content. Failed reasons: ${reasons.join(', ') || 'none'}${advice}`,
    );
  }
  entry.failedTracks = failedTracks;
}
