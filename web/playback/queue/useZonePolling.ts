import { useEffect } from 'react';
import { useWindowReturn } from '../../core/pages/useWindowReturn';
import { isOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { syncZoneMedia } from '../start/zoneContext';

const POLL_MS = 180_000;

const pollZone = (): AppThunk => (dispatch, getState) => {
  const zone = selectCurrentZone(getState());
  if (zone && !isOffline()) void dispatch(syncZoneMedia(zone.id));
};

/**
 * Reloads the zone when the user returns to the window, and while music plays: other computers choose its media, too.
 */
export function useZonePolling(): void {
  const dispatch = useAppDispatch();
  const isPlaying = useAppSelector(({ player }) => player.playing);
  useWindowReturn(() => dispatch(pollZone()));
  useEffect(() => {
    if (!isPlaying) return;
    const timer = setInterval(() => dispatch(pollZone()), POLL_MS);
    return () => clearInterval(timer);
  }, [dispatch, isPlaying]);
}
