import { isOwnKind, ZONE_LISTS } from '../mediaKinds';
import { inOrder } from '../requests/inOrder';
import { shareRun } from '../requests/shareRun';
import type { AppThunk } from '../store/storeTypes';
import type { ServedZone } from './zoneRecords';
import { buildAuthorizationPatch, mergeZoneRecord } from './zoneRules';
import { zoneSaved } from './zonesActions';
import { noticeMissingZone, zonesApi } from './zonesApi';
import { fetchUserZones } from './zonesOperations';
import { selectZone } from './zonesSelectors';
import type { MediaContext, Zone, ZonePatch } from './zoneTypes';

/** So much later the service may list a change. */
export const LISTED_MS = 1_500;

let editedAt = -Infinity;

type BuildPatch = (zone: Zone) => ZonePatch | null;

/** Sends what was changed. Resolves to the service's answer, or to null when there is nothing to change. */
export const saveZone =
  (zoneId: string, patch: ZonePatch | null): AppThunk<Promise<Partial<ServedZone> | null>> =>
  async dispatch => {
    if (!patch || Object.keys(patch).length === 0) return null;
    const answer = await zonesApi.editZone(zoneId, patch);
    dispatch(zoneSaved({ zoneId, patch }));
    return answer;
  };

/**
 * Changes a zone from what the service holds of it: other computers, and the service itself, edit the same
 * lists, which it takes only as wholes. Edits of one zone take turns. Resolves to the zone's record, or to
 * null when there was nothing to change.
 */
export const editZone =
  (zoneId: string, build: BuildPatch): AppThunk<Promise<Partial<ServedZone> | null>> =>
  (dispatch, getState) =>
    inOrder(`zone ${zoneId}`, async () => {
      const fresh = await noticeMissingZone(zonesApi.getZone(zoneId));
      // Its lists may stand among all zones alone, which tell late what this page itself has just changed.
      if (!ZONE_LISTS.some(list => fresh[list]) && performance.now() - editedAt > LISTED_MS)
        await shareRun('lists of all zones', () => dispatch(fetchUserZones()));
      const zone = mergeZoneRecord(selectZone(getState(), zoneId), fresh);
      const answer = await dispatch(saveZone(zoneId, build(zone)));
      editedAt = performance.now();
      return answer && { ...zone, ...answer };
    });

/** Tells a zone what to play from now on. A brand admin's zones may play whatever of the library they are given. */
export const giveZoneMedia =
  (
    zoneId: string,
    mediaToPlay: MediaContext,
    isBrandAdmin: boolean,
  ): AppThunk<Promise<Partial<ServedZone> | null>> =>
  dispatch => {
    const { type, id } = mediaToPlay;
    return isBrandAdmin && isOwnKind(type)
      ? dispatch(editZone(zoneId, zone => ({ mediaToPlay, ...buildAuthorizationPatch(zone, type, id) })))
      : dispatch(saveZone(zoneId, { mediaToPlay }));
  };
