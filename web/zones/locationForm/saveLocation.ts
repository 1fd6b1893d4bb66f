/*
 * Creates a location, then allows its new zones to play the user's library, and finally passes the
 * new number of locations on for a review invitation. If the creation fails, the error reaches the
 * caller; later steps don't undo it.
 */
import { selectUser } from '../../core/auth/authSelectors';
import { fetchMyLibrary } from '../../core/library/libraryOperations';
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

/** Creates a location. Its zones may play the whole library. */
export const createLocation =
  (values: LocationValues): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    // Read before the fetch, which may put an empty list into the store.
    const { myStations, myPlaylists, mySchedules } = getState().yourLibrary;
    const { stations, playlists, schedules } = await dispatch(fetchMyLibrary());
    const zoneIds = await locationsApi.createLocation(toNewLocation(values));
    try {
      // The service sometimes returns an empty list by mistake: then the list in the store is used.
      const lists = allowAll(
        stations.length ? stations : myStations,
        playlists.length ? playlists : myPlaylists,
        schedules.length ? schedules : mySchedules,
      );
      await Promise.all(zoneIds.map(id => zonesApi.editZone(id, lists)));
    } catch (error) {
      // Only logged, because the location exists by now: an error would invite the user to create
      // it again.
      logError('Failed to authorize default media for new zones:', error);
    }
    // The extra entry below stands for the new location, which this list may not contain yet.
    const { locations, pendingInvitations } = getState().locations;
    void sendLocationMilestoneReviewInvite({
      user: selectUser(getState()),
      locationCount: countLocationsWithInvitations([...locations, { is_default: false }], pendingInvitations),
    });
  };
