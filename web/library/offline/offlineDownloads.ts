import i18next from 'i18next';
import type { OfflineDownloadOptions, OfflineType } from '../../../src/bridgeTypes';
import { selectUser } from '../../core/auth/authSelectors';
import { getRecordId } from '../../core/auth/userRules';
import { logError } from '../../core/log';
import {
  dispatchOfflineManifestsChanged,
  getManifestEntry,
  getOfflineBaseOptions,
  getOfflineManager,
  getOfflineManifests,
  getOfflineManifestsSnapshot,
  inCopyOrder,
  setOfflineManifests,
} from '../../core/offline';
import { isOffline } from '../../core/service/network';
import { mainStore } from '../../core/store/mainStore';
import { showErrorToast, showInfoToast, showWarningToast } from '../../core/toasts';
import { sendOfflineDownloadReviewInvite } from '../../core/users/reviewInvites';

const FAILED_ACTION = 'Failed offline action for ';
const FAILED = 'Failed to download for offline. Please try again.';
const NO_SPACE = "There isn't enough free space on this computer.";
const NO_TRACKS =
  'This item has no tracks that can be downloaded for offline playback. Please choose a different playlist or station.';

type Maybe<T> = T | null | undefined;

/** The steps of a download that differ between pages, in the order in which they run. */
export type DownloadSteps<Item> = {
  /** Returns the item to download, if it isn't the one on the page. Null or undefined cancels the download. */
  getItemForDownload?: () => Promise<Maybe<Item>> | Maybe<Item>;
  getTracksForDownload: () => Promise<Maybe<readonly object[]>> | Maybe<readonly object[]>;
  /** Returns how many tracks to download, usually after asking the user. Null or undefined cancels the download. */
  onRequestTrackLimit?: (trackCount: number) => Promise<Maybe<number>> | Maybe<number>;
  getTracksForDownloadWithLimit?: (limit: number) => Promise<readonly object[]> | readonly object[];
  getDownloadOptions?: () => Promise<Maybe<OfflineDownloadOptions>> | Maybe<OfflineDownloadOptions>;
};

export type DownloadableItem = { id: string };

/** Reloads the manifests from the host. After an error the previous ones stay. */
export async function refreshManifests(options?: Parameters<typeof setOfflineManifests>[1]) {
  const manifests = await getOfflineManifests().catch(() => null);
  if (manifests) setOfflineManifests(manifests, options);
}

/** Returns null if another user has signed in meanwhile. */
const findUser = (userId: string) => {
  const user = selectUser(mainStore().getState());
  return getRecordId(user) === userId ? user : null;
};

type Download<Item> = {
  type: OfflineType;
  item: Item;
  userId: string;
  steps: DownloadSteps<Item>;
  /** False after the user has cancelled the download. */
  isWanted: () => boolean;
  /** Called with the item's id when the download starts. For a pre-made item, it is the id of its copy. */
  onStart: (id: string) => void;
};

/** Resolves to false if the download was cancelled before it started. */
export async function download<Item extends DownloadableItem>(request: Download<Item>): Promise<boolean> {
  const { type, userId, steps, isWanted, onStart } = request;
  const item = steps.getItemForDownload ? await steps.getItemForDownload() : request.item;
  if (!item || !isWanted()) return false;

  let tracks = await steps.getTracksForDownload();
  if (!tracks) return false;
  const limit = await steps.onRequestTrackLimit?.(tracks.length);
  if (steps.onRequestTrackLimit) {
    if (!limit) return false;
    tracks = (await steps.getTracksForDownloadWithLimit?.(limit)) ?? tracks.slice(0, limit);
  }
  const ownOptions = await steps.getDownloadOptions?.();

  return inCopyOrder(type, item.id, async () => {
    if (!isWanted() || !findUser(userId)) return false;
    onStart(item.id);
    const work = getOfflineManager()?.downloadItem(type, { ...item, _offlineUserId: userId }, tracks, {
      ...getOfflineBaseOptions(),
      userId,
      ...(limit && { maxTracks: limit, mediaType: type, mediaId: item.id }),
      ...ownOptions,
    });
    // The page may have switched from a pre-made item to its copy: this updates the button there.
    dispatchOfflineManifestsChanged();
    await work;
    return true;
  });
}

export async function cancelDownload(type: OfflineType, id: string): Promise<boolean> {
  try {
    return Boolean((await getOfflineManager()?.cancelDownload(type, id))?.success);
  } catch (error) {
    logError(FAILED_ACTION + type, error);
    return false;
  }
}

export async function deleteCopy(
  type: OfflineType,
  id: string,
  userId: string,
  { getDownloadOptions }: Pick<DownloadSteps<unknown>, 'getDownloadOptions'>,
) {
  if (isOffline()) {
    // The connection was lost after the button was rendered.
    showInfoToast(i18next.t('connectToInternetToRemoveOfflineDownloads', { ns: 'errors' }));
    return;
  }
  try {
    const ownOptions = await getDownloadOptions?.();
    await getOfflineManager()?.deleteItem(type, id, { ...getOfflineBaseOptions(), userId, ...ownOptions });
    await refreshManifests();
    if (getManifestEntry(getOfflineManifestsSnapshot(), type, id)?.status !== 'downloaded') return;
    console.warn(`deleteItem did not remove ${type} ${id}, manifest still shows downloaded`);
  } catch (error) {
    logError(FAILED_ACTION + type, error);
  }
  showWarningToast(i18next.t('offlineCouldNotFullyRemoveOfflineContent', { ns: 'errors' }));
}

export function tellOfFailure(type: OfflineType, error: unknown) {
  const isCancelled = String(error).includes('Download cancelled');
  const isOverSession = error instanceof DOMException && error.name === 'AbortError';
  if (isCancelled || isOverSession) return;
  logError(FAILED_ACTION + type, error);
  const hasNoTracks = String(error).includes('No downloadable tracks found for offline content');
  const mayHelp = String(error).includes('Try again later');
  // Node's error code for a full disk, on all platforms.
  if (String(error).includes('ENOSPC')) showErrorToast(i18next.t(NO_SPACE, { ns: 'controls' }));
  else if (hasNoTracks && !mayHelp) showInfoToast(i18next.t(NO_TRACKS, { ns: 'controls' }));
  else showErrorToast(i18next.t(FAILED, { ns: 'controls' }));
}

export const inviteToReview = (userId: string) => void sendOfflineDownloadReviewInvite(findUser(userId));
