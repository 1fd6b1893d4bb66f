import { useEffect, useRef, useState, useSyncExternalStore } from 'react';
import type { OfflineManifests, OfflineType } from '../../../src/bridgeTypes';
import { selectUserId } from '../../core/auth/authSelectors';
import {
  dispatchOfflineManifestsChanged,
  getOfflineManager,
  getOfflineManifestsSnapshot,
  listOwnCopies,
  type OwnCopy,
  subscribeOfflineManifests,
} from '../../core/offline';
import { useIsOffline } from '../../core/service/network';
import { useAppSelector } from '../../core/store/hooks';
import { useForceUpdate } from '../../kit/screen/useForceUpdate';
import {
  cancelDownload,
  deleteCopy,
  download,
  type DownloadableItem,
  type DownloadSteps,
  inviteToReview,
  refreshManifests,
  tellOfFailure,
} from './offlineDownloads';

const POLL_MS = 1000;

export type DownloadState = 'none' | 'downloading' | 'downloaded';

/** A pre-made item is downloaded as its copy in the library, which has another id. */
function findOwnCopy(
  manifests: OfflineManifests | null,
  type: OfflineType,
  itemId: string,
  userId: string | null,
): OwnCopy | undefined {
  const own = listOwnCopies(manifests, userId).filter(copy => copy.type === type);
  return (
    own.find(({ id }) => id === itemId) ?? own.find(({ entry }) => entry.metadata.preMadeOriginId === itemId)
  );
}

/** The user's download of an item. While it is pending, it is read again every second. */
function useOwnCopy(type: OfflineType, itemId: string, userId: string | null, isAwaited: boolean) {
  const manifests = useSyncExternalStore(subscribeOfflineManifests, getOfflineManifestsSnapshot);
  const copy = findOwnCopy(manifests, type, itemId, userId);
  const isDownloading = isAwaited || copy?.entry.status === 'downloading';
  const [, redraw] = useForceUpdate();
  useEffect(() => {
    // Mere progress only matters to this button, so other components aren't notified.
    const look = () => refreshManifests({ notifyOnMembershipChangeOnly: true }).then(redraw);
    void look();
    if (!isDownloading) return undefined;
    const timer = setInterval(look, POLL_MS);
    return () => clearInterval(timer);
  }, [isDownloading, redraw]);
  return copy;
}

/** The state of a download button, and its click handler. */
export function useOfflineDownload<Item extends DownloadableItem>(
  type: OfflineType,
  item: Item,
  steps: DownloadSteps<Item>,
) {
  const userId = useAppSelector(selectUserId);
  const isOffline = useIsOffline();
  /** The user's last click, until the state of the download shows its result. */
  const [wish, setWish] = useState<'download' | 'cancel' | null>(null);
  const latestAction = useRef(0);
  const keptId = useRef(item.id);
  const copy = useOwnCopy(type, item.id, userId, wish === 'download');

  const status = copy?.entry.status;
  let state: DownloadState = 'none';
  if (status === 'downloaded') state = 'downloaded';
  else if (wish === 'download' || (status === 'downloading' && wish !== 'cancel')) state = 'downloading';
  const isDisabled = isOffline && state === 'downloaded';

  const start = async (userId: string, isLatest: () => boolean) => {
    setWish('download');
    const onStart = (id: string) => {
      keptId.current = id;
    };
    try {
      const isNew = await download({ type, item, userId, steps, isWanted: isLatest, onStart });
      if (isNew) inviteToReview(userId);
    } catch (error) {
      if (isLatest()) tellOfFailure(type, error);
    }
    await refreshManifests();
    if (isLatest()) setWish(null);
  };

  const cancel = async (isLatest: () => boolean) => {
    setWish('cancel');
    const isCancelled = await cancelDownload(type, copy?.id ?? keptId.current);
    // Nothing to cancel: the download was already finished, or not started yet.
    if (!isCancelled && isLatest()) setWish(null);
  };

  const activate = async () => {
    if (isDisabled || !userId || !getOfflineManager()) return;
    latestAction.current += 1;
    const action = latestAction.current;
    const isLatest = () => latestAction.current === action;
    if (state === 'none') {
      await start(userId, isLatest);
    } else if (state === 'downloading') {
      await cancel(isLatest);
    } else {
      setWish(null);
      await deleteCopy(type, copy?.id ?? item.id, userId, steps);
    }
    dispatchOfflineManifestsChanged();
  };

  const progress = status === 'downloading' ? (copy?.entry.downloadProgress ?? 0) : 0;
  return { state, progress, isOffline, isDisabled, activate };
}
