import { selectUser } from '../../core/auth/authSelectors';
import { locationsApi } from '../../core/locations/locationsApi';
import { logError } from '../../core/log';
import type { AppThunk } from '../../core/store/storeTypes';
import {
  countLocationsWithInvitations,
  sendLocationMilestoneReviewInvite,
} from '../../core/users/reviewInvites';
import { zonesApi } from '../../core/zones/zonesApi';
import { allowAll } from '../newZone/createZoneForLocation';
import { toNewLocation, type LocationValues } from './locationValues';

/** With the zones that come with it. */
export const createLocation =
  (values: LocationValues): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    const { zones = [] } = await locationsApi.createLocation(toNewLocation(values));
    try {
      await dispatch(allowLibrary(zones.map(({ _id, id }) => _id || id)));
    } catch (error) {
      logError('Failed to authorize default media for new zones:', error);
    }
    const { locations, pendingInvitations } = getState().locations;
    void sendLocationMilestoneReviewInvite({
      user: selectUser(getState()),
      locationCount: countLocationsWithInvitations([...locations, { is_default: false }], pendingInvitations),
    });
  };

const allowLibrary =
  (zoneIds: readonly string[]): AppThunk<Promise<unknown>> =>
  (_, getState) => {
    const { myStations, myPlaylists, mySchedules } = getState().yourLibrary;
    const lists = allowAll(myStations, myPlaylists, mySchedules);
    return Promise.all(zoneIds.map(id => zonesApi.editZone(id, lists)));
  };
