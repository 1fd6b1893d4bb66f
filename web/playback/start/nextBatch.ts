import { logError } from '../../core/log';
import { playerApi } from '../../core/playback/playerApi';
import type { RootState } from '../../core/rootState';
import { resolveZoneTimezone } from '../../core/schedules/scheduleSelectors';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { inTime, isRefusal } from './patience';
import type { QueuedTrack } from '../state/playerTypes';
import { QUEUE_BATCH_SIZE, shouldSkipExplicit, trimOrderedBatch } from './playlistContext';
import { withoutExplicit } from '../queue/queuedTracks';

type Batch = { zone: Zone; context: MediaContext | null | undefined; reject?: string[] };

/**
 * What the service has the zone play next; null when it can't be asked just now. `reject` must not come
 * again, except in a playlist.
 */
export async function fetchBatch(
  state: RootState,
  { zone, context, reject }: Batch,
): Promise<QueuedTrack[] | null> {
  const query = {
    count: QUEUE_BATCH_SIZE,
    zone: zone.id,
    playNormalized: true,
    playWithSchedule: context?.type === 'schedule',
    timezone: resolveZoneTimezone(state, zone),
    reject: context?.type === 'playlist' ? undefined : reject,
  };
  try {
    const batch = await inTime(playerApi.fetchNextTracks(query));
    return withoutExplicit(trimOrderedBatch(state, context, batch), shouldSkipExplicit(state, context));
  } catch (error) {
    logError('Error fetching next tracks:', error);
    return isRefusal(error) ? [] : null;
  }
}
