import { playerApi, type ZoneContextReply } from '../../core/playback/playerApi';
import { inOrder } from '../../core/requests/inOrder';
import { getErrorStatus } from '../../core/service/apiError';
import { withTimeout, isRefusal } from '../../core/service/outages';
import { TIMEOUT_MS } from '../../core/service/timeouts';
import type { AppThunk } from '../../core/store/storeTypes';
import { updateZoneMediaToPlay } from '../../core/zones/zonesActions';
import { fetchZoneById } from '../../core/zones/zonesOperations';
import { selectCurrentZone, selectZone } from '../../core/zones/zonesSelectors';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { reloadQueueOnce } from '../queue/refillQueue';
import type { PlayerApi } from '../state/playerOperation';

type Telling = {
  /** Fails once nobody wants the music any more. */
  throwIfAborted?: () => void;
  /** Whether the service passes it on to a device; without a word it looks itself. */
  hasStreamingDevice?: boolean;
};

/**
 * Has the service serve the zone from this context; fails when it does not take that over. Zones hear of presses in
 * their order, and one that gets no answer holds up the next for a moment only.
 */
export const changeZoneContext =
  (
    { id }: Zone,
    context: MediaContext,
    { throwIfAborted = () => {}, ...options }: Telling = {},
  ): AppThunk<Promise<ZoneContextReply>> =>
  async dispatch => {
    const noteAnswer = () => dispatch(updateZoneMediaToPlay({ id, context }));
    const { answer } = await inOrder(`music of zone ${id}`, async () => {
      throwIfAborted();
      const request = withTimeout(playerApi.updateZoneMusicContext(id, { mediaToPlay: context }, options));
      await withTimeout(request, TIMEOUT_MS.optional).then(noteAnswer, () => {});
      return { answer: request };
    });
    const reply = await answer;
    // One that comes late may be older than what the zone was told since.
    throwIfAborted();
    noteAnswer();
    return reply;
  };

/**
 * Sends the started media even if the zone's record names them already: the record may be stale. A refusal is ignored in
 * that case.
 */
export async function sendZoneMedia(
  zone: Zone,
  context: MediaContext,
  { getState, dispatch, throwIfAborted }: PlayerApi,
  hasStreamingDevice?: boolean,
): Promise<void> {
  try {
    const telling = changeZoneContext(zone, context, { throwIfAborted, hasStreamingDevice });
    const { commandFailed } = await dispatch(telling);
    // Somebody has linked a device, which plays this now: the page leaves it to that.
    if (commandFailed !== undefined) void dispatch(fetchZoneById(zone.id));
  } catch (error) {
    const { mediaToPlay, mediaAtService } = selectZone(getState(), zone.id) ?? zone;
    const isNamed = mediaToPlay?.id === context.id && mediaAtService === undefined;
    if (!isNamed || getErrorStatus(error) === 404) throw error;
  }
}

/** Stores music that the service could not be told of. `syncZoneMedia` sends it again, also after a reload. */
export const storeUnsentMedia =
  ({ id }: Zone, context: MediaContext): AppThunk =>
  dispatch =>
    dispatch(updateZoneMediaToPlay({ id, context, isUnsent: true }));

/**
 * Loads the zone, since other computers choose its music, too. Then sends what the service could not be told of, unless
 * the zone was given other music meanwhile.
 */
export const syncZoneMedia =
  (id: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const answer = await dispatch(fetchZoneById(id));
    const zone = selectZone(getState(), id);
    const context = zone?.mediaToPlay;
    if (!fetchZoneById.fulfilled.match(answer) || !context || zone.mediaAtService === undefined) return;
    const isCurrent = () => selectCurrentZone(getState())?.id === id;
    /** Music that the user has started since then is newer. Its start sends it. */
    const throwIfAborted = () => {
      const { loading, mediaToPlay } = getState().player;
      if (isCurrent() && (loading || (mediaToPlay && mediaToPlay.id !== context.id)))
        throw new DOMException('Other music was started', 'AbortError');
    };
    try {
      await dispatch(changeZoneContext(zone, context, { throwIfAborted }));
      // Songs that came before are of its old music.
      if (isCurrent()) await dispatch(reloadQueueOnce());
    } catch (error) {
      if (isRefusal(error)) dispatch(updateZoneMediaToPlay({ id, context: zone.mediaAtService ?? context }));
    }
  };
