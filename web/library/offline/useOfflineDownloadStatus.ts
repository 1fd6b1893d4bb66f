import { useSyncExternalStore } from 'react';
import type { OfflineType } from '../../../src/bridgeTypes';
import { selectUserId } from '../../core/auth/authSelectors';
import { hasUnrestrictedAccess, isDesktopApp } from '../../core/config';
import {
  isTrackDownloadedForUser,
  isTrackDownloadPending,
  subscribeOfflineManifests,
} from '../../core/offline';
import { useAppSelector } from '../../core/store/hooks';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';

/** The item whose tracks are on screen. */
type DownloadContext = { type?: OfflineType; id?: string };

/** Whether the user has downloaded the track, and whether it is still pending in the download of its item. */
export function useOfflineDownloadStatus(
  trackId: string | undefined,
  { type, id }: DownloadContext | undefined = {},
) {
  const userId = useAppSelector(selectUserId);
  const readDownloaded = () =>
    isDesktopApp() && Boolean(userId && trackId && isTrackDownloadedForUser(userId, trackId));
  const readPending = () =>
    isDesktopApp() &&
    Boolean(userId && trackId && type && id && isTrackDownloadPending(userId, trackId, type, id));
  return {
    isDownloaded: useSyncExternalStore(subscribeOfflineManifests, readDownloaded),
    isDownloading: useSyncExternalStore(subscribeOfflineManifests, readPending),
  };
}

/** False in browsers, and in zones with a streaming device, which can't play files of this computer. */
export const useCanDownloadOffline = () =>
  useAppSelector(
    state => isDesktopApp() && (hasUnrestrictedAccess() || !isStreamingDeviceZone(selectCurrentZone(state))),
  );
