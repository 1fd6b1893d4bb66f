import type { OfflineEntry, OfflineManifests } from '../../../src/bridgeTypes';
import { selectUserId } from '../../core/auth/authSelectors';
import { useAppSelector } from '../../core/hooks';
import { useOfflineManifests } from '../../library/offline/useOfflineManifests';

export type DownloadedItem = {
  id: string;
  name: string;
  coverImage?: string;
  createdBy?: string;
};

export type Downloads = { stations: DownloadedItem[]; playlists: DownloadedItem[]; failedCount: number };

const readText = (value: unknown) => (typeof value === 'string' && value ? value : undefined);

/** Copies that were made before owners were recorded can't be played, so they don't show either. */
export function readDownloads(manifests: OfflineManifests | null, userId: string | null): Downloads {
  const read = (entries: Record<string, OfflineEntry> = {}) =>
    Object.entries(entries)
      .filter(([, { metadata }]) => userId && metadata?._offlineUserId === userId)
      .map(([key, { status, metadata }]) => {
        const id = readText(metadata.id) ?? readText(metadata._id) ?? key;
        const item: DownloadedItem = {
          id,
          name: readText(metadata.name) ?? key,
          coverImage: readText(metadata.localCoverImage) ?? readText(metadata.coverImage),
          createdBy: readText(metadata.createdBy),
        };
        return { status, item };
      })
      .filter(({ item }) => item.id);
  const stations = read(manifests?.stations);
  const playlists = read(manifests?.playlists);
  const choose = (entries: typeof stations, wanted: OfflineEntry['status']) =>
    entries.filter(({ status }) => status === wanted).map(({ item }) => item);
  return {
    stations: choose(stations, 'downloaded'),
    playlists: choose(playlists, 'downloaded'),
    failedCount: choose([...playlists, ...stations], 'error').length,
  };
}

/** What the signed-in user has on this computer; null until it is known. Nothing outside the desktop build. */
export function useDownloads(): (Downloads & { hasFailed: boolean }) | null {
  const userId = useAppSelector(selectUserId);
  const known = useOfflineManifests('Failed to load offline content');
  return known ? { ...readDownloads(known.manifests, userId), hasFailed: known.hasFailed } : null;
}
