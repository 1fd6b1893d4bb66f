import { followEdits } from '../requests/followEdits';
import { apiClient } from '../service/apiClient';
import { apiPath } from '../service/apiPath';
import { asList } from '../service/asList';
import type { Alert, AlertFields } from './alertTypes';

const { edit, afterEdits } = followEdits();

export const alertsApi = {
  fetchAlerts: () => afterEdits(() => asList(apiClient.get<Alert[]>('/alerts'))),
  fetchAlert: (id: string) => apiClient.get<Alert>(apiPath`/alerts/${id}`),
  createAlert: (alert: AlertFields) => edit(apiClient.post<Alert>('/alerts', alert)),
  editAlert: async (id: string, alert: AlertFields): Promise<Alert> => {
    const saved = await edit(apiClient.put<Alert | undefined>(apiPath`/alerts/${id}`, alert));
    return { id, ...alert, ...saved };
  },
  deleteAlert: (id: string) => edit(apiClient.delete(apiPath`/alerts/${id}`)),
};
