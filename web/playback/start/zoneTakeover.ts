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

/** Gives the queue; null when the service is yet to be asked for it. A device has its own. */
export const takeOverZone = createPlayerOperation(
  'initializePlayerFromZone',
  async ({ zone, current }: ZoneTakeover, api): Promise<QueuedTrack[] | null> => {
    if (isStreamingDeviceZone(zone)) return [];
    const { mediaToPlay: context } = zone;
    if (!context && !isDesktopOffline()) throw new Error('The zone has nothing to play');
    const isOrdered = !isDesktopOffline() && orderedPlaylistTracks(api.getState(), context) !== undefined;
    const batch = await fetchBatch({ zone, context, upcoming: current && !isOrdered ? [current] : [] }, api);
    // What the service named last may not lie on this computer: then another track stands ready.
    if (
      current &&
      isDesktopOffline() &&
      batch?.length &&
      (await filterDownloadedTracks(api.getState(), [current])).length === 0
    )
      api.dispatch(setCurrentTrack(null));
    return batch && isOrdered ? findFollowing(batch, current) : batch;
  },
);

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
    void dispatch(fillQueue(run));
    return run;
  };
