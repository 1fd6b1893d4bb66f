import { playerApi, type ZoneContextReply } from '../../core/playback/playerApi';
import { inTime, isRefusal } from '../../core/service/outages';
import { PATIENCE_MS } from '../../core/service/patience';
import type { AppThunk } from '../../core/store/storeTypes';
import { isStreamingDeviceZone } from '../../core/zones/zoneRules';
import {
  updateCurrentZoneMediaToPlay,
  updateZoneMediaToPlay,
  zoneAnswered,
} from '../../core/zones/zonesActions';
import { zonesApi } from '../../core/zones/zonesApi';
import { selectCurrentZone, selectZone, selectZones } from '../../core/zones/zonesSelectors';
import type { MediaContext, Zone } from '../../core/zones/zoneTypes';

/** "failed": the service did not take it, or could not be told. */
type Choice = { context: MediaContext; state: 'sent' | 'taken' | 'failed'; answer?: Promise<unknown> };

/** What each zone shall play by the last choice that was made here. */
const lastChoices = new Map<string, Choice>();

const showContext =
  (id: string, context: MediaContext, isOwed = false): AppThunk =>
  (dispatch, getState) => {
    const isCurrent = selectCurrentZone(getState())?.id === id;
    if (isCurrent) dispatch(updateCurrentZoneMediaToPlay(context, { isOwed }));
    else dispatch(updateZoneMediaToPlay({ id, context, isOwed }));
  };

/** Other computers choose the zone's music, too. Gives what it has now; undefined when nobody could be asked. */
export const renewContext =
  ({ id }: Pick<Zone, 'id'>): AppThunk<Promise<MediaContext | null | undefined>> =>
  async (dispatch, getState) => {
    const choice = lastChoices.get(id);
    const zone = await inTime(zonesApi.getZone(id), PATIENCE_MS.extra).catch(() => undefined);
    if (!zone || lastChoices.get(id) !== choice) return undefined;
    const { mediaToPlay: media } = zone;
    // It was given a device, which plays from here on, or lost it.
    if (isStreamingDeviceZone(zone) !== isStreamingDeviceZone(selectZone(getState(), id)))
      dispatch(zoneAnswered(zone));
    if (media) dispatch(showContext(id, media));
    return media ?? null;
  };

/**
 * Whether the zone plays this already. When it is just being told so, that is waited for. After a change
 * that failed nobody knows what the zone has, so it is told anew.
 */
export const hasContext =
  (zone: Zone, context: MediaContext): AppThunk<Promise<boolean>> =>
  async dispatch => {
    const choice = lastChoices.get(zone.id);
    const isOnTheWay = choice?.state === 'sent';
    const known = isOnTheWay ? choice.context : zone.mediaToPlay;
    if (known?.id !== context.id) return false;
    await choice?.answer;
    if (zone.isMediaOwed || choice?.state === 'failed') return false;
    const media = isOnTheWay ? context : await dispatch(renewContext(zone));
    return media === undefined || media?.id === context.id;
  };

/** Has the service serve the zone from this context; fails when it does not take that over. */
export const changeZoneContext =
  (
    { id }: Zone,
    context: MediaContext,
    options?: { hasStreamingDevice: boolean },
  ): AppThunk<Promise<ZoneContextReply>> =>
  async dispatch => {
    const request = inTime(playerApi.changeZoneMusic(id, { mediaToPlay: context }, options));
    const choice: Choice = { context, state: 'sent' };
    choice.answer = request.then(
      () => (choice.state = 'taken'),
      () => (choice.state = 'failed'),
    );
    lastChoices.set(id, choice);
    await choice.answer;
    const last = lastChoices.get(id);
    if (last && last !== choice) {
      // A slow older change may have reached the zone after the newer one: that is said again.
      if (last.state === 'taken') void playerApi.updateZoneMusicContext(id, { mediaToPlay: last.context });
    } else if (choice.state === 'taken') {
      dispatch(showContext(id, context));
    }
    return request;
  };

/** The zone plays this now, but nobody can tell the service. It stands in the zone's record, also after a restart. */
export const oweContext =
  ({ id }: Zone, context: MediaContext): AppThunk =>
  dispatch => {
    lastChoices.set(id, { context, state: 'failed' });
    dispatch(showContext(id, context, true));
  };

/** Tells the zone what is owed to it: until then the service would go on with other music. */
export const payContext =
  ({ id }: Zone): AppThunk<Promise<unknown>> =>
  async (dispatch, getState) => {
    // It may be on its way already.
    await lastChoices.get(id)?.answer;
    const zone = selectZone(getState(), id);
    if (zone?.isMediaOwed && zone.mediaToPlay) await dispatch(changeZoneContext(zone, zone.mediaToPlay));
  };

/** Each zone learns what was chosen for it while the service could not be told. */
export const payContexts = (): AppThunk => (dispatch, getState) => {
  for (const zone of selectZones(getState())) {
    if (!zone.isMediaOwed) continue;
    dispatch(payContext(zone)).catch((error: unknown) => {
      if (isRefusal(error)) void dispatch(renewContext(zone));
    });
  }
};
