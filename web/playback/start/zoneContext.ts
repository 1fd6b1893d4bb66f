import { isDesktopApp } from '../../core/config';
import { playerApi, type ZoneContextReply } from '../../core/playback/playerApi';
import { inTime, isRefusal, isServiceOut } from '../../core/service/outages';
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
    const answer = inTime(playerApi.updateZoneMusicContext(id, { mediaToPlay: context }, options));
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
      if (isNewest()) {
        tellings.set(id, null);
        // It may have arrived all the same: the zone's next record says it.
        if (isServiceOut(error)) dispatch(updateZoneMediaToPlay({ id, context, isOwed: isDesktopApp() }));
      }
      throw error;
    }
  };

/** The desktop plays this for the zone, and can't tell the service: it does so later, also after a restart. */
export const oweContext =
  ({ id }: Zone, context: MediaContext): AppThunk =>
  dispatch => {
    tellings.delete(id);
    dispatch(updateZoneMediaToPlay({ id, context, isOwed: true }));
  };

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
