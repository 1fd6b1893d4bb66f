import { logError } from '../../core/log';
import { playerApi } from '../../core/playback/playerApi';
import { findZoneTimezone } from '../../core/schedules/zoneClock';
import { isCutOff } from '../../core/service/network';
import { inTime, isRefusal } from '../../core/service/outages';
import type { RootState } from '../../core/store/rootState';
import { withoutObstacles } from '../../core/tracks/trackRules';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import type { QueuedTrack } from '../state/playerTypes';
import { QUEUE_BATCH_SIZE, selectListening, trimOrderedBatch } from './playlistContext';
import { findStoredBatch } from './storedBatch';
import { fetchForSlot } from '../schedule/fetchForSlot';

type Batch = {
  zone: Zone;
  context: MediaContext | null | undefined;
  /** What plays before the batch, by ids: it must not come again, nor what was heard, oldest first. */
  upcoming?: string[];
  heard?: string[];
};

/** A playlist says itself what comes. A small station runs out of others: then the longest ago come first. */
function* refusedIds({ context, upcoming = [], heard = [] }: Batch) {
  if (context?.type !== 'playlist') {
    for (let recent = heard; recent.length > 0; recent = recent.slice(Math.ceil(recent.length / 2)))
      yield [...new Set([...recent, ...upcoming])];
    if (upcoming.length > 0) yield upcoming;
    // As long as others follow, nothing has to come twice.
    if (upcoming.length > 1) return;
  }
  yield undefined;
}

/** What the zone plays next: the service says it, without a network the disk. Null when neither can just now. */
export function fetchBatch(state: RootState, request: Batch): Promise<QueuedTrack[] | null> {
  const { context, heard = [], upcoming = [] } = request;
  const ask = () =>
    isCutOff() ? findStoredBatch(state, context, [...heard, ...upcoming]) : askForBatch(state, request);
  return context?.type === 'schedule' ? fetchForSlot(context.id, ask) : ask();
}

async function askForBatch(state: RootState, request: Batch): Promise<QueuedTrack[] | null> {
  const { zone, context } = request;
  const query = {
    count: QUEUE_BATCH_SIZE,
    zone: zone.id,
    playNormalized: true,
    playWithSchedule: context?.type === 'schedule',
    timezone: await findZoneTimezone(zone),
  };
  let batch: QueuedTrack[] = [];
  try {
    for (const reject of refusedIds(request)) {
      batch = await inTime(playerApi.fetchNextTracks({ ...query, reject }));
      if (batch.length > 0) break;
    }
  } catch (error) {
    logError('Error fetching next tracks:', error);
    return isRefusal(error) ? [] : null;
  }
  return withoutObstacles(trimOrderedBatch(state, context, batch), selectListening(state, context));
}
