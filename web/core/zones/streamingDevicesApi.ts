import { apiClient } from '../service/apiClient';
import { apiPath } from '../service/apiPath';
import type { StreamingDevice } from './zoneTypes';

export const streamingDevicesApi = {
  getStreamDevice: (id: string) => apiClient.get<StreamingDevice>(apiPath`/streaming-devices/${id}`),
  /** All devices of the account, linked to a zone or not. */
  getStreamingDevices: () => apiClient.get<StreamingDevice[]>('/streaming-devices'),
};
