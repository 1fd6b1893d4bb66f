import { isCutOff } from '../../core/service/network';
import type { AppThunk } from '../../core/store/storeTypes';
import { trackFromDevicePlaying } from '../../core/zones/deviceTracks';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import type { Zone } from '../../core/zones/zoneTypes';
import { fetchBatch } from './nextBatch';
import { findStoredTracks } from './offlineContext';
import { setCurrentTrack } from '../state/playerChanges';
import { beginTurn, createPlayerOperation } from '../state/playerOperation';
import type { QueuedTrack, ZoneTakeover } from '../state/playerTypes';
import { findSource, isShuffledPlaylistContext } from './playlistContext';
import { distinctTracks, toQueued } from '../queue/queuedTracks';
import { beginQueueBy } from '../queue/refillQueue';
import { endRemoteCommandGuards } from '../device/commandGuard';
import { buildShuffledQueue } from '../queue/shuffleCycle';

/** Gives the queue; null when the service is yet to be asked for it. A device has its own. */
export const takeOverZone = createPlayerOperation(
  'initializePlayerFromZone',
  async (
    { zone, current }: ZoneTakeover,
    { getState, dispatch, assertWanted },
  ): Promise<QueuedTrack[] | null> => {
    if (isStreamingDeviceZone(zone)) return [];
    const { mediaToPlay: context } = zone;
    if (!context && !isCutOff()) throw new Error('The zone has nothing to play');
    const batch = await fetchBatch(getState(), { zone, context, upcoming: current ? [current.id] : [] });
    assertWanted();
    if (isCutOff()) return dispatch(beginStored(batch, current));
    if (!batch || findSource(getState(), context)?.type !== 'playlist') return batch;
    if (!isShuffledPlaylistContext(getState(), context)) return findFollowing(distinctTracks(batch), current);
    const others = batch.filter(({ id }) => id !== current?.id);
    return dispatch(buildShuffledQueue(current ? [current] : [], others, true)).map(toQueued);
  },
);

/** What the service named last may not lie on this computer: then another track stands ready. */
const beginStored =
  (batch: QueuedTrack[] | null, current: QueuedTrack | null): AppThunk<Promise<QueuedTrack[] | null>> =>
  async (dispatch, getState) => {
    const [first, ...others] = batch ?? [];
    const isStored = current && (await findStoredTracks(getState(), [current])).length > 0;
    if (!first || isStored) return batch;
    dispatch(setCurrentTrack(first));
    return others;
  };

/** The service hands out again what the zone has heard since the last refill, up to the current track. */
function findFollowing(batch: QueuedTrack[], current: QueuedTrack | null) {
  const place = batch.findIndex(({ id }) => id === current?.id);
  const isAllHeard = place >= 0 && place === batch.length - 1;
  return isAllHeard ? null : batch.slice(place + 1);
}

/** Shows what the zone plays, ready to go on; the page itself starts nothing. */
export const initializePlayerFromZone =
  (zone: Zone, track = trackFromDevicePlaying(zone.playing)): AppThunk<Promise<unknown>> =>
  dispatch => {
    // The last commands went to another device: what this one reports counts at once.
    endRemoteCommandGuards();
    const run = dispatch(takeOverZone({ zone, current: track && toQueued(track) }));
    void dispatch(beginQueueBy(run));
    return beginTurn(run);
  };
