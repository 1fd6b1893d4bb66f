/*
 * Turns calls from the page into changes of the store, and tells the service about them. A call
 * first becomes an `ItemRef`, whose key leads to the running download and whose type and id lead
 * to the stored entry. `downloadItem` registers a download, fills its entry, reports it and then
 * forgets it, while the other methods may change or cancel it in between. Items can share files,
 * so after a change of entries `removeUnused` decides what is really deleted. It judges by the
 * entries and states at that moment, which is why these are always updated first.
 */
import type { OfflineDownloadOptions, OfflineEntry, OfflineEntryStatus } from '../bridgeTypes';
import { assetsOf, idOfTrack, markIncomplete, type Assets } from './assets';
import { asRecord, cancelDownload, fetchItem, createDownload, type DownloadState } from './download';
import { isSafeId, readItemRef, type ItemRef } from './ids';
import { OfflineStore } from './OfflineStore';
import { fetchOfflineContentHash, reportContent } from './reports';
import { isDiskFull } from './transfers';

const OPTION_NAMES = ['userId', 'authToken', 'apiBase', 'mediaType', 'mediaId'] as const;

/**
 * Copies only the listed names, leaves out falsy values and turns the rest into strings. `{
 * userId: 7, authToken: '', other: 1 }` becomes `{ userId: '7' }`.
 */
function readOptions(value: unknown): OfflineDownloadOptions {
  const given = asRecord(value);
  const texts = OPTION_NAMES.flatMap(name => (given[name] ? [[name, String(given[name])]] : []));
  return Object.fromEntries(texts);
}

/**
 * Downloads and deletes offline copies of playlists and stations. Checks all arguments, because they come from the
 * page.
 */
export class OfflineManager {
  readonly store: OfflineStore;
  /**
   * Running downloads by item key. They stay here while they are reported, and after a
   * cancellation until their promise settles, unless a wipe clears the map.
   */
  private readonly activeDownloads = new Map<string, DownloadState>();

  constructor(userDataPath: string) {
    this.store = new OfflineStore(userDataPath);
  }

  async downloadItem(type: unknown, item: unknown, tracks: unknown, options?: unknown) {
    const metadata = asRecord(item);
    // The page may send the metadata of an older copy, whose hash is outdated.
    delete metadata.mediaHash;
    if (!metadata.id) throw new Error('Item or item ID is missing');
    const ref = readItemRef(type, metadata.id);
    if (!ref) throw new Error('Invalid offline item type or id');
    if (this.activeDownloads.has(ref.key)) throw new Error('Download already in progress for this item');

    const list = Array.isArray(tracks) ? tracks : [];
    const download = createDownload(ref, metadata, list.length, readOptions(options));
    // There is no `await` between the check above and this line, so two calls for the same item
    // can't both get through.
    this.activeDownloads.set(ref.key, download);
    try {
      await this.fillEntry(download, list);
      await this.reportDownload(download);
      return { success: true, itemId: ref.id } as const;
    } finally {
      // After a wipe has cleared the map, a newer download of the same item may be registered
      // under this key. It must stay.
      if (this.activeDownloads.get(ref.key) === download) this.activeDownloads.delete(ref.key);
    }
  }

