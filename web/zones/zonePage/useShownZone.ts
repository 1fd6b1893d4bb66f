import { useState } from 'react';
import { useLoad } from '../../core/followLoad';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import type { Zone } from '../../core/zones/zoneTypes';
import { fetchZoneById } from '../../core/zones/zonesOperations';
import { selectZone } from '../../core/zones/zonesSelectors';

/**
 * The zone of the address. One that the account's list lacks is asked for once; its record stays, as the
 * next list drops it again.
 */
export function useShownZone(zoneId: string) {
  const dispatch = useAppDispatch();
  const listed = useAppSelector(state => selectZone(state, zoneId));
  const [last, setLast] = useState<Zone>();
  const [missingId, setMissingId] = useState<string>();
  if (listed && listed !== last) setLast(listed);
  if (!listed && missingId !== zoneId) setMissingId(zoneId);

  const { status } = useLoad(missingId === zoneId ? zoneId : null, id =>
    dispatch(fetchZoneById(id)).unwrap(),
  );
  const kept = status !== 'failed' && last?.id === zoneId ? last : undefined;
  const zone = listed ?? kept;
  return { zone, isLoading: !zone && status !== 'failed' };
}
