/*
 * Keeps the list of alerts in step with the service. A load replaces the whole list, while a
 * successful create, edit or delete applies the payload of its thunk without fetching the list
 * again. The operations that change alerts share one flag, apart from the flag of the list.
 */
import { createSlice, isAnyOf, type PayloadAction } from '@reduxjs/toolkit';
import { followLoad, listStatus } from '../store/followLoad';
import { createAlert, deleteAlert, editAlert, fetchAlerts } from './alertsOperations';
import type { AlertsState } from './alertTypes';

/**
 * The list counts as loading before the first fetch starts, so the empty array isn't mistaken for
 * a loaded list without alerts.
 */
const initialState: AlertsState = {
  alerts: [],
  currentAlert: null,
  loading: true,
  operationLoading: false,
  loads: {},
};

export const alertsSlice = createSlice({
  name: 'alerts',
  initialState,
  reducers: {
    setCurrentAlert(state, { payload }: PayloadAction<{ alert: AlertsState['currentAlert'] }>) {
      state.currentAlert = payload.alert;
    },
    clearCurrentAlert(state) {
      state.currentAlert = null;
    },
    setOperationLoading(state, { payload }: PayloadAction<{ loading: boolean }>) {
      state.operationLoading = payload.loading;
    },
  },
  extraReducers(builder) {
    followLoad(builder, fetchAlerts, 'alerts', {
      flag: 'loading',
      fulfilled(state, { payload }) {
        state.alerts = payload;
      },
    });
    builder
      .addCase(createAlert.fulfilled, (state, { payload }) => {
        // The list failed to load: the new alert alone would look like the whole list.
        if (listStatus(state, 'alerts') === 'failed') return;
        // A reload may have added it already.
        state.alerts = [...state.alerts.filter(({ id }) => id !== payload.id), payload];
      })
      .addCase(editAlert.fulfilled, (state, { payload }) => {
        // The edited alert keeps its place. If the list doesn't hold its id, nothing is added.
        state.alerts = state.alerts.map(alert => (alert.id === payload.id ? payload : alert));
      })
      .addCase(deleteAlert.fulfilled, (state, { payload }) => {
        // The payload is the bare id. Nothing changes if a reload has already dropped that alert.
        state.alerts = state.alerts.filter(({ id }) => id !== payload);
      })
      .addMatcher(isAnyOf(createAlert.pending, editAlert.pending, deleteAlert.pending), state => {
        state.operationLoading = true;
      })
      .addMatcher(isAnyOf(createAlert.settled, editAlert.settled, deleteAlert.settled), state => {
        // `settled` covers success and failure. Matchers run after the cases above, even if the
        // one for createAlert has returned early.
        state.operationLoading = false;
      });
  },
});

export const alertsActions = alertsSlice.actions;
