import { useEffect } from 'react';
import { useWindowReturn } from '../../core/pages/useWindowReturn';
import { isOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { fetchZoneById } from '../../core/zones/zonesOperations';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import { syncZoneMedia } from '../start/zoneContext';

const POLL_MS = 180_000;
/** Interval while media are unsent. */
const UNSENT_POLL_MS = 10_000;

const pollZone = (): AppThunk => (dispatch, getState) => {
  const zone = selectCurrentZone(getState());
  if (!zone || isOffline()) return;
  const { playing, isQueuePending } = getState().player;
  // While tracks are being requested, `queueEffects` sends the media afterwards: those tracks may be of the former ones.
  if (playing && !isQueuePending) void dispatch(syncZoneMedia(zone.id));
  // Unsent media of a paused page may be days old, and other users may want the music that the zone has now.
  else void dispatch(fetchZoneById(zone.id));
};

/**
 * Reloads the zone when the user returns to the window, and while music plays: other computers choose its media, too.
 * While music plays, also sends media again that the service could not take.
 */
export function useZonePolling(): void {
  const dispatch = useAppDispatch();
  const isPlaying = useAppSelector(({ player }) => player.playing);
  const isUnsent = useAppSelector(state => selectCurrentZone(state)?.mediaAtService !== undefined);
  useWindowReturn(() => dispatch(pollZone()));
  useEffect(() => {
    if (!isPlaying) return;
    // Doesn't wait for the interval: until the service has these media, it returns tracks of the previous ones.
    if (isUnsent) dispatch(pollZone());
    const timer = setInterval(() => dispatch(pollZone()), isUnsent ? UNSENT_POLL_MS : POLL_MS);
    return () => clearInterval(timer);
  }, [dispatch, isPlaying, isUnsent]);
}
