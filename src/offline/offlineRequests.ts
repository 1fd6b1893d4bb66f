/*
 * Connects the page to the offline manager and its store. A table maps channel names to functions,
 * and a loop registers each with `ipcMain.handle`. A call first passes the sender check, then its
 * arguments go on unchanged, and the result goes back to the page.
 */
import { ipcMain, type IpcMainInvokeEvent } from 'electron';
import type { OfflineManagerBridge } from '../bridgeTypes';
import type { OfflineManager } from './OfflineManager';

/** Handles the page's requests about offline copies. The called methods check the arguments. */
export function initIPC(manager: OfflineManager, isTrustedSender: (event: IpcMainInvokeEvent) => boolean) {
  const { store } = manager;
  // The `Record` type makes the compiler demand an answer for each bridge method, and the keys
  // double as channel names.
  const answers: Record<keyof OfflineManagerBridge, (...values: unknown[]) => unknown> = {
    getManifests: () => store.getManifests(),
    downloadItem: (type, item, tracks, options) => manager.downloadItem(type, item, tracks, options),
    removeTrackFromItem: (type, itemId, trackId, options) =>
      manager.removeTrackFromItem(type, itemId, trackId, options),
    updateItemMetadata: (type, itemId, patch) => manager.updateItemMetadata(type, itemId, patch),
    cancelDownload: (type, itemId) => manager.cancelDownload(type, itemId),
    deleteItem: (type, itemId, options) => manager.deleteItem(type, itemId, options),
    checkDownloaded: (type, itemId) => manager.checkDownloaded(type, itemId),
    enqueuePlayedTrack(trackId, userId) {
      store.enqueuePlayedTrack(trackId, userId);
      // The store returns nothing, so `true` only means the call ran: a play without a track or
      // user id is dropped, yet also gives `true`.
      return true;
    },
    getPlayedTracksQueue: userId => store.getPlayedTracksQueue(userId),
    clearPlayedTracksQueue(userId, count) {
      store.clearPlayedTracksQueue(userId, count);
      return true;
    },
  };
  for (const [name, answer] of Object.entries(answers)) {
    ipcMain.handle(name, (event, ...values: unknown[]) => {
      // Must come before `answer`, so that a refused sender changes nothing. The throw rejects the
      // page's promise.
      if (!isTrustedSender(event)) throw new Error(`Untrusted sender for ${name}`);
      return answer(...values);
    });
  }
}
