import { useState } from 'react';
import { isOnDiskOnly } from '../../core/library/downloadedCopies';
import { useIsOffline } from '../../core/service/network';

/** Tells whether an item's page shows the downloaded copy, because it was opened offline. The copy may lack tracks. */
export function useStoredCopy() {
  const isOnline = !useIsOffline();
  const [isCopy, setIsCopy] = useState(false);
  return {
    isCopy,
    /** The network is back: the page should load the item from the service. */
    isOutdated: isCopy && isOnline,
    /** Call this when a load starts. It returns a function to call when the load has succeeded. */
    beginLoad() {
      const isFromDisk = isOnDiskOnly();
      return () => setIsCopy(isFromDisk);
    },
  };
}
