/*
 * Sends the alert requests. The list load and the three writes go through one shared edit tracker,
 * while a single alert is fetched directly.
 */
import { createEditTracker } from '../requests/editTracker';
import { apiClient } from '../service/apiClient';
import { apiPath } from '../service/apiPath';
import { asList } from '../service/asList';
import type { Alert, AlertFields } from './alertTypes';

const { trackEdit, fetchFresh } = createEditTracker();

export const alertsApi = {
  fetchAlerts: () => fetchFresh(() => asList(apiClient.get<Alert[]>('/alerts'))),
  fetchAlert: (id: string) => apiClient.get<Alert>(apiPath`/alerts/${id}`),
  createAlert: (alert: AlertFields) => trackEdit(apiClient.post<Alert>('/alerts', alert)),
  editAlert: async (id: string, alert: AlertFields): Promise<Alert> => {
    const saved = await trackEdit(apiClient.put<Alert | undefined>(apiPath`/alerts/${id}`, alert));
    // Later spreads win, so saved fields replace the sent ones. If the service answers without a
    // body, the id and the sent fields still make a full alert.
    return { id, ...alert, ...saved };
  },
  deleteAlert: (id: string) => trackEdit(apiClient.delete(apiPath`/alerts/${id}`)),
};
