import { playerApi, type ZoneContextReply } from '../core/playback/playerApi';
import type { AppThunk } from '../core/storeTypes';
import { updateCurrentZoneMediaToPlay, updateZoneMediaToPlay } from '../core/zones/zonesActions';
import { selectCurrentZone } from '../core/zones/zonesSelectors';
import type { MediaContext, Zone } from '../core/zones/zoneTypes';

type Wish = { context: MediaContext; isAnswered: boolean };

/** What each zone was last told to play from here. */
const lastWishes = new Map<string, Wish>();

/** Whether the zone plays this already, or has just been told to. */
export function hasContext({ id, mediaToPlay }: Zone, context: MediaContext): boolean {
  const wish = lastWishes.get(id);
  const current = wish && !wish.isAnswered ? wish.context : mediaToPlay;
  return current?.id === context.id;
}

/** Has the service serve the zone from this context. Without a reply it did not take it over. */
export const changeZoneContext =
  (
    { id }: Zone,
    context: MediaContext,
    options?: { hasStreamingDevice: boolean },
  ): AppThunk<Promise<ZoneContextReply | undefined>> =>
  async (dispatch, getState) => {
    const wish: Wish = { context, isAnswered: false };
    lastWishes.set(id, wish);
    const reply = await playerApi.updateZoneMusicContext(id, { mediaToPlay: context }, options);
    wish.isAnswered = true;
    const last = lastWishes.get(id);
    if (last && last !== wish) {
      // A slow older change may have reached the zone after the newer one: that is said again.
      if (last.isAnswered) void playerApi.updateZoneMusicContext(id, { mediaToPlay: last.context });
    } else if (reply && selectCurrentZone(getState())?.id === id) {
      dispatch(updateCurrentZoneMediaToPlay(context));
    } else if (reply) {
      dispatch(updateZoneMediaToPlay({ id, context }));
    }
    return reply;
  };
