/*
 * Defines the thunks that load locations, payment status and invitations, and those that cancel or
 * resend an invitation. They call the service and return a payload, which the slice then stores.
 * Two of them first check the slice's record of earlier loads, so a dispatch may end without a
 * request.
 */
import { selectIsBrandAdmin, selectUserId } from '../auth/authSelectors';
import { retryOnce } from '../requests/retryOnce';
import { loadTimezoneMap } from '../schedules/timezones';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import { reuseEqual } from '../store/reuseEqual';
import { billingApi } from '../users/billingApi';
import { buildLocations, readPaymentStatus } from './locationRules';
import { locationsApi } from './locationsApi';

export const fetchLocations = createAppAsyncThunk(
  'locations/fetchLocations',
  async (_: void, { getState }) => {
    // The time zones of locations are looked up in a map, which has to be loaded before the locations are in the store.
    const [records] = await Promise.all([locationsApi.getUserLocations(), loadTimezoneMap()]);
    // Read after the wait, so that the locations are built with the zones and user of this moment,
    // not those from when the request began.
    const state = getState();
    const locations = buildLocations(records, state.zones.zones, state.auth.user, selectIsBrandAdmin(state));
    // If nothing has changed, the stored objects are handed back, and memoized selectors needn't
    // compute again.
    return reuseEqual(state.locations.locations, locations);
  },
  { condition: (_, { getState }) => !getState().locations.loads.locations?.awaited },
);

export const fetchLocation = createAppAsyncThunk('locations/fetchLocation', locationsApi.getUserLocation);

/** Loads the payment status once per user, and again after the location form was open. */
export const fetchLocationPaymentStatus = createAppAsyncThunk(
  'locations/fetchLocationPaymentStatus',
  async (_: void, { getState }) => {
    // Taken before the request and returned with the answer, so the status is recorded for the
    // user it was requested for.
    const userId = selectUserId(getState());
    return { userId, paymentStatus: readPaymentStatus(await billingApi.getSubscriptions()) };
  },
  {
    // Stops the load without a user, while one is awaited, or if the stored id is already this
    // user's. That id is written on success, so a failed load can be repeated.
    condition: (_, { getState }) => {
      const userId = selectUserId(getState());
      const { loads, paymentStatusUserId } = getState().locations;
      return Boolean(userId) && !loads.paymentStatus?.awaited && paymentStatusUserId !== userId;
    },
  },
);

export const fetchPendingLocationInvitations = createAppAsyncThunk(
  'locations/fetchPendingLocationInvitations',
  () => retryOnce(locationsApi.getPendingLocationInvitations),
);

export const cancelPendingLocationInvitation = createAppAsyncThunk(
  'locations/cancelPendingLocationInvitation',
  async (id: string) => {
    await locationsApi.cancelLocationInvitation(id);
    // Reached only if the service has agreed. A refusal rejects the thunk instead, and the
    // invitation stays in the list.
    return id;
  },
);

export const resendPendingLocationInvitation = createAppAsyncThunk(
  'locations/resendPendingLocationInvitation',
  async ({ invitationId, email }: { invitationId: string; email?: string }) => {
    await locationsApi.resendLocationInvitation(invitationId, email);
    return invitationId;
  },
);
