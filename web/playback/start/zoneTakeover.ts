import { isDesktopOffline } from '../../core/service/network';
import type { AppThunk } from '../../core/store/storeTypes';
import { trackFromDevicePlaying } from '../../core/zones/deviceTracks';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import type { Zone } from '../../core/zones/zoneTypes';
import { endRemoteCommandGuards } from '../device/commandGuard';
import { toQueued } from '../queue/queuedTracks';
import { fillQueue } from '../queue/refillQueue';
import { setCurrentTrack } from '../state/playerChanges';
import { createPlayerOperation } from '../state/playerOperation';
import type { QueuedTrack, ZoneTakeover } from '../state/playerTypes';
import { fetchBatch } from './nextBatch';
import { filterDownloadedTracks } from './offlineContext';
import { orderedPlaylistTracks } from './playlistContext';

/** Resolves to the queue: null if it has yet to be requested, empty for devices, which have a queue of their own. */
export const takeOverZone = createPlayerOperation(
  'initializePlayerFromZone',
  async ({ zone, current }: ZoneTakeover, api): Promise<QueuedTrack[] | null> => {
    if (isStreamingDeviceZone(zone)) return [];
    const { mediaToPlay: context } = zone;
    if (!context && !isDesktopOffline()) throw new Error('The zone has nothing to play');
    const isOrdered = !isDesktopOffline() && orderedPlaylistTracks(api.getState(), context) !== undefined;
    const batch = await fetchBatch({ zone, context, upcoming: current && !isOrdered ? [current] : [] }, api);
    const [first, ...others] = batch ?? [];
    // If the zone's last track isn't downloaded, the first track of the batch replaces it. It plays if Play was
    // clicked meanwhile, or if the host has resumed the music after a crash.
    if (
      current &&
      first &&
      isDesktopOffline() &&
      (await filterDownloadedTracks(api.getState(), [current])).length === 0
    ) {
      api.dispatch(setCurrentTrack(first));
      return others;
    }
    return batch && isOrdered ? findFollowing(batch, current) : batch;
  },
);

/**
 * The service's tracks may begin with some that the zone has already played. Returns those after the current track, or
 * null if it is the last one.
 */
function findFollowing(batch: QueuedTrack[], current: QueuedTrack | null) {
  const place = batch.findIndex(({ id }) => id === current?.id);
  const isAllHeard = place >= 0 && place === batch.length - 1;
  return isAllHeard ? null : batch.slice(place + 1);
}

/** Shows what the zone plays and loads the queue. The page doesn't start to play. */
export const initializePlayerFromZone =
  (zone: Zone, track = trackFromDevicePlaying(zone.playing)): AppThunk<Promise<unknown>> =>
  dispatch => {
    // After commands to the previous device, reports of the new one must not be ignored.
    endRemoteCommandGuards();
    const run = dispatch(takeOverZone({ zone, current: track && toQueued(track) }));
    void dispatch(fillQueue(run));
    return run;
  };
