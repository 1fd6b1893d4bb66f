import { inOrder } from '../inOrder';
import { zoneMissed } from '../serviceEvents';
import type { AppThunk } from '../storeTypes';
import type { ServedZone } from './zoneRecords';
import type { Zone, ZonePatch } from './zoneTypes';
import { zoneSaved } from './zonesActions';
import { noticeMissingZone, zonesApi } from './zonesApi';

/**
 * Changes zones from what the service holds of them: other computers, and the service itself, edit the
 * same lists, which it takes only as wholes. Edits of one zone take turns. For each zone resolves to its
 * record, or to null when there was nothing to change.
 */
export const editZones =
  (
    zoneIds: readonly string[],
    build: (zone: Zone) => ZonePatch | null,
  ): AppThunk<Promise<PromiseSettledResult<ServedZone | null>[]>> =>
  dispatch =>
    inOrder(
      zoneIds.map(id => `zone ${id}`),
      async () => {
        const [only, ...others] = zoneIds;
        if (!only) return [];
        const all =
          others.length > 0 ? await zonesApi.getMyZones() : [await noticeMissingZone(zonesApi.getZone(only))];
        const find = (id: string) => all.find(zone => zone.id === id);
        if (!zoneIds.every(find)) dispatch(zoneMissed());
        return Promise.allSettled(
          zoneIds.map(async id => {
            const zone = find(id);
            if (!zone) throw new Error('This zone is not there any more');
            const patch = build(zone);
            if (!patch || Object.keys(patch).length === 0) return null;
            const served = await zonesApi.editZone(id, patch);
            dispatch(zoneSaved({ zoneId: id, patch }));
            return served;
          }),
        );
      },
    );

/** The same for one zone; fails when the edit does. Resolves to whether there was anything to change. */
export const editZone =
  (zoneId: string, build: (zone: Zone) => ZonePatch | null): AppThunk<Promise<boolean>> =>
  async dispatch => {
    const [outcome] = await dispatch(editZones([zoneId], build));
    if (outcome?.status === 'rejected') throw outcome.reason;
    return outcome?.value != null;
  };