  /**
   * Fetches the files and settles what becomes of the entry and the old copy. Rethrows errors, so
   * that a failed or cancelled download is never reported as downloaded.
   */
  private async fillEntry(download: DownloadState, tracks: readonly unknown[]) {
    const { item, entry } = download;
    this.store.startEntry(item, entry);
    // Kept in a variable, because the old copy's files must still be known after the entry has
    // been finished or removed.
    const previous = this.store.getPrevious(item);
    try {
      await fetchItem(this.store, download, tracks);
      // Has to change before `removeUnused` runs. With the status `downloading`, the download's
      // own files would all count as used, and those of removed tracks would stay.
      entry.status = 'downloaded';
      entry.downloadProgress = 100;
      this.store.finishEntry(item, entry);
      // Deletes the files of tracks that the user removed during the download.
      this.removeUnused(download.assets);
      // If the old copy had `a` and `b` and the new one has `b` and `c`, only `a` is deleted.
      if (previous) this.removeUnused(assetsOf([previous]));
    } catch (error) {
      console.error('Download failed:', error);
      if (download.isCancelled) {
        // A user who cancels gives up their own old copy as well. A copy that belongs to another
        // user is restored.
        const isOthers = previous && previous.metadata._offlineUserId !== entry.metadata._offlineUserId;
        // `deleteItem` may have removed the entry already.
        if (this.store.getEntry(item) === entry) {
          if (isOthers) this.store.finishEntry(item, previous);
          else this.store.removeEntry(item);
        }
        this.removeUnused(download.assets);
        // If the old copy was restored, the store lists it again, so this call leaves its files
        // alone.
        if (previous) this.removeUnused(assetsOf([previous]));
      } else {
        entry.status = 'error';
        entry.failedTracks = download.failedTracks;
        // Keeps the downloaded files for the next attempt, unless the disk is full.
        const isKept = !isDiskFull(error);
        // Emptied before `removeUnused` looks at the stored entries. Otherwise a failed first
        // download would keep its own files and the disk would stay full.
        if (!isKept) Object.assign(entry, { tracks: [], downloadedTracksCount: 0, downloadProgress: 0 });
        // A repeated download falls back to the old copy. A first one stays listed with its error.
        this.store.finishEntry(item, previous ?? entry);
        if (!isKept) this.removeUnused(download.assets);
      }
      throw error;
    }
  }

  private async reportDownload({ item, entry, options, isIncomplete }: DownloadState) {
    const trackIds = entry.tracks.map(idOfTrack);
    await this.report('downloaded', item, trackIds, options);
    const mediaHash = await fetchOfflineContentHash(item.id, item.type, options);
    // During the two requests the item may have been deleted or downloaded again. Then the hash no
    // longer belongs to the stored entry.
    if (!mediaHash || this.store.getEntry(item) !== entry) return;
    entry.metadata.mediaHash = mediaHash;
    // Must follow the assignment, which would overwrite the mark. `h1` becomes `h1, incomplete`.
    if (isIncomplete) markIncomplete(entry);
    this.store.saveManifests();
  }

  private report(
    action: 'downloaded' | 'delete',
    { type, id: itemId }: ItemRef,
    trackIds: string[],
    options: OfflineDownloadOptions,
  ) {
    const deviceId = this.store.buildDeviceId(options.userId);
    return reportContent(action, { deviceId, type, itemId, trackIds, options });
  }

  /**
   * Deletes those files that no entry, no old copy and no running download needs. Returns the ids of the deleted
   * tracks.
   */
  private removeUnused(candidates: Assets): string[] {
    // Finished downloads are covered by their stored entries. Cancelled ones no longer protect any
    // files.
    const running = [...this.activeDownloads.values()].filter(
      ({ isCancelled, entry }) => !isCancelled && entry.status === 'downloading',
    );
    const used = [assetsOf(this.store.allEntries()), ...running.map(download => download.assets)];
    // If the candidates are `a`, `b` and `c`, an entry lists `a` and a running download needs `b`,
    // only `c` remains.
    const unused = (kind: keyof Assets) =>
      new Set([...candidates[kind]].filter(id => !used.some(assets => assets[kind].has(id))));
    const tracks = unused('tracks');
    this.store.removeAssets({ tracks, images: unused('images') });
    return [...tracks];
  }

  /** Returns the entry, and the old copy that is restored if the entry's download fails. */
  private versionsOf(item: ItemRef): OfflineEntry[] {
    return [this.store.getEntry(item), this.store.getPrevious(item)].filter(entry => entry !== undefined);
  }

  cancelDownload(type: unknown, itemId: unknown) {
    const item = readItemRef(type, itemId);
    if (!item) return { success: false, message: 'Invalid item' } as const;
    const download = this.activeDownloads.get(item.key);
    // A finished download stays in `activeDownloads` until it has been reported to the service.
    if (download?.entry.status !== 'downloading') {
      return { success: false, message: 'No active download for this item' } as const;
    }
    // This is the imported function, not this method. It only stops the download; `fillEntry`
    // cleans up when the error arrives there.
    cancelDownload(download);
    return { success: true, itemId: item.id } as const;
  }

