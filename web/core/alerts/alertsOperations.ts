/*
 * Wraps the alert requests in thunks, whose actions the alerts slice turns into state.
 */
import { allowGone } from '../pages/leaveIfGone';
import { createAppAsyncThunk } from '../store/createAppAsyncThunk';
import { alertsApi } from './alertsApi';
import type { AlertFields } from './alertTypes';

export const fetchAlerts = createAppAsyncThunk('alerts/fetchAlerts', () => alertsApi.fetchAlerts(), {
  // No second request starts while the state marks a load of the list as awaited.
  condition: (_: void, { getState }) => !getState().alerts.loads.alerts?.awaited,
});

export const createAlert = createAppAsyncThunk('alerts/createAlert', (alert: AlertFields) =>
  alertsApi.createAlert(alert),
);

export const editAlert = createAppAsyncThunk(
  'alerts/editAlert',
  ({ id, data }: { id: string; data: AlertFields }) => alertsApi.editAlert(id, data),
);

export const deleteAlert = createAppAsyncThunk('alerts/deleteAlert', async (id: string) => {
  // If this throws, the thunk is rejected and the alert stays listed. Otherwise the reducer gets
  // the id, which is all it needs to remove the alert.
  await allowGone(alertsApi.deleteAlert(id));
  return id;
});
