/*
 * Holds the users that can be impersonated and the reseller summary, each loaded on its own and
 * with its own loading flag. A finished load replaces its value as a whole, whereas a price change
 * edits a single client in place, without another load.
 */
import { createSlice, type PayloadAction } from '@reduxjs/toolkit';
import { followLoad } from '../store/followLoad';
import { getClientId } from './clientId';
import * as operations from './usersOperations';
import type { UsersState } from './userTypes';

const initialState: UsersState = {
  users: [],
  resellerSummary: null,
  loading: true,
  resellerSummaryLoading: true,
  loads: {},
};

export const usersSlice = createSlice({
  name: 'users',
  initialState,
  reducers: {
    updateUserPrice(
      state,
      { payload: { userId, newPrice } }: PayloadAction<{ userId: string; newPrice: number }>,
    ) {
      // An id without a matching client changes nothing.
      const client = state.users.find(each => getClientId(each) === userId);
      if (client) client.revenuePerZone = newPrice;
    },
  },
  extraReducers(builder) {
    followLoad(builder, operations.fetchImpersonatableUsers, 'users', {
      flag: 'loading',
      fulfilled(state, { payload }) {
        state.users = payload;
      },
    });
    followLoad(builder, operations.fetchResellerSummary, 'resellerSummary', {
      flag: 'resellerSummaryLoading',
      isShown: ({ resellerSummary }) => resellerSummary !== null,
      fulfilled(state, { payload }) {
        state.resellerSummary = payload;
      },
    });
    // `settled` matches success and failure alike. Matchers must stay below the loads, because the
    // builder rejects cases added after a matcher.
    builder.addMatcher(operations.impersonateUser.settled, state => {
      state.loading = false;
    });
  },
});

export const usersActions = usersSlice.actions;
