import { apiClient } from '../apiClient';
import { apiPath } from '../apiPath';
import type { Alert, AlertFields } from './alertTypes';

export const alertsApi = {
  fetchAlerts: () => apiClient.get<Alert[]>('/alerts'),
  fetchAlert: (id: string) => apiClient.get<Alert>(apiPath`/alerts/${id}`),
  createAlert: (alert: AlertFields) => apiClient.post<Alert>('/alerts', alert),
  editAlert: (id: string, alert: AlertFields) => apiClient.put<Alert>(apiPath`/alerts/${id}`, alert),
  deleteAlert: (id: string) => apiClient.delete(apiPath`/alerts/${id}`),
};
