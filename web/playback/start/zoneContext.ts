import { playerApi, type ZoneContextReply } from '../../core/playback/playerApi';
import type { AppThunk } from '../../core/storeTypes';
import { updateCurrentZoneMediaToPlay, updateZoneMediaToPlay } from '../../core/zones/zonesActions';
import { selectCurrentZone } from '../../core/zones/zonesSelectors';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';

type Reply = Promise<ZoneContextReply | undefined>;
type Wish = { context: MediaContext; reply: Reply; isAnswered: boolean };

/** What each zone was last told to play from here. */
const lastWishes = new Map<string, Wish>();

/**
 * Whether the zone plays this already. When it is just being told so, that is waited for. After a change
 * without a reply nobody knows what the zone has, so it is told anew.
 */
export async function hasContext({ id, mediaToPlay }: Zone, context: MediaContext): Promise<boolean> {
  const wish = lastWishes.get(id);
  const known = !wish || wish.isAnswered ? mediaToPlay : wish.context;
  return known?.id === context.id && (!wish || (await wish.reply) !== undefined);
}

/** Has the service serve the zone from this context. Without a reply it did not take it over. */
export const changeZoneContext =
  ({ id }: Zone, context: MediaContext, options?: { hasStreamingDevice: boolean }): AppThunk<Reply> =>
  async (dispatch, getState) => {
    const request = playerApi.updateZoneMusicContext(id, { mediaToPlay: context }, options);
    const wish: Wish = { context, reply: request, isAnswered: false };
    lastWishes.set(id, wish);
    const reply = await request;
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
