import { useEffect, useSyncExternalStore } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppSelector } from '../../../core/store/hooks';
import type { Track } from '../../../core/tracks/trackTypes';
import {
  getCachedPreviewUrl,
  prefetchPreviewUrl,
  subscribePreviewCache,
} from '../../../playback/previews/previewCache';
import { externalTrackIsrc } from '../../../playback/previews/previewOperations';
import { isRemotePlaybackActive } from '../../../playback/state/playerSelectors';

/** The preview URL of a track that is still being licensed; null until it is known. */
export function usePreviewUrl(track: Track | null | undefined): string | null {
  const isrc = track ? externalTrackIsrc(track) : undefined;
  const isSignedIn = useAppSelector(({ auth }) => auth.user !== null);
  useEffect(() => {
    if (isSignedIn && isrc) prefetchPreviewUrl(isrc);
  }, [isSignedIn, isrc]);
  return useSyncExternalStore(subscribePreviewCache, () => getCachedPreviewUrl(isrc));
}

/** While a device is connected, the page plays no sound, and so no previews. */
export const useIsStreamingDeviceConnected = () => useAppSelector(isRemotePlaybackActive);

/** Returns a text that says whether a track that is still being licensed has a preview. */
export function useLicensingNote(track: Track): string {
  const { t } = useTranslation('search');
  const canPreview = usePreviewUrl(track) !== null;
  const isBlocked = useIsStreamingDeviceConnected();
  return t(
    canPreview && !isBlocked
      ? 'Licensing in progress. You can play a preview.'
      : 'Licensing in progress. Track will be added soon.',
  );
}
