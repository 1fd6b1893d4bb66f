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

/** So many broken tracks in a row are no accident of single files. */
const MOST_BROKEN = 3;

/** A sound that fails doesn't say whether its file or the network is missing. */
const isNetworkThere = async (url: string) =>
  !url || url.startsWith(OFFLINE_TRACKS) || canReach(url, TIMEOUT_MS.ping);

/** The player says that it plays and the file does not sound: finds a way to go on with the music. */
export function createRecovery(dispatch: AppDispatch) {
  let waits = 0;
  let brokenInARow = 0;
  /** The entry that has had its second chance, and the one that was looked for on disk. */
  let renewed: number | undefined;
  let soughtOnDisk: number | undefined;
  /** The entry whose connection died, until something sounds again. */
  let died: number | undefined;
  let task = {};

  /** Ends what is under way; the function it gives says whether the new task still counts. */
  function begin() {
    const own = (task = {});
    return () => task === own;
  }

  async function renewAddress(track: QueuedTrack) {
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
      if (isWanted()) goWithout(track, error);
    }
  }

  /** A downloaded track needs no network: the desktop's host has it under its id. */
  function playFromDisk({ id, queueId }: QueuedTrack) {
    if (!isDesktopApp() || isDesktopOffline() || soughtOnDisk === queueId) return false;
    soughtOnDisk = queueId;
    dispatch(setCurrentTrackFile(OFFLINE_TRACKS + id));
    return true;
  }

  /** The track has no address, or with `failure` nobody could be asked. */
  function goWithout(track: QueuedTrack, failure?: unknown) {
    if (playFromDisk(track)) return;
    if (failure === undefined || isRefusal(failure)) void skip(track);
    else void waitForNetwork(track);
  }

  async function waitForNetwork(track: QueuedTrack) {
    const isWanted = begin();
    await waitForRetry(waits);
    if (!isWanted()) return;
    waits += 1;
    void renewAddress(track);
  }

  async function skip(track: QueuedTrack, url = '') {
    const isWanted = begin();
    brokenInARow += 1;
    if (brokenInARow < MOST_BROKEN) {
      void dispatch(moveOnFrom(track));
      return;
    }
    // What lies on this computer waits for no network.
    const isPassing =
      !isDesktopOffline() && (isOffline() || (url !== '' && (await isServerOut(url, TIMEOUT_MS.ping))));
    if (!isWanted()) return;
    if (isPassing) {
      void waitForNetwork(track);
      return;
    }
    // Whoever stands at the screen may know why. A shop gets its music back without anybody's help.
    if (brokenInARow % MOST_BROKEN === 0) showGeneralError();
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
      if (isDead && died === track.queueId) {
        // A fresh address did not help: the file itself goes no further.
        void dispatch(moveOnFrom(track));
        return;
      }
      if (isDead) died = track.queueId;
      const isReachable = !isDead && (await isNetworkThere(url));
      if (!isWanted()) return;
      if (!isReachable) {
        void waitForNetwork(track);
      } else if (renewed !== track.queueId && !isOffline()) {
        renewed = track.queueId;
        void renewAddress(track);
      } else {
        void skip(track, url);
      }
    },
    renewAddress,
    goWithout,
    /** Something sounds again. */
    succeed() {
      waits = 0;
      brokenInARow = 0;
      died = undefined;
    },
    /** Paused, or another track is on: nobody waits for this one any more. */
    stop: () => void begin(),
  };
}
