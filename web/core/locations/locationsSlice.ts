import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { resetHomeCache } from '../home/homeActions';
import { settleLoad } from '../runningLoads';
import {
  cancelPendingLocationInvitation,
  fetchLocation,
  fetchLocationPaymentStatus,
  fetchLocations,
  fetchPendingLocationInvitations,
  resendPendingLocationInvitation,
} from './locationsOperations';
import type { LocationOrder, LocationsState, OrderDirection } from './locationTypes';

const initialState: LocationsState = {
  search: '',
  status: '',
  source: '',
  subscription: '',
  paymentDue: '',
  locations: [],
  loading: true,
  paymentStatus: {},
  paymentStatusLoading: false,
  paymentStatusUserId: null,
  currentLocation: null,
  pendingInvitations: [],
  pendingInvitationsLoading: false,
  pendingInvitationsLoaded: false,
  pendingInvitationsActionById: {},
  orderBy: 'id',
  orderDirection: 'asc',
  running: { locations: null, location: null, paymentStatus: null, invitations: null },
};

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
    /** Loads under way are still welcome. */
    clear: state => ({ ...initialState, running: state.running }),
  },
  extraReducers: builder =>
    builder
      .addCase(resetHomeCache, () => initialState)
      .addCase(fetchLocations.pending, (state, { meta }) => {
        state.running.locations = meta.requestId;
        state.loading = true;
      })
      .addCase(fetchLocations.fulfilled, (state, action) => {
        if (!settleLoad(state.running, 'locations', action)) return;
        state.locations = action.payload;
        state.loading = false;
      })
      .addCase(fetchLocations.rejected, (state, action) => {
        if (settleLoad(state.running, 'locations', action)) state.loading = false;
      })
      .addCase(fetchLocation.pending, (state, { meta }) => {
        state.running.location = meta.requestId;
        state.loading = true;
      })
      .addCase(fetchLocation.fulfilled, (state, action) => {
        if (!settleLoad(state.running, 'location', action)) return;
        state.currentLocation = action.payload;
        state.loading = false;
      })
      .addCase(fetchLocation.rejected, (state, action) => {
        if (settleLoad(state.running, 'location', action)) state.loading = false;
      })
      .addCase(fetchLocationPaymentStatus.pending, (state, { meta }) => {
        state.running.paymentStatus = meta.requestId;
        state.paymentStatusLoading = true;
      })
      .addCase(fetchLocationPaymentStatus.fulfilled, (state, action) => {
        if (!settleLoad(state.running, 'paymentStatus', action)) return;
        state.paymentStatus = action.payload.paymentStatus;
        state.paymentStatusUserId = action.payload.userId;
        state.paymentStatusLoading = false;
      })
      .addCase(fetchLocationPaymentStatus.rejected, (state, action) => {
        if (settleLoad(state.running, 'paymentStatus', action)) state.paymentStatusLoading = false;
      })
      .addCase(fetchPendingLocationInvitations.pending, (state, { meta }) => {
        state.running.invitations = meta.requestId;
        state.pendingInvitationsLoading = true;
      })
      .addCase(fetchPendingLocationInvitations.fulfilled, (state, action) => {
        if (!settleLoad(state.running, 'invitations', action)) return;
        state.pendingInvitations = action.payload;
        state.pendingInvitationsLoading = false;
        state.pendingInvitationsLoaded = true;
      })
      .addCase(fetchPendingLocationInvitations.rejected, (state, action) => {
        if (!settleLoad(state.running, 'invitations', action)) return;
        state.pendingInvitationsLoading = false;
        state.pendingInvitationsLoaded = true;
      })
      .addCase(cancelPendingLocationInvitation.pending, (state, { meta }) => {
        state.pendingInvitationsActionById[meta.arg] = 'cancel';
      })
      .addCase(cancelPendingLocationInvitation.fulfilled, (state, { payload }) => {
        delete state.pendingInvitationsActionById[payload];
        state.pendingInvitations = state.pendingInvitations.filter(({ _id }) => _id !== payload);
      })
      .addCase(cancelPendingLocationInvitation.rejected, (state, { meta }) => {
        delete state.pendingInvitationsActionById[meta.arg];
      })
      .addCase(resendPendingLocationInvitation.pending, (state, { meta }) => {
        state.pendingInvitationsActionById[meta.arg.invitationId] = 'resend';
      })
      .addMatcher(resendPendingLocationInvitation.settled, (state, { meta }) => {
        delete state.pendingInvitationsActionById[meta.arg.invitationId];
      }),
});

export const locationsActions = {
  ...locationsSlice.actions,
  fetchLocations,
  fetchLocation,
  fetchLocationPaymentStatus,
  fetchPendingLocationInvitations,
  cancelPendingLocationInvitation,
  resendPendingLocationInvitation,
};
