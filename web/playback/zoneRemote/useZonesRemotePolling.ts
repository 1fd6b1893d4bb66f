import { useEffect } from 'react';
import { logError } from '../../core/log';
import { settleAll } from '../../core/requests/settleAll';
import { getErrorStatus } from '../../core/service/apiError';
import { useIsOffline } from '../../core/service/network';
import { useAppDispatch, useAppSelector } from '../../core/store/hooks';
import type { AppThunk } from '../../core/store/storeTypes';
import { joinLiveZoneIds } from '../../core/zones/deviceCapabilities';
import { hasLiveDeviceStatus, isDeviceStatusOnline } from '../../core/zones/deviceRules';
import {
  fetchDeviceStatus,
  isDeviceUnreachable,
  isTerminalDeviceStatusError,
} from '../../core/zones/deviceStatus';
import { updateZoneFromDeviceStatus } from '../../core/zones/zonesActions';
import { fetchZoneById } from '../../core/zones/zonesOperations';
import { selectZones } from '../../core/zones/zonesSelectors';
import { createVisibilityPoller } from '../device/visibilityPoller';
import { setRemoteDeviceOnlineForZone } from '../state/playerChanges';

const ZONE_STATUS_POLL_MS = 5_000;

/** Returns the function that requests the status of all devices once. */
function createStatusPoll(zoneIds: readonly string[]) {
  /** Zones whose failure was logged: a device may be off for days, and one entry is enough. */
  const logged = new Set<string>();

  const ask =
    (zoneId: string, isActive: () => boolean): AppThunk<Promise<void>> =>
    async dispatch => {
      try {
        const status = await fetchDeviceStatus(zoneId);
        logged.delete(zoneId);
        if (!isActive()) return;
        dispatch(setRemoteDeviceOnlineForZone({ zoneId, online: isDeviceStatusOnline(status) }));
        if (hasLiveDeviceStatus(status)) dispatch(updateZoneFromDeviceStatus({ zoneId, status }));
      } catch (error) {
        const isGone = isTerminalDeviceStatusError(error);
        const isAway = isGone || isDeviceUnreachable(error);
        if (isAway) dispatch(setRemoteDeviceOnlineForZone({ zoneId, online: false }));
        if (logged.has(zoneId)) return;
        logged.add(zoneId);
        // Another computer may have removed the device from its zone.
        if (isGone) void dispatch(fetchZoneById(zoneId));
        if (!isAway) logError(`Failed to read the device of zone ${zoneId}:`, error);
        else console.warn(`The device of zone ${zoneId} is away:`, getErrorStatus(error) ?? 'gateway error');
      }
    };

  return (isActive: () => boolean): AppThunk<Promise<unknown>> =>
    dispatch =>
      settleAll(zoneIds, async id => isActive() && dispatch(ask(id, isActive)));
}

/** Polls the devices of all zones, for pages that show them. */
export function useZonesRemotePolling(enabled: boolean): void {
  const dispatch = useAppDispatch();
  const zoneIds = useAppSelector(state => joinLiveZoneIds(selectZones(state)));
  const isOffline = useIsOffline();
  useEffect(() => {
    if (!enabled || !zoneIds || isOffline) return;
    const poll = createStatusPoll(zoneIds.split(','));
    return createVisibilityPoller(isActive => dispatch(poll(isActive)), ZONE_STATUS_POLL_MS);
  }, [dispatch, enabled, zoneIds, isOffline]);
}
