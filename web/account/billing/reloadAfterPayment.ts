import { refreshUser } from '../../core/auth/refreshUser';
import type { AppThunk } from '../../core/store/storeTypes';
import { fetchUserZones } from '../../core/zones/zonesOperations';

/** What was paid changes what the user and the zones may do. The music goes on where it plays. */
export const reloadAfterPayment = (): AppThunk => (dispatch, getState) => {
  void refreshUser();
  void dispatch(fetchUserZones({ activeZoneId: getState().zones.currentZone?.id, shouldRefresh: false }));
};
