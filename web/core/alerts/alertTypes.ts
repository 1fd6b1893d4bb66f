/*
 * Separates the editable fields of an alert from the saved alert, which adds an id, and shapes the
 * state that the alerts slice keeps.
 */
import type { Loads } from '../store/followLoad';

export type AlertType = 'stop-playing-zones';
export type AlertChannel = 'email' | 'slack';

export type AlertFields = {
  type: AlertType;
  channels: AlertChannel[];
  daysOfWeek: number[]; // 0 = Sunday
  slackHooks: string[];
};

export type Alert = AlertFields & { id: string };

export type AlertsState = {
  alerts: Alert[];
  currentAlert: Partial<Alert> | null; // {} while the user creates an alert
  loading: boolean;
  operationLoading: boolean;
  loads: Loads<'alerts'>;
};
