import { inOrder } from '../requests/inOrder';
import { settleAll } from '../requests/settleAll';
import type { AppThunk } from '../store/storeTypes';
import type { ServedZone } from './zoneRecords';
import { mergeZoneRecord } from './zoneRules';
import { zoneSaved } from './zonesActions';
import { noticeMissingZone, zonesApi } from './zonesApi';
import { selectZone } from './zonesSelectors';
import type { Zone, ZonePatch } from './zoneTypes';

type BuildPatch = (zone: Zone) => ZonePatch | null;

/**
 * Changes a zone from what the service holds of it: other computers, and the service itself, edit the same
 * lists, which it takes only as wholes. Edits of one zone take turns. Resolves to the zone's record, or to
 * null when there was nothing to change.
 */
export const editZone =
  (zoneId: string, build: BuildPatch): AppThunk<Promise<ServedZone | null>> =>
  (dispatch, getState) =>
    inOrder(`zone ${zoneId}`, async () => {
      const fresh = await noticeMissingZone(zonesApi.getZone(zoneId));
      const zone = mergeZoneRecord(selectZone(getState(), zoneId), fresh);
      const patch = build(zone);
      if (!patch || Object.keys(patch).length === 0) return null;
      const answer = await zonesApi.editZone(zoneId, patch);
      dispatch(zoneSaved({ zoneId, patch }));
      return { ...zone, ...answer };
    });

/** The same for any number of zones, beside what the user does meanwhile. */
export const editZones =
  (
    zoneIds: readonly string[],
    build: BuildPatch,
    onSettled?: () => void,
  ): AppThunk<Promise<PromiseSettledResult<ServedZone | null>[]>> =>
  dispatch =>
    settleAll(zoneIds, id => dispatch(editZone(id, build)), onSettled);
