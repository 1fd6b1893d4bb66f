import { isDesktopApp } from '../../core/config';
import { playerApi, type ZoneContextReply } from '../../core/playback/playerApi';
import { inTime, isRefusal } from '../../core/service/outages';
import { PATIENCE_MS } from '../../core/service/patience';
import type { AppThunk } from '../../core/store/storeTypes';
import { updateZoneMediaToPlay } from '../../core/zones/zonesActions';
import { fetchZoneById } from '../../core/zones/zonesOperations';
import { selectCurrentZone, selectZone } from '../../core/zones/zonesSelectors';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';
import { renewQueueOnce } from '../queue/refillQueue';

type Telling = { context: MediaContext; answer: Promise<ZoneContextReply> };

/** What each zone is being told just now; null when the last time has failed. */
const tellings = new Map<string, Telling | null>();

/** Whether the zone's record names this already, and surely. */
export const hasContext = ({ id, mediaToPlay, owedInPlaceOf }: Zone, context: MediaContext) =>
  mediaToPlay?.id === context.id && owedInPlaceOf === undefined && !tellings.has(id);

/** Has the service serve the zone from this context; fails when it does not take that over. */
export const changeZoneContext =
  (
    { id }: Zone,
    context: MediaContext,
    options?: { hasStreamingDevice: boolean },
  ): AppThunk<Promise<ZoneContextReply>> =>
  async dispatch => {
    const last = tellings.get(id);
    // A device has to hear of each press.
    if (last?.context.id === context.id && !options) return last.answer;
    const request = playerApi.updateZoneMusicContext(id, { mediaToPlay: context }, options);
    // It may also take a minute to answer.
    const answer = inTime(request, options ? PATIENCE_MS.answer : PATIENCE_MS.music);
    const telling = { context, answer };
    tellings.set(id, telling);
    const isNewest = () => tellings.get(id) === telling;
    try {
      const reply = await answer;
      if (isNewest()) {
        tellings.delete(id);
        dispatch(updateZoneMediaToPlay({ id, context }));
      }
      return reply;
    } catch (error) {
      if (isNewest()) tellings.set(id, null);
      throw error;
    }
  };

/**
 * This plays for the zone, and an outage keeps it from the service. The desktop tells it later, also after a restart; in
 * a browser the zone's next record decides.
 */
export const oweContext =
  ({ id }: Zone, context: MediaContext): AppThunk =>
  dispatch =>
    dispatch(updateZoneMediaToPlay({ id, context, isOwed: isDesktopApp() }));

/**
 * Reads the zone, since others choose its music, too. What is owed to it is told now, unless it was given other music
 * meanwhile.
 */
export const lookAtZone =
  (id: string): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const answer = await dispatch(fetchZoneById(id));
    const zone = selectZone(getState(), id);
    const context = zone?.mediaToPlay;
    if (!fetchZoneById.fulfilled.match(answer) || !context || zone.owedInPlaceOf === undefined) return;
    try {
      await dispatch(changeZoneContext(zone, context));
      // Songs that came before are of its old music.
      if (selectCurrentZone(getState())?.id === id) await dispatch(renewQueueOnce());
    } catch (error) {
      if (isRefusal(error)) dispatch(updateZoneMediaToPlay({ id, context: zone.owedInPlaceOf ?? context }));
    }
  };
