import { useEffect, useState } from 'react';
import type { OfflineManifests } from '../../../src/bridgeTypes';
import { selectUserId } from '../../core/auth/authSelectors';
import { logError } from '../../core/log';
import { getOfflineManifests, OFFLINE_MANIFESTS_CHANGED } from '../../core/offline';
import { useAppSelector } from '../../core/store/hooks';

const CHANGES = [OFFLINE_MANIFESTS_CHANGED, 'online', 'offline'];

type KnownManifests = { manifests: OfflineManifests | null; hasFailed: boolean };

/**
 * Returns the downloads on this computer, and reads them again after every change. Null until they are known. After an
 * error, which is logged with the text `failure`, the previous ones stay.
 */
export function useOfflineManifests(failure: string): KnownManifests | null {
  const userId = useAppSelector(selectUserId);
  const [known, setKnown] = useState<KnownManifests | null>(null);

  useEffect(() => {
    let latest = 0;
    const read = async () => {
      const turn = ++latest;
      try {
        const manifests = await getOfflineManifests();
        if (turn === latest) setKnown({ manifests, hasFailed: false });
      } catch (error) {
        if (turn !== latest) return;
        logError(failure, error);
        setKnown(before => ({ manifests: before?.manifests ?? null, hasFailed: true }));
      }
    };
    void read();
    for (const change of CHANGES) addEventListener(change, read);
    return () => {
      latest = -1;
      for (const change of CHANGES) removeEventListener(change, read);
    };
  }, [userId, failure]);

  return known;
}
