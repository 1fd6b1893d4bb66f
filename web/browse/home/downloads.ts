/*
 * Turns the offline manifests into the signed-in user's downloaded stations and playlists, plus
 * the number of copies that failed. The result is derived anew on each render of the calling
 * component, so its arrays are not stable dependencies for hooks.
 */
import type { OfflineManifests } from '../../../src/bridgeTypes';
import { selectUserId } from '../../core/auth/authSelectors';
import { listOwnCopies } from '../../core/offline';
import type { Playlist } from '../../core/playlists/playlistTypes';
import type { Station } from '../../core/stations/stationTypes';
import { useAppSelector } from '../../core/store/hooks';
import { readDownloadedItems } from '../../library/offline/downloadedItems';
import { useOfflineManifests } from '../../library/offline/useOfflineManifests';

export type Downloads = { stations: Station[]; playlists: Playlist[]; failedCount: number };

/**
 * Everything that is not a playlist counts as a station here. Failures are counted from the
 * manifest entries, not from `items`, so `failedCount` needn't match the lengths of the two lists.
 */
function readDownloads(manifests: OfflineManifests | null, userId: string | null): Downloads {
  const items = readDownloadedItems(manifests, userId);
  return {
    stations: items.filter(item => item.type !== 'PLAYLIST'),
    playlists: items.filter(item => item.type === 'PLAYLIST'),
    failedCount: listOwnCopies(manifests, userId).filter(({ entry }) => entry.status === 'error').length,
  };
}

/** What the signed-in user has downloaded to this computer; null while loading. Empty outside the desktop app. */
export function useDownloads(): (Downloads & { hasFailed: boolean }) | null {
  const userId = useAppSelector(selectUserId);
  const known = useOfflineManifests('Failed to load offline content');
  return known ? { ...readDownloads(known.manifests, userId), hasFailed: known.hasFailed } : null;
}
