import { useEffect } from 'react';
import { isDesktopApp } from '../../core/config';
import { useAppDispatch, useAppSelector } from '../../core/hooks';
import { useIsCutOff } from '../../core/network';
import type { RootState } from '../../core/rootState';
import { refreshTimeslots } from '../../core/schedules/scheduleOperations';
import type { AppThunk } from '../../core/storeTypes';
import { isZoneAvailableOffline } from '../../core/zones/zoneRules';
import { ownZoneLeft } from '../../core/zones/zonesActions';
import { setCurrentZone } from '../../core/zones/zonesOperations';
import { selectCurrentZone, selectZone, selectZones } from '../../core/zones/zonesSelectors';
import { payContexts } from './zoneContext';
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

/** Schedules of the zones that an outage may have this computer play for, as one text. */
const selectOfflineSchedules = (state: RootState) =>
  [
    ...new Set(
      selectZones(state)
        .filter(isZoneAvailableOffline)
        .flatMap(({ mediaToPlay }) => (mediaToPlay?.type === 'schedule' ? [mediaToPlay.id] : [])),
    ),
  ].join();

/** An outage moves the desktop to another zone, as long as it lasts and nobody chooses one. */
export function useOfflineZone(): void {
  const dispatch = useAppDispatch();
  const isCutOff = useIsCutOff();
  const leftZoneId = useAppSelector(({ zones }) => zones.leftZoneId);
  const schedules = useAppSelector(selectOfflineSchedules);

  useEffect(() => {
    if (isCutOff) void dispatch(leaveDeviceZone());
    // Also what was chosen before a restart.
    else dispatch(payContexts());
  }, [dispatch, isCutOff]);

  useEffect(() => {
    if (!isCutOff && leftZoneId) dispatch(returnToOwnZone(leftZoneId));
  }, [dispatch, isCutOff, leftZoneId]);

  // Their slots are kept.
  useEffect(() => {
    if (!isDesktopApp() || isCutOff || !schedules) return;
    for (const id of schedules.split(',')) void dispatch(refreshTimeslots(id));
  }, [dispatch, isCutOff, schedules]);
}
