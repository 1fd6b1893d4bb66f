import { createSelector, lruMemoize } from '@reduxjs/toolkit';
import { MEDIA_KINDS, ZONE_LISTS } from '../mediaKinds';
import type { RootState } from '../store/rootState';
import { isMediaAuthorizedOnZone } from './zoneRules';
import type { AuthorizedMediaType, Zone } from './zoneTypes';

export const selectZones = (state: RootState) => state.zones.zones;
export const selectCurrentZone = (state: RootState) => state.zones.currentZone;
export const selectZone = (state: RootState, zoneId: string) =>
  state.zones.zones.find(({ id }) => id === zoneId);

export const selectOtherZones = createSelector([selectZones, selectCurrentZone], (zones, current) =>
  zones.filter(({ id }) => id !== current?.id),
);

type ZoneIdsByMedia = Map<string, Set<string>>;

const haveSameAuthorizations = (zones: Zone[], others: Zone[]) =>
  zones.length === others.length &&
  zones.every((zone, at) => {
    const other = others[at];
    return zone.id === other?.id && ZONE_LISTS.every(list => zone[list] === other[list]);
  });

/** Only computed again when a zone's list of allowed items has changed, although zones change with every track. */
const selectAuthorizedZoneIds = createSelector(
  [selectZones],
  (zones): Record<AuthorizedMediaType, ZoneIdsByMedia> => {
    const zoneIdsOf = (type: AuthorizedMediaType) => {
      const byMedia: ZoneIdsByMedia = new Map();
      for (const zone of zones) {
        for (const mediaId of zone[MEDIA_KINDS[type].zoneList] ?? []) {
          const zoneIds = byMedia.get(mediaId);
          if (zoneIds) zoneIds.add(zone.id);
          else byMedia.set(mediaId, new Set([zone.id]));
        }
      }
      return byMedia;
    };
    return {
      playlist: zoneIdsOf('playlist'),
      station: zoneIdsOf('station'),
      schedule: zoneIdsOf('schedule'),
    };
  },
  { memoize: lruMemoize, memoizeOptions: { equalityCheck: haveSameAuthorizations } },
);

/** The ids of the zones that may play an item, by the item's id. */
export const selectAuthorizedZoneIdsByObject = createSelector(
  [selectZones, selectAuthorizedZoneIds],
  (zones, authorizedZoneIdsByObject) => ({ zones, totalZones: zones.length, authorizedZoneIdsByObject }),
);

function selectIsAuthorized(state: RootState, zoneId: string, type: AuthorizedMediaType, mediaId: string) {
  const zone = selectZone(state, zoneId);
  return zone !== undefined && isMediaAuthorizedOnZone(zone, type, mediaId);
}

export const selectIsStationAuthorizedOnZone = (state: RootState, zoneId: string, stationId: string) =>
  selectIsAuthorized(state, zoneId, 'station', stationId);
export const selectIsPlaylistAuthorizedOnZone = (state: RootState, zoneId: string, playlistId: string) =>
  selectIsAuthorized(state, zoneId, 'playlist', playlistId);
export const selectIsScheduleAuthorizedOnZone = (state: RootState, zoneId: string, scheduleId: string) =>
  selectIsAuthorized(state, zoneId, 'schedule', scheduleId);
