import { refreshUser } from '../../core/auth/refreshUser';
import type { AppThunk } from '../../core/store/storeTypes';
import { fetchUserZones } from '../../core/zones/zonesOperations';

/** A payment can change the permissions of the user and the zones. The current zone stays, so the music continues. */
export const reloadAfterPayment = (): AppThunk => (dispatch, getState) => {
  void refreshUser();
  void dispatch(fetchUserZones({ activeZoneId: getState().zones.currentZone?.id, shouldRefresh: false }));
};
