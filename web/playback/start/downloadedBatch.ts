import { shuffleItems } from '../../core/shuffleItems';
import type { RootState } from '../../core/store/rootState';
import { withoutObstacles } from '../../core/tracks/trackRules';
import type { Track } from '../../core/tracks/trackTypes';
import type { MediaContext } from '../../core/zones/zoneTypes';
import { toIds, toQueued } from '../queue/queuedTracks';
import { spreadTitles } from '../queue/titleSpacing';
import type { QueuedTrack } from '../state/playerTypes';
import { contextTracksOffline, findDownloadedTracks, findPlayableOffline } from './offlineContext';
import {
  findSource,
  isShuffledPlaylistContext,
  nextPlaylistIndexAfter,
  QUEUE_BATCH_SIZE,
  selectListening,
} from './playlistContext';

/** The tracks that follow the latest one of `earlierIds`. After the last track, the list starts over. */
function inOrderAfter(tracks: Track[], earlierIds: readonly string[]) {
  const place = nextPlaylistIndexAfter(toIds(tracks), earlierIds) ?? 0;
  return [...tracks.slice(place), ...tracks.slice(0, place)].slice(0, QUEUE_BATCH_SIZE);
}

/** New tracks in random order, then those in `earlierIds`, with the latest at the end. */
function inAnyOrderAfter(tracks: Track[], earlierIds: readonly string[]) {
  const age = ({ id }: Track) => earlierIds.lastIndexOf(id);
  const next = shuffleItems(tracks).toSorted((one, other) => age(one) - age(other));
  return spreadTitles(next.slice(0, QUEUE_BATCH_SIZE));
}

/**
 * The next tracks offline: those of the context if it is downloaded, otherwise any downloaded ones, so that a shop is
 * never silent. Null if there are none. `earlierIds`: tracks that were heard or are in the queue, oldest first.
 */
export async function findDownloadedBatch(
  state: RootState,
  context: MediaContext | null | undefined,
  earlierIds: readonly string[],
): Promise<QueuedTrack[] | null> {
  const source = findSource(state, context);
  const own = source ? await findPlayableOffline(state, await contextTracksOffline(state, source)) : [];
  if (own.length > 0) {
    const arrange = isShuffledPlaylistContext(state, source) ? inAnyOrderAfter : inOrderAfter;
    return arrange(own, earlierIds).map(toQueued);
  }
  const kept = withoutObstacles(await findDownloadedTracks(state), selectListening(state, context));
  if (kept.length === 0) return null;
  return inAnyOrderAfter(kept, earlierIds).map(track => ({ ...toQueued(track), isSubstitute: true }));
}
