import { isOwnKind, ZONE_LISTS } from '../mediaKinds';
import { inOrder } from '../requests/inOrder';
import { startLatest } from '../requests/latest';
import { shareRun } from '../requests/shareRun';
import type { AppThunk } from '../store/storeTypes';
import type { ServedZone } from './zoneRecords';
import { buildAuthorizationPatch, mergeZoneRecord } from './zoneRules';
import { zoneSaved } from './zonesActions';
import { reloadZonesOn404, zonesApi } from './zonesApi';
import { fetchUserZones } from './zonesOperations';
import { selectZone } from './zonesSelectors';
import type { AuthorizedList, MediaContext, Zone, ZonePatch } from './zoneTypes';

/** `GET /zones` may be stale for this long after a change. */
export const STALE_LIST_MS = 1_500;

let lastChangeAt = -Infinity;

type FieldsWithoutLists = Omit<ZonePatch, AuthorizedList> & Partial<Record<AuthorizedList, never>>;
type BuildFields = (zone: Zone) => ZonePatch | null;

/**
 * Saves fields of a zone. Like a React setter, it takes either the fields or a function that builds them from the
 * current zone. The lists of allowed media need a function: the service only accepts whole lists, and other computers
 * change them, too. So the zone is loaded first, and such changes of a zone run one after another.
 *
 * Resolves to fields of the saved zone, or to null if there was nothing to change.
 */
export const changeZone =
  (zoneId: string, fields: FieldsWithoutLists | BuildFields): AppThunk<Promise<Partial<ServedZone> | null>> =>
  dispatch => {
    if (typeof fields !== 'function') return dispatch(save(zoneId, fields));
    return inOrder(`zone ${zoneId}`, async () => {
      const zone = await dispatch(readWithLists(zoneId));
      const saved = await dispatch(save(zoneId, fields(zone)));
      lastChangeAt = performance.now();
      return saved && { ...zone, ...saved };
    });
  };

const save =
  (zoneId: string, patch: ZonePatch | null): AppThunk<Promise<Partial<ServedZone> | null>> =>
  async dispatch => {
    if (!patch || Object.keys(patch).length === 0) return null;
    const answer = await zonesApi.editZone(zoneId, patch);
    dispatch(zoneSaved({ zoneId, patch }));
    return answer;
  };

/**
 * If `GET /zones/:id` lacks the lists of allowed media, they are read from `GET /zones`, unless this page has just
 * changed them.
 */
const readWithLists =
  (zoneId: string): AppThunk<Promise<Zone>> =>
  async (dispatch, getState) => {
    const fresh = await reloadZonesOn404(zonesApi.getZone(zoneId));
    if (!ZONE_LISTS.some(list => fresh[list]) && performance.now() - lastChangeAt > STALE_LIST_MS)
      await shareRun('lists of all zones', () => dispatch(fetchUserZones()));
    return mergeZoneRecord(selectZone(getState(), zoneId), fresh);
  };

/**
 * Call this when the user chooses what a zone plays. The returned function tells whether this is still the last choice
 * for the zone: changes of many zones take minutes, and must not overwrite later ones.
 */
export const startMediaChoice = (zoneId: string) => startLatest(`media of zone ${zoneId}`);

/**
 * Sets what a zone plays from now on. For brand admins, also adds the media to those that the zone may play. Changes of
 * many zones pass `isLatest`: if the user has chosen other media for this zone meanwhile, nothing is saved.
 */
export const setZoneMedia = (
  zoneId: string,
  mediaToPlay: MediaContext,
  isBrandAdmin: boolean,
  isLatest = startMediaChoice(zoneId),
) => {
  const { type, id } = mediaToPlay;
  return isBrandAdmin && isOwnKind(type)
    ? changeZone(zoneId, zone =>
        isLatest() ? { mediaToPlay, ...buildAuthorizationPatch(zone, type, id) } : null,
      )
    : changeZone(zoneId, isLatest() ? { mediaToPlay } : {});
};
