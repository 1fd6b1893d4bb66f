import { useState } from 'react';
import { isOnDiskOnly } from '../../core/library/downloadedCopies';
import { useIsOffline } from '../../core/service/network';

/** A page without a network shows what lies on this computer, which may lack tracks. */
export function useStoredCopy() {
  const isOnline = !useIsOffline();
  const [isCopy, setIsCopy] = useState(false);
  return {
    isCopy,
    /** The network is back: the page should ask the service. */
    isOutdated: isCopy && isOnline,
    /** To be called as a load begins; gives what to call once it has succeeded. */
    beginLoad() {
      const isFromDisk = isOnDiskOnly();
      return () => setIsCopy(isFromDisk);
    },
  };
}
