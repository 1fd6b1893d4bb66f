import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import type { UsersState } from './userTypes';
import * as operations from './usersOperations';

const initialState: UsersState = {
  users: [],
  resellerSummary: null,
  loading: true,
  resellerSummaryLoading: true,
};

export const usersSlice = createSlice({
  name: 'users',
  initialState,
  reducers: {
    updateUserPrice(
      state,
      { payload: { userId, newPrice } }: PayloadAction<{ userId: string; newPrice: number }>,
    ) {
      const client = state.users.find(({ _id, id }) => (_id || id) === userId);
      if (client) client.revenuePerZone = newPrice;
    },
  },
  extraReducers: builder =>
    builder
      .addCase(operations.fetchImpersonatableUsers.pending, state => {
        state.loading = true;
      })
      .addCase(operations.fetchImpersonatableUsers.fulfilled, (state, { payload }) => {
        state.users = payload;
        state.loading = false;
      })
      .addCase(operations.fetchResellerSummary.pending, state => {
        state.resellerSummaryLoading = state.resellerSummary === null;
      })
      .addCase(operations.fetchResellerSummary.fulfilled, (state, { payload }) => {
        state.resellerSummary = payload;
        state.resellerSummaryLoading = false;
      })
      .addCase(operations.fetchResellerSummary.rejected, (state, { meta }) => {
        if (!meta.aborted) state.resellerSummaryLoading = false;
      })
      .addMatcher(operations.impersonateUser.settled, state => {
        state.loading = false;
      }),
});

export const usersActions = { ...usersSlice.actions, ...operations };
