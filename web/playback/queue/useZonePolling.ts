import { useEffect } from 'react';
import { useWindowReturn } from '../../core/pages/useWindowReturn';
import { isOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { syncZoneMedia } from '../start/zoneContext';

const POLL_MS = 180_000;
/** Interval while media are unsent. Short, because the service still returns tracks of the zone's previous media. */
const UNSENT_POLL_MS = 10_000;

const pollZone = (): AppThunk => (dispatch, getState) => {
  const zone = selectCurrentZone(getState());
  if (zone && !isOffline()) void dispatch(syncZoneMedia(zone.id));
};

/**
 * Reloads the zone when the user returns to the window, and while music plays: other computers choose its media, too.
 * Also sends media again that the service could not take.
 */
export function useZonePolling(): void {
  const dispatch = useAppDispatch();
  const isPlaying = useAppSelector(({ player }) => player.playing);
  const isUnsent = useAppSelector(state => selectCurrentZone(state)?.mediaAtService !== undefined);
  useWindowReturn(() => dispatch(pollZone()));
  useEffect(() => {
    if (!isPlaying) return;
    const timer = setInterval(() => dispatch(pollZone()), isUnsent ? UNSENT_POLL_MS : POLL_MS);
    return () => clearInterval(timer);
  }, [dispatch, isPlaying, isUnsent]);
}
