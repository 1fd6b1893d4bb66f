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

/** Offline, the desktop application can't reach devices: it switches to a zone without one. */
const leaveDeviceZone = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const own = selectCurrentZone(getState());
  if (!own) return;
  if (isZoneAvailableOffline(own)) {
    // If the application starts offline, nothing else initializes the player. Music that is loading is not cancelled.
    const { currentTrack, loading } = getState().player;
    if (!currentTrack && !loading) await dispatch(initializePlayerFromZone(own));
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
    // If music is playing or loading, the user stays in the current zone.
    if (!own || player.playing || player.loading) dispatch(ownZoneLeft(null));
    else void dispatch(setCurrentZone(own));
  };

/**
 * After an outage: sends the media that were chosen offline to the service. Removes tracks from the queue that were
 * only added because the chosen music wasn't downloaded.
 */
export const syncAfterOutage = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const unsent = selectZones(getState()).filter(({ mediaAtService }) => mediaAtService !== undefined);
  await Promise.all(unsent.map(({ id }) => dispatch(syncZoneMedia(id))));
  dispatch(takeOutOfQueue(({ isSubstitute = false, isAddedByHand }) => isSubstitute && !isAddedByHand));
};

/** Ids of the schedules that this computer may have to play offline, as a string that changes only with them. */
const selectOfflineSchedules = createSelector([selectZones], zones => {
  const media = zones.filter(isZoneAvailableOffline).map(({ mediaToPlay }) => mediaToPlay);
  return [...new Set(media.flatMap(each => (each?.type === 'schedule' ? [each.id] : [])))].join();
});

/**
 * During an outage the desktop application switches to a zone without a device. Afterwards it switches back, unless
 * music is playing or the user has chosen another zone.
 */
export function useOfflineZone(): void {
  const dispatch = useAppDispatch();
  const isDesktopOffline = useIsDesktopOffline();
  const leftZoneId = useAppSelector(({ zones }) => zones.leftZoneId);
  const schedules = useAppSelector(selectOfflineSchedules);

  useEffect(() => {
    if (isDesktopOffline) void dispatch(leaveDeviceZone());
    // Also at the start: media may have been chosen offline before a restart.
    else void dispatch(syncAfterOutage());
  }, [dispatch, isDesktopOffline]);

  useEffect(() => {
    if (!isDesktopOffline && leftZoneId) dispatch(returnToOwnZone(leftZoneId));
  }, [dispatch, isDesktopOffline, leftZoneId]);

  // The slots of schedules are loaded while the page is online, and persisted, so that schedules also play offline.
  useEffect(() => {
    if (!isDesktopApp() || isDesktopOffline || !schedules) return;
    void settleAll(schedules.split(','), id => dispatch(refreshTimeslots(id)));
  }, [dispatch, isDesktopOffline, schedules]);
}
