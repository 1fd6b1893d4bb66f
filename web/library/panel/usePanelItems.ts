/*
 * Decides which items the library panel lists, whether it is still loading, and which query the
 * items belong to. The items come from one of two sources: the library in the store, or the copies
 * downloaded to the device. Library items arrive ready from their selector and are only marked if
 * downloaded, while downloaded items are searched, filtered and sorted here. Each step is
 * memoized, so that unchanged input gives the same objects.
 */
import { useMemo } from 'react';
import { selectUserId } from '../../core/auth/authSelectors';
import { matches } from '../../core/comparable';
import { sortLibraryItems } from '../../core/library/libraryRules';
import { selectLibraryLoading, selectLibraryPanelItems } from '../../core/library/librarySelectors';
import type { LibraryFilter, LibraryItem } from '../../core/library/libraryTypes';
import { useIsDesktopOffline } from '../../core/service/network';
import { useAppSelector } from '../../core/store/hooks';
import { useOfflineManifests } from '../offline/useOfflineManifests';
import { readDownloadedItems } from '../offline/downloadedItems';

export type PanelItem = LibraryItem & {
  /** Shows the icon "Downloaded" beside the item's name. */
  __offlineDownloaded?: boolean;
};

/**
 * Makes a copy, because the item may belong to the store, whose state must not be changed.
 */
const markDownloaded = (item: LibraryItem): PanelItem => ({ ...item, __offlineDownloaded: true });

/** The types of downloaded items that each filter shows while offline. */
const OFFLINE_TYPES: Partial<Record<LibraryFilter, LibraryItem['type'][]>> = {
  ALL: ['STATION', 'PLAYLIST'],
  STATIONS: ['STATION'],
  PLAYLISTS: ['PLAYLIST'],
};

/** The library's items for the panel. While offline, the desktop application only shows the downloads. */
export function usePanelItems(): {
  items: PanelItem[];
  isLoading: boolean;
  /** Filter, sort order and search in one string, to notice when one of them changes. */
  question: string;
} {
  const hasOnlyCopies = useIsDesktopOffline();
  const userId = useAppSelector(selectUserId);
  const known = useOfflineManifests('Failed to load offline library content');
  const libraryItems = useAppSelector(selectLibraryPanelItems);
  const isLibraryLoading = useAppSelector(selectLibraryLoading);
  const filter = useAppSelector(({ yourLibrary }) => yourLibrary.filter);
  const search = useAppSelector(({ yourLibrary }) => yourLibrary.search);
  const orderBy = useAppSelector(({ yourLibrary }) => yourLibrary.orderBy);
  const direction = useAppSelector(({ yourLibrary }) => yourLibrary.orderDirection);

  const manifests = known?.manifests;
  const downloaded = useMemo(() => readDownloadedItems(manifests, userId), [manifests, userId]);
  const items = useMemo(() => {
    // The filter `DOWNLOADED` reads the local copies even while online.
    const isFromDisk = hasOnlyCopies || filter === 'DOWNLOADED';
    if (!isFromDisk) {
      const ids = new Set(downloaded.map(({ id }) => id));
      // Without downloads the array of the store is passed on as it is, which spares a copy.
      return ids.size === 0
        ? libraryItems
        : libraryItems.map(item => (ids.has(item.id) ? markDownloaded(item) : item));
    }
    // Downloads are searched by name only.
    const found = downloaded.filter(({ name }) => matches(search, name));
    // The mark is added only under the filter `DOWNLOADED`. Offline with `PLAYLISTS`, a downloaded
    // station is dropped and a playlist stays. A filter without an entry in `OFFLINE_TYPES` yields
    // an empty list.
    const shown =
      filter === 'DOWNLOADED'
        ? found.map(markDownloaded)
        : found.filter(({ type }) => OFFLINE_TYPES[filter]?.includes(type));
    return sortLibraryItems(shown, orderBy, direction);
  }, [hasOnlyCopies, filter, downloaded, libraryItems, search, orderBy, direction]);

  // Offline, only the manifests count, and `null` means that they haven't arrived. Online, the
  // library's own loading flag decides, even for the filter `DOWNLOADED`.
  const isLoading = hasOnlyCopies ? known === null : isLibraryLoading;
  // The search comes last, so a comma typed there can't be mistaken for a separator.
  const question = [filter, orderBy, direction, search].join();
  // The panel's list defers this object and relies on its identity staying the same between
  // renders.
  return useMemo(() => ({ items, isLoading, question }), [items, isLoading, question]);
}
