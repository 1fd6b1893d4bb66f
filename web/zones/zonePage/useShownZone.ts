import { useEffect, useState } from 'react';
import { useLoad } from '../../core/requests/useLoad';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import { fetchZoneById } from '../../core/zones/zonesOperations';
import { selectZone } from '../../core/zones/zonesSelectors';
import type { Zone } from '../../core/zones/zoneTypes';

/** Delay before a missing zone is loaded. If the user has just deleted the zone, its page closes within this time. */
const LOAD_DELAY_MS = 1_000;

/**
 * Returns the zone in the URL. A zone that is missing in the account's list is loaded once. The hook keeps its record,
 * because the next reload of the list removes it from the store.
 */
export function useShownZone(zoneId: string) {
  const dispatch = useAppDispatch();
  const listed = useAppSelector(state => selectZone(state, zoneId));
  const [last, setLast] = useState<Zone>();
  if (listed && listed !== last) setLast(listed);
  const wasShown = last?.id === zoneId;

  const [missingId, setMissingId] = useState<string>();
  const isMissing = !listed;
  useEffect(() => {
    if (!isMissing) return undefined;
    const timer = setTimeout(setMissingId, wasShown ? LOAD_DELAY_MS : 0, zoneId);
    return () => clearTimeout(timer);
  }, [isMissing, wasShown, zoneId]);

  const load = useLoad(missingId === zoneId ? zoneId : null, id => dispatch(fetchZoneById(id)).unwrap());
  const isGone = load.status === 'failed' && load.isGone;
  return { zone: listed ?? (wasShown && !isGone ? last : undefined), load };
}
