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
    // Signing in has asked for them as well.
    if (!hasSuperAdmin && !getState().users.loads.users?.result) void dispatch(fetchImpersonatableUsers());
    return hasSuperAdmin;
  },
);

/** Resolves when the page can be shown. What fails on the way costs only itself. */
const loadUserData =
  (user: User): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    // What is loaded from here on belongs to this user; what another one left is gone.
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
      // Zones of an earlier visit may lack what others have allowed since.
      const areZonesNew = await zonesLoaded;
      const library = await libraryLoaded;
      if (library && areZonesNew) void dispatch(syncBrandAdminZoneAuthorizations(library));
    } else if (!hadZones) {
      await zonesLoaded;
    }
  };

/** With `recordOnly` nothing but the user's own record is loaded, and the music goes on. */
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
    // Another window may have changed the account: one user's lists must not stand under another's name.
    const shownId = selectUserId(getState());
    if (!recordOnly || (shownId && shownId !== getRecordId(user))) {
      // Until they choose one, brand admins have no crossfade. The service's own flag decides who they are.
      playerPort.setCrossfadeDuration(served.crossFadeDuration ?? (served.isBrandAdmin ? 0 : undefined));
      await inThisSession(dispatch(loadUserData(user)));
      // That takes a while: what the user has changed in their record meanwhile is newer than this answer.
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
