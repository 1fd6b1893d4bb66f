/*
 * Keeps the state of the location pages: filters and order, the loaded locations with their time
 * zones, the payment status and the invitations. Plain reducers set the choices, while
 * `followLoad` connects each loading thunk with its flag, its key in `loads` and the handlers that
 * store the payload. The conditions of the thunks read this state back, so `loads` and
 * `paymentStatusUserId` decide whether a later dispatch sends a request. Cancelling and resending
 * are tracked per invitation instead, with one mark for each id.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { OrderDirection } from '../listTypes';
import { lookupTimezoneFromAddress } from '../schedules/timezones';
import { followLoad } from '../store/followLoad';
import {
  cancelPendingLocationInvitation,
  fetchLocation,
  fetchLocationPaymentStatus,
  fetchLocations,
  fetchPendingLocationInvitations,
  resendPendingLocationInvitation,
} from './locationsOperations';
import type { LocationOrder, LocationRecord, LocationsState } from './locationTypes';

/**
 * Used for the initial state and by `clear`, so a choice added here is also reset. `satisfies`
 * rejects fields that the state doesn't have.
 */
const noChoices = {
  search: '',
  status: '',
  source: '',
  subscription: '',
  paymentDue: '',
  orderBy: 'id',
  orderDirection: 'asc',
} satisfies Partial<LocationsState>;

/**
 * `loading` starts as true, so that an empty list counts as loading even before the first request
 * is sent.
 */
const initialState: LocationsState = {
  ...noChoices,
  locations: [],
  clocks: {},
  loading: true,
  paymentStatus: {},
  paymentStatusLoading: false,
  paymentStatusUserId: null,
  currentLocation: null,
  pendingInvitations: [],
  pendingInvitationsLoading: false,
  pendingInvitationsLoaded: false,
  pendingInvitationsActionById: {},
  loads: {},
};

/**
 * Needs the time zone map, which `fetchLocations` loads before its payload arrives here.
 */
const findClocks = (locations: readonly LocationRecord[]) =>
  Object.fromEntries(
    locations.flatMap(({ _id, company_address }) => {
      const timezone = lookupTimezoneFromAddress(company_address);
      // `flatMap` removes the outer array and leaves the pair of id and time zone for
      // `fromEntries`. A location without a known time zone adds nothing, so it has no key in
      // `clocks`.
      return timezone ? [[_id, timezone]] : [];
    }),
  );

/**
 * Null and undefined both remove a filter, as the reducers store an empty string for them.
 */
type FilterAction = PayloadAction<string | null | undefined>;

export const locationsSlice = createSlice({
  name: 'locations',
  initialState,
  reducers: {
    setSearch(state, { payload }: FilterAction) {
      state.search = payload ?? '';
    },
    setStatus(state, { payload }: FilterAction) {
      state.status = payload ?? '';
    },
    setSource(state, { payload }: FilterAction) {
      state.source = payload ?? '';
    },
    setSubscription(state, { payload }: FilterAction) {
      state.subscription = payload ?? '';
    },
    setPaymentDue(state, { payload }: FilterAction) {
      state.paymentDue = payload ?? '';
    },
    setOrderBy(state, { payload }: PayloadAction<{ orderBy: LocationOrder }>) {
      state.orderBy = payload.orderBy;
    },
    setOrderDirection(state, { payload }: PayloadAction<{ orderDirection: OrderDirection }>) {
      state.orderDirection = payload.orderDirection;
    },
    /** Resets filters and selections. The locations stay, because schedules need their time zones. */
    clear: state =>
      void Object.assign(state, noChoices, { currentLocation: null, paymentStatusUserId: null }),
  },
  extraReducers(builder) {
    followLoad(builder, fetchLocations, 'locations', {
      flag: 'loading',
      fulfilled(state, { payload }) {
        state.locations = payload;
        // Rebuilt from the same payload as the list, so no clock of a location that is gone
        // remains.
        state.clocks = findClocks(payload);
      },
    });
    // Shares the `loading` flag with the list but has its own key in `loads`, so loading one
    // location doesn't stop `fetchLocations` at its condition.
    followLoad(builder, fetchLocation, 'location', {
      flag: 'loading',
      fulfilled(state, { payload }) {
        state.currentLocation = payload;
      },
    });
    followLoad(builder, fetchLocationPaymentStatus, 'paymentStatus', {
      flag: 'paymentStatusLoading',
      fulfilled(state, { payload: { paymentStatus, userId } }) {
        state.paymentStatus = paymentStatus;
        // From now on the condition of the thunk skips this user. `clear` resets the id but leaves
        // the status itself, which stays until the next answer.
        state.paymentStatusUserId = userId;
      },
    });
    followLoad(builder, fetchPendingLocationInvitations, 'invitations', {
      flag: 'pendingInvitationsLoading',
      fulfilled(state, { payload }) {
        state.pendingInvitations = payload;
        state.pendingInvitationsLoaded = true;
      },
      // The list keeps what it had. Setting the flag here too lets a view that waits for the first
      // load go on after a failure.
      rejected(state) {
        state.pendingInvitationsLoaded = true;
      },
    });
    // The `addCase` calls have to come before `addMatcher`, because the builder accepts no further
    // cases after a matcher.
    builder
      .addCase(cancelPendingLocationInvitation.pending, (state, { meta }) => {
        state.pendingInvitationsActionById[meta.arg] = 'cancel';
      })
      .addCase(cancelPendingLocationInvitation.fulfilled, (state, { payload }) => {
        delete state.pendingInvitationsActionById[payload];
        // The payload is the id that the thunk returned after the service agreed, so exactly this
        // invitation leaves the list.
        state.pendingInvitations = state.pendingInvitations.filter(({ _id }) => _id !== payload);
      })
      .addCase(cancelPendingLocationInvitation.rejected, (state, { meta }) => {
        // Only the mark is removed, which makes the invitation available for another attempt.
        delete state.pendingInvitationsActionById[meta.arg];
      })
      .addCase(resendPendingLocationInvitation.pending, (state, { meta }) => {
        state.pendingInvitationsActionById[meta.arg.invitationId] = 'resend';
      })
      .addMatcher(resendPendingLocationInvitation.settled, (state, { meta }) => {
        // `settled` matches success and failure alike, so the mark disappears either way. The
        // invitation itself isn't changed by resending.
        delete state.pendingInvitationsActionById[meta.arg.invitationId];
      });
  },
});

/**
 * Offers reducers and thunks in one object, so callers dispatch both in the same way. The thunks
 * follow the spread and would replace a reducer action of the same name.
 */
export const locationsActions = {
  ...locationsSlice.actions,
  fetchLocations,
  fetchLocation,
  fetchLocationPaymentStatus,
  fetchPendingLocationInvitations,
  cancelPendingLocationInvitation,
  resendPendingLocationInvitation,
};
