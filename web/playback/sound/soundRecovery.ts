import { isDesktopApp } from '../../core/config';
import { canReach, isServerOut } from '../../core/service/canReach';
import { isOffline, isDesktopOffline } from '../../core/service/network';
import { isRefusal, waitForRetry } from '../../core/service/outages';
import { TIMEOUT_MS } from '../../core/service/timeouts';
import type { AppDispatch } from '../../core/store/storeTypes';
import { showGeneralError } from '../../core/toasts';
import { applyPause, setCurrentTrackFile } from '../state/playerChanges';
import type { QueuedTrack } from '../state/playerTypes';
import { fallbackCurrentPreview, reloadCurrentTrack } from '../previews/previewReload';
import { moveOnFrom } from '../queue/queueOperations';
import { findFreshUrl, OFFLINE_TRACKS } from './resolveTrackUrl';

/** After this many broken tracks in a row, the cause is probably not the files. */
const MAX_BROKEN_IN_A_ROW = 3;

/** The error of an audio element doesn't tell whether the file or the network is missing. */
const isNetworkThere = async (url: string) =>
  !url || url.startsWith(OFFLINE_TRACKS) || canReach(url, TIMEOUT_MS.ping);

/** Continues the music after the current track has failed to load or to play. */
export function createRecovery(dispatch: AppDispatch) {
  let waits = 0;
  let brokenInARow = 0;
  /** `queueId` of the last entry that got a new URL because its file had failed. If that fails, too, it is skipped. */
  let renewed: number | undefined;
  /** `queueId` of the last entry that was played from disk instead. Each entry is tried only once. */
  let triedFromDisk: number | undefined;
  /** `queueId` of the entry whose connection was lost, until a track plays again. */
  let lostConnection: number | undefined;
  let task = {};

  /** Begins a task, which cancels the one before. The returned function tells whether it is still wanted. */
  function begin() {
    const own = (task = {});
    return () => task === own;
  }

  async function renewUrl(track: QueuedTrack) {
    const isWanted = begin();
    if (track.isPreview) {
      void dispatch(reloadCurrentTrack());
      return;
    }
    try {
      const url = await findFreshUrl(track);
      if (!isWanted()) return;
      if (url) dispatch(setCurrentTrackFile(url));
      else void skip(track);
    } catch (error) {
      if (isWanted()) continueWithoutUrl(track, error);
    }
  }

  /** A downloaded track needs no network: the host finds it by its id. */
  function playFromDisk({ id, queueId }: QueuedTrack) {
    if (!isDesktopApp() || isDesktopOffline() || triedFromDisk === queueId) return false;
    triedFromDisk = queueId;
    dispatch(setCurrentTrackFile(OFFLINE_TRACKS + id));
    return true;
  }

  /** The track has no URL or, with `failure`, the request for one has failed. */
  function continueWithoutUrl(track: QueuedTrack, failure?: unknown) {
    if (playFromDisk(track)) return;
    if (failure === undefined || isRefusal(failure)) void skip(track);
    else void waitForNetwork(track);
  }

  async function waitForNetwork(track: QueuedTrack) {
    const isWanted = begin();
    await waitForRetry(waits);
    if (!isWanted()) return;
    waits += 1;
    void renewUrl(track);
  }

  async function skip(track: QueuedTrack, url = '') {
    const isWanted = begin();
    brokenInARow += 1;
    if (brokenInARow < MAX_BROKEN_IN_A_ROW) {
      void dispatch(moveOnFrom(track));
      return;
    }
    // Offline, the desktop application plays from disk and doesn't wait for the network.
    const isOutage =
      !isDesktopOffline() && (isOffline() || (url !== '' && (await isServerOut(url, TIMEOUT_MS.ping))));
    if (!isWanted()) return;
    if (isOutage) {
      void waitForNetwork(track);
      return;
    }
    // The user may know the cause, so there is a message. But the retry needs no click: the shop may be unattended.
    if (brokenInARow % MAX_BROKEN_IN_A_ROW === 0) showGeneralError();
    await waitForRetry(waits);
    if (!isWanted()) return;
    waits += 1;
    void dispatch(moveOnFrom(track));
  }

  function recoverPreview(preview: QueuedTrack) {
    const isFirst = renewed !== preview.queueId;
    renewed = preview.queueId;
    if (preview.previewSource === 'catalogue') dispatch(applyPause());
    else if (isFirst) void dispatch(reloadCurrentTrack());
    else if (preview.previewSource === 'licensing') void dispatch(fallbackCurrentPreview());
    else dispatch(applyPause());
  }

  return {
    async recover(track: QueuedTrack, url: string, isDead: boolean) {
      if (track.isPreview) {
        recoverPreview(track);
        return;
      }
      const isWanted = begin();
      if (playFromDisk(track)) return;
      if (isDead && lostConnection === track.queueId) {
        // The track has stopped again although it got a new URL, so the file itself must be broken.
        void dispatch(moveOnFrom(track));
        return;
      }
      if (isDead) lostConnection = track.queueId;
      const isReachable = !isDead && (await isNetworkThere(url));
      if (!isWanted()) return;
      if (!isReachable) {
        void waitForNetwork(track);
      } else if (renewed !== track.queueId && !isOffline()) {
        renewed = track.queueId;
        void renewUrl(track);
      } else {
        void skip(track, url);
      }
    },
    renewUrl,
    continueWithoutUrl,
    /** A track plays again. */
    succeed() {
      waits = 0;
      brokenInARow = 0;
      lostConnection = undefined;
    },
    /** For a pause or a change of track: cancels the recovery. */
    stop: () => void begin(),
  };
}
