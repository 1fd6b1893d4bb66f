import { vi } from 'vitest';
import type {
  OfflineDownloadOptions,
  OfflineEntry,
  OfflineManagerBridge,
  OfflineManifests,
  OfflineType,
} from '../../../src/bridgeTypes';

export const createCopy = (fields: Partial<OfflineEntry> = {}): OfflineEntry => ({
  status: 'downloaded',
  metadata: { _offlineUserId: 'me' },
  tracks: [],
  failedTracks: [],
  totalTracks: 0,
  downloadedTracksCount: 0,
  downloadProgress: 100,
  ...fields,
});

/** A stand-in for the desktop host: it keeps copies, and a test decides how each download ends. */
export function openDesktop(copies: Partial<OfflineManifests> = {}) {
  const manifests: OfflineManifests = { playlists: {}, stations: {}, ...copies };
  const entriesOf = (type: OfflineType) => (type === 'station' ? manifests.stations : manifests.playlists);
  const running = new Map<string, { finish: () => void; fail: (message: string) => void }>();

  const host = {
    getManifests: vi.fn(async () => structuredClone(manifests)),
    downloadItem: vi.fn(
      async (
        type: OfflineType,
        item: object,
        tracks: readonly object[],
        _options?: OfflineDownloadOptions,
      ) => {
        const { id } = item as { id: string };
        if (running.has(id)) throw new Error('Download already in progress for this item');
        const entries = entriesOf(type);
        const before = entries[id];
        entries[id] = createCopy({ status: 'downloading', metadata: { ...item }, downloadProgress: 0 });
        await new Promise<void>((resolve, reject) => {
          running.set(id, { finish: resolve, fail: message => reject(new Error(message)) });
        })
          .then(
            () => {
              entries[id] = createCopy({ metadata: { ...item }, totalTracks: tracks.length });
            },
            (error: Error) => {
              if (error.message === 'Download cancelled') delete entries[id];
              else entries[id] = before ?? createCopy({ status: 'error', metadata: { ...item } });
              throw error;
            },
          )
          .finally(() => running.delete(id));
        return { success: true as const, itemId: id };
      },
    ),
    deleteItem: vi.fn(async (type: OfflineType, id: string) => delete entriesOf(type)[id]),
    cancelDownload: vi.fn(async (_type: OfflineType, itemId: string) =>
      running.has(itemId)
        ? { success: true as const, itemId }
        : { success: false as const, message: 'No active download for this item' },
    ),
    updateItemMetadata: vi.fn(async (type: OfflineType, id: string, patch?: object) => {
      Object.assign(entriesOf(type)[id]?.metadata ?? {}, patch);
      return true;
    }),
    removeTrackFromItem: vi.fn(async () => true),
    checkDownloaded: vi.fn(async (type: OfflineType, id: string) => entriesOf(type)[id]?.status ?? null),
    enqueuePlayedTrack: vi.fn(async () => true as const),
    getPlayedTracksQueue: vi.fn(async () => []),
    clearPlayedTracksQueue: vi.fn(async () => true as const),
  } satisfies OfflineManagerBridge;

  vi.stubGlobal('IN_DESKTOP_ENV', true);
  vi.stubGlobal('offlineManager', host);
  return { host, manifests, running };
}