  updateItemMetadata(type: unknown, itemId: unknown, metadataPatch?: unknown): boolean {
    const item = readItemRef(type, itemId);
    const versions = item ? this.versionsOf(item) : [];
    // Patches the old copy too, so that the change isn't lost if a running download fails and the
    // old copy returns.
    for (const entry of versions) entry.metadata = { ...entry.metadata, ...asRecord(metadataPatch) };
    if (versions.length) this.store.saveManifests();
    return versions.length > 0;
  }

  removeTrackFromItem(type: unknown, itemId: unknown, trackId: unknown, options?: unknown): boolean {
    const item = readItemRef(type, itemId);
    if (!item || !isSafeId(trackId)) return false;
    const id = String(trackId);
    // The running download may not have listed the track yet, so changing the entries alone would
    // let it come back.
    this.activeDownloads.get(item.key)?.droppedTrackIds.add(id);
    let isRemoved = false;
    for (const entry of this.versionsOf(item)) {
      const kept = entry.tracks.filter(track => idOfTrack(track) !== id);
      if (kept.length === entry.tracks.length) continue;
      isRemoved = true;
      // With 5 expected and 3 listed tracks, removing one gives 4. If the total is 0, the number
      // of listed tracks is the starting point. The total never falls below the number of tracks
      // that are left.
      entry.totalTracks = Math.max((entry.totalTracks || entry.tracks.length) - 1, kept.length);
      entry.tracks = kept;
      entry.downloadedTracksCount = kept.length;
      // The progress of a running download is left to the download itself.
      if (entry.status === 'downloaded') entry.downloadProgress = 100;
    }
    if (!isRemoved) return false;
    this.store.saveManifests();
    // The file stays if another item or a running download still needs it.
    this.removeUnused({ tracks: new Set([id]), images: new Set() });
    void this.report('delete', item, [id], readOptions(options));
    return true;
  }

  deleteItem(type: unknown, itemId: unknown, options?: unknown): boolean {
    const item = readItemRef(type, itemId);
    if (!item) return false;
    const download = this.activeDownloads.get(item.key);
    if (download) cancelDownload(download);
    // Read before `removeEntry`, because afterwards the store can't tell which files belonged to
    // the item.
    const versions = this.versionsOf(item);
    // An item that isn't stored counts as deleted. Only an invalid type or id gives `false`.
    if (!versions.length) return true;
    this.store.removeEntry(item);
    const removed = this.removeUnused(assetsOf(versions));
    // Reports just the tracks whose files are gone, not those that other items still use. The
    // caller doesn't wait for it.
    void this.report('delete', item, removed, readOptions(options));
    return true;
  }

  checkDownloaded(type: unknown, itemId: unknown): OfflineEntryStatus | null {
    const item = readItemRef(type, itemId);
    const entry = item && this.store.getEntry(item);
    if (!entry) return null;
    // A finished copy with at least one failed track is shown as `error`. The stored status
    // doesn't change.
    return entry.status === 'downloaded' && entry.failedTracks.length ? 'error' : entry.status;
  }

  /** Deletes all offline copies, and reports that to the service. */
  async wipeAllOfflineContent(authContext?: unknown) {
    try {
      for (const download of this.activeDownloads.values()) cancelDownload(download);
      this.activeDownloads.clear();
      const options = readOptions(authContext);
      const { playlists, stations } = this.store.getManifests();
      for (const [type, entries] of Object.entries({ playlist: playlists, station: stations })) {
        for (const [id, entry] of Object.entries(entries)) {
          const item = readItemRef(type, id);
          // Reported before the store is cleared, because the track ids come from its entries.
          if (item) await this.report('delete', item, entry.tracks.map(idOfTrack), options);
        }
      }
      this.store.clear();
    } catch (error) {
      console.error('Failed to wipe all offline content:', error);
    }
  }
}
