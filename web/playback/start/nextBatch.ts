import { logError } from '../../core/log';
import { playerApi } from '../../core/playback/playerApi';
import { findZoneTimezone } from '../../core/schedules/zoneClock';
import { isDesktopOffline } from '../../core/service/network';
import { withTimeout, isRefusal } from '../../core/service/outages';
import { isServedTrack, withoutObstacles } from '../../core/tracks/trackRules';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { distinctTracks, toIds, toQueued } from '../queue/queuedTracks';
import { buildShuffledQueue } from '../queue/shuffleCycle';
import { fetchForSlot } from '../schedule/fetchForSlot';
import type { PlayerApi } from '../state/playerOperation';
import type { QueuedTrack } from '../state/playerTypes';
import { isShuffledPlaylistContext, QUEUE_BATCH_SIZE, selectListening } from './playlistContext';
import { findDownloadedBatch } from './downloadedBatch';

type Batch = {
  zone: Zone;
  context: MediaContext | null | undefined;
  /** What plays before the batch, the current track first. */
  upcoming?: QueuedTrack[];
  /** What played before the current track, oldest first. */
  heard?: QueuedTrack[];
};

/** The service accepts at most this many ids in `reject`. */
const MAX_REJECTED = 20;

/**
 * Yields the ids of tracks that the service must not return (`reject`), one list per attempt. The first list contains
 * the queued and the played tracks. Each further list contains fewer of the played ones, because a small station may
 * have no others. For a playlist there is only one attempt, without `reject`.
 */
function* rejectedIds({ context, upcoming = [], heard = [] }: Batch) {
  const next = toIds(upcoming.filter(isServedTrack)).slice(0, MAX_REJECTED);
  if (context?.type !== 'playlist') {
    let recent = toIds(heard.filter(isServedTrack)).toReversed();
    while (recent.length > 0) {
      yield [...new Set([...next, ...recent])].slice(0, MAX_REJECTED);
      recent = recent.slice(0, recent.length / 2);
    }
    if (next.length > 0) yield next;
    // The queue still has tracks after the current one, so no track has to be repeated yet.
    if (next.length > 1) return;
  }
  yield undefined;
}

/** A shuffled playlist starts its next cycle when it has at most this many tracks left, the current one included. */
const MAX_LEFT_IN_CYCLE = 3;

/**
 * The next tracks of the zone in playing order: from the service or, offline, from the downloads. Null if neither is
 * available.
 */
export async function fetchBatch(
  request: Batch,
  { getState, dispatch, throwIfAborted }: PlayerApi,
): Promise<QueuedTrack[] | null> {
  const { context, upcoming = [], heard = [] } = request;
  const ask = () =>
    isDesktopOffline()
      ? findDownloadedBatch(getState(), context, toIds([...heard, ...upcoming]))
      : askService(request);
  const batch = await (context?.type === 'schedule' ? fetchForSlot(context.id, ask) : ask());
  throwIfAborted();
  if (!batch || isDesktopOffline()) return batch;
  const allowed = withoutObstacles(distinctTracks(batch), selectListening(getState(), context));
  // A batch of a short playlist also contains the current track.
  const others = allowed.filter(({ id }) => id !== upcoming[0]?.id);
  const next = others.length > 0 ? others : allowed;
  if (!isShuffledPlaylistContext(getState(), context)) return next;
  // The user may have skipped some of `upcoming` since the request was sent.
  const left = Math.min(upcoming.length, getState().player.queue.length + 1);
  return dispatch(buildShuffledQueue(upcoming, next, left <= MAX_LEFT_IN_CYCLE)).map(toQueued);
}

async function askService(request: Batch): Promise<QueuedTrack[] | null> {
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
    for (const reject of rejectedIds(request)) {
      batch = await withTimeout(playerApi.fetchNextTracks({ ...query, reject }));
      if (batch.length > 0) break;
    }
  } catch (error) {
    logError('Error fetching next tracks:', error);
    return isRefusal(error) ? [] : null;
  }
  return batch;
}
