import {
  fetchBannedSongs,
  fetchLikeSongs,
  fetchMyLibrary,
  fetchMySharedPlaylists,
} from '../library/libraryOperations';
import { setReportedUser } from '../log';
import { retryOnce } from '../requests/retryOnce';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import { playerPort } from '../store/playerPort';
import type { AppThunk } from '../store/storeTypes';
import { billingApi } from '../users/billingApi';
import { fetchImpersonatableUsers } from '../users/usersOperations';
import { syncBrandAdminZoneAuthorizations } from '../zones/authorizationOperations';
import { fetchUserZones, openUserZones } from '../zones/zonesOperations';
import { userRecognized } from './authActions';
import { selectUser, selectUserId } from './authSelectors';
import type { User } from './authTypes';
import { inThisSession } from './inThisSession';
import { userApi } from './userApi';
import { formatFullName, getRecordId } from './userRules';

export const fetchHasSuperAdmin = createAppAsyncThunk(
  'auth/fetchHasSuperAdmin',
  async (_: void, { dispatch, getState }) => {
    const { hasSuperAdmin } = await retryOnce(billingApi.hasSuperAdmin);
    // Usually the users that this one may impersonate were already loaded at the start of the session.
    if (!hasSuperAdmin && !getState().users.loads.users?.result) void dispatch(fetchImpersonatableUsers());
    return hasSuperAdmin;
  },
);

/**
 * Loads the user's zones, library, likes and bans. Resolves when the page can be shown, even if requests have failed.
 */
const loadUserData =
  (user: User): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    // Dispatched before the requests are sent, because it resets the state of a former user.
    dispatch(userRecognized(user));
    const hadZones = getState().zones.zones.length > 0;

    const loadZones = async () => {
      const outcome = await dispatch(openUserZones());
      void dispatch(fetchLikeSongs({ force: true }));
      void dispatch(fetchBannedSongs({ force: true }));
      return fetchUserZones.fulfilled.match(outcome);
    };
    const zonesLoaded = loadZones();
    const libraryLoaded = dispatch(fetchMyLibrary()).catch(() => undefined);
    void dispatch(fetchMySharedPlaylists());
    if (user.role !== 'location-admin') void dispatch(fetchHasSuperAdmin());
    if (user.isBrandAdmin) {
      // New items of the library are allowed in all zones. An item is new if no zone allows it yet. Persisted zones may
      // be outdated, so this waits for the current ones.
      const areZonesNew = await zonesLoaded;
      const library = await libraryLoaded;
      if (library && areZonesNew) void dispatch(syncBrandAdminZoneAuthorizations(library));
    } else if (!hadZones) {
      await zonesLoaded;
    }
  };

/** With `recordOnly` only the user's record is loaded, and the music keeps playing. */
export const fetchUser = createAppAsyncThunk(
  'auth/fetchUser',
  async (recordOnly: boolean | undefined, { dispatch, getState }): Promise<User> => {
    const served = await inThisSession(retryOnce(userApi.fetchUser));
    const user = { ...served, isBrandAdmin: served.role === 'brand-admin' || Boolean(served.isBrandAdmin) };
    setReportedUser({
      id: getRecordId(user),
      email: user.email,
      username: formatFullName(user.first_name, user.last_name) || undefined,
    });
    // If another window has switched accounts, everything is reloaded: one user's lists must not show under another's
    // name.
    const shownId = selectUserId(getState());
    if (!recordOnly || (shownId && shownId !== getRecordId(user))) {
      // If no duration was saved, brand admins have no crossfade. Here only the flag `isBrandAdmin` of the service
      // counts, not the role.
      playerPort.setCrossfadeDuration(served.crossFadeDuration ?? (served.isBrandAdmin ? 0 : undefined));
      await inThisSession(dispatch(loadUserData(user)));
      // Meanwhile the user may have changed their record, which is then newer than this response.
      return selectUser(getState()) ?? user;
    }
    return user;
  },
);

export const promoteToBrandAdmin = createAppAsyncThunk(
  'auth/promoteToBrandAdmin',
  async (_: void, { dispatch }) => {
    await userApi.promoteToBrandAdmin();
    await dispatch(fetchUser());
  },
);

export const demoteFromBrandAdmin = createAppAsyncThunk(
  'auth/demoteFromBrandAdmin',
  async (_: void, { dispatch }) => {
    await userApi.demoteFromBrandAdmin();
    void dispatch(fetchUser());
  },
);
