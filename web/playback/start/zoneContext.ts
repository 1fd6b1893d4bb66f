import { playerApi, type ZoneContextReply } from '../../core/playback/playerApi';
import { inOrder } from '../../core/requests/inOrder';
import { getErrorStatus } from '../../core/service/apiError';
import { withTimeout, isRefusal } from '../../core/service/outages';
import { TIMEOUT_MS } from '../../core/service/timeouts';
import type { AppThunk } from '../../core/store/storeTypes';
import { startMediaChoice } from '../../core/zones/changeZone';
import { updateZoneMediaToPlay } from '../../core/zones/zonesActions';
import { fetchZoneById } from '../../core/zones/zonesOperations';
import { selectCurrentZone, selectZone } from '../../core/zones/zonesSelectors';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { refillQueue, reloadQueueOnce } from '../queue/refillQueue';
import { zoneMediaChanged } from '../state/playerChanges';
import type { PlayerApi } from '../state/playerOperation';

type ContextOptions = {
  /** Throws if the player has started other music meanwhile. */
  throwIfAborted?: () => void;
  /** Whether the zone's device gets the command to reload its media. By default the service's response decides. */
  hasStreamingDevice?: boolean;
};

/**
 * Sets what a zone plays; rejects if the service refuses. Requests for the same zone are sent one after another, but
 * wait for a slow response for only a few seconds.
 */
export const changeZoneContext =
  (
    { id }: Zone,
    context: MediaContext,
    { throwIfAborted = () => {}, ...options }: ContextOptions = {},
  ): AppThunk<Promise<ZoneContextReply>> =>
  async dispatch => {
    const saveContext = () => dispatch(updateZoneMediaToPlay({ id, context }));
    const { answer } = await inOrder(`music of zone ${id}`, async () => {
      throwIfAborted();
      const request = withTimeout(playerApi.updateZoneMusicContext(id, { mediaToPlay: context }, options));
      await withTimeout(request, TIMEOUT_MS.optional).then(saveContext, () => {});
      return { answer: request };
    });
    const reply = await answer;
    // This response may be late: the zone may have got other media since.
    throwIfAborted();
    saveContext();
    return reply;
  };

/**
 * Sends the started media even if the zone's record already has them, because the record may be stale. If the record
 * has them, all errors except 404 are ignored.
 */
export async function sendZoneMedia(
  zone: Zone,
  context: MediaContext,
  { getState, dispatch, throwIfAborted }: PlayerApi,
  hasStreamingDevice?: boolean,
): Promise<void> {
  startMediaChoice(zone.id);
  try {
    const telling = changeZoneContext(zone, context, { throwIfAborted, hasStreamingDevice });
    const { commandFailed } = await dispatch(telling);
    // Another computer has linked a device to this zone, and the device plays the music now. Reloading the zone stops
    // the music in the page.
    if (commandFailed !== undefined) void dispatch(fetchZoneById(zone.id));
  } catch (error) {
    const { mediaToPlay, mediaAtService } = selectZone(getState(), zone.id) ?? zone;
    const isNamed = mediaToPlay?.id === context.id && mediaAtService === undefined;
    if (!isNamed || getErrorStatus(error) === 404) throw error;
  }
}

/** Stores media that could not be sent to the service. `syncZoneMedia` sends them again. */
export const storeUnsentMedia =
  ({ id }: Zone, context: MediaContext): AppThunk =>
  dispatch =>
    dispatch(updateZoneMediaToPlay({ id, context, isUnsent: true }));

/**
 * Loads the zone, because other computers choose its media, too. Then sends media that could not be sent before, unless
 * the zone got others meanwhile.
 */
export const syncZoneMedia =
  (id: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const answer = await dispatch(fetchZoneById(id));
    const zone = selectZone(getState(), id);
    const context = zone?.mediaToPlay;
    if (!fetchZoneById.fulfilled.match(answer) || !context || zone.mediaAtService === undefined) return;
    const isCurrent = () => selectCurrentZone(getState())?.id === id;
    /** Throws if the user has started other music meanwhile: the start of that music sends it to the service. */
    const throwIfAborted = () => {
      const { loading, mediaToPlay } = getState().player;
      if (isCurrent() && (loading || (mediaToPlay && mediaToPlay.id !== context.id)))
        throw new DOMException('Other music was started', 'AbortError');
    };
    try {
      await dispatch(changeZoneContext(zone, context, { throwIfAborted }));
      if (!isCurrent()) return;
      // The queue may hold tracks of the zone's previous media. But a list of tracks plays to its end.
      if (getState().player.mediaToPlay) {
        await dispatch(reloadQueueOnce());
      } else {
        dispatch(zoneMediaChanged(context));
        await dispatch(refillQueue());
      }
    } catch (error) {
      if (isRefusal(error)) dispatch(updateZoneMediaToPlay({ id, context: zone.mediaAtService ?? context }));
    }
  };
