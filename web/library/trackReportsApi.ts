/*
 * Reads the list of report types from the server, unwrapped from its response object, and posts
 * reports about tracks.
 */
import { apiClient } from '../core/service/apiClient';

export type TrackReport = { trackId: string; reportType: string; reason?: string };

export const trackReportsApi = {
  async getReportTypes() {
    const { reportTypes } = await apiClient.get<{ reportTypes: string[] }>('/track-reports/types');
    return reportTypes;
  },
  reportTrack: (report: TrackReport) => apiClient.post('/track-reports', report),
};
