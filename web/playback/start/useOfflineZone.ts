import { createSelector } from '@reduxjs/toolkit';
import { useEffect } from 'react';
import { isDesktopApp } from '../../core/config';
import { settleAll } from '../../core/requests/settleAll';
import { refreshTimeslots } from '../../core/schedules/scheduleOperations';
import { useIsDesktopOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { isZoneAvailableOffline } from '../../core/zones/zoneRules';
import { ownZoneLeft } from '../../core/zones/zonesActions';
import { setCurrentZone } from '../../core/zones/zonesOperations';
import { selectCurrentZone, selectZone, selectZones } from '../../core/zones/zonesSelectors';
import { syncZoneMedia } from './zoneContext';
import { takeOutOfQueue } from '../queue/changeQueue';
import { initializePlayerFromZone } from './zoneTakeover';

/** Without a network the desktop plays on in a zone that has no device of its own. */
const leaveDeviceZone = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const own = selectCurrentZone(getState());
  if (!own) return;
  if (isZoneAvailableOffline(own)) {
    // At a start without a network nothing else tells the player what the zone plays.
    if (!getState().player.currentTrack) await dispatch(initializePlayerFromZone(own));
    return;
  }
  const other = selectZones(getState()).find(isZoneAvailableOffline);
  if (!other) return;
  await dispatch(setCurrentZone(other));
  dispatch(ownZoneLeft(own.id));
};

const returnToOwnZone =
  (zoneId: string): AppThunk =>
  (dispatch, getState) => {
    const { player } = getState();
    const own = selectZone(getState(), zoneId);
    // Music that was started here meanwhile plays on.
    if (!own || player.playing || player.loading) dispatch(ownZoneLeft(null));
    else void dispatch(setCurrentZone(own));
  };

/** The network is back: zones learn what was chosen for them, and other music than that gives way to it. */
export const syncAfterOutage = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const unsent = selectZones(getState()).filter(({ mediaAtService }) => mediaAtService !== undefined);
  await Promise.all(unsent.map(({ id }) => dispatch(syncZoneMedia(id))));
  dispatch(takeOutOfQueue(({ isSubstitute = false, isAddedByHand }) => isSubstitute && !isAddedByHand));
};

/** Schedules of the zones that an outage may have this computer play for, as one text. */
const selectOfflineSchedules = createSelector([selectZones], zones => {
  const media = zones.filter(isZoneAvailableOffline).map(({ mediaToPlay }) => mediaToPlay);
  return [...new Set(media.flatMap(each => (each?.type === 'schedule' ? [each.id] : [])))].join();
});

/** An outage moves the desktop to another zone, as long as it lasts and nobody chooses one. */
export function useOfflineZone(): void {
  const dispatch = useAppDispatch();
  const isDesktopOffline = useIsDesktopOffline();
  const leftZoneId = useAppSelector(({ zones }) => zones.leftZoneId);
  const schedules = useAppSelector(selectOfflineSchedules);

  useEffect(() => {
    if (isDesktopOffline) void dispatch(leaveDeviceZone());
    // Also what was chosen before a restart.
    else void dispatch(syncAfterOutage());
  }, [dispatch, isDesktopOffline]);

  useEffect(() => {
    if (!isDesktopOffline && leftZoneId) dispatch(returnToOwnZone(leftZoneId));
  }, [dispatch, isDesktopOffline, leftZoneId]);

  // Their slots are kept.
  useEffect(() => {
    if (!isDesktopApp() || isDesktopOffline || !schedules) return;
    void settleAll(schedules.split(','), id => dispatch(refreshTimeslots(id)));
  }, [dispatch, isDesktopOffline, schedules]);
}
