import type { AlertFields } from '../../core/alerts/alertTypes';
import { AppConfig } from '../../core/config';

/** `slackHooks`: one webhook per line; `undefined` without the channel "slack", because its field is missing then. */
export type AlertFormValues = Omit<AlertFields, 'slackHooks'> & { slackHooks?: string };

export const HOOK_EXAMPLE = `${AppConfig.SLACK_HOOKS_URL}T00000000/B00000000/XXXXXXXX`;

export const splitHooks = (text = ''): string[] =>
  text
    .split(/\r?\n/)
    .map(line => line.trim())
    .filter(line => line !== '');

export const areSlackHooks = (text: string) =>
  splitHooks(text).every(line => line.startsWith(AppConfig.SLACK_HOOKS_URL));

export const toAlertFields = ({ type, channels, daysOfWeek, slackHooks }: AlertFormValues): AlertFields => ({
  type,
  channels,
  daysOfWeek,
  // Webhooks are secrets, so the service only gets those that are in use.
  slackHooks: channels.includes('slack') ? splitHooks(slackHooks) : [],
});

/** Text keys of the namespace "alerts"; the index is the number of the day at the service. */
export const SHORT_DAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

export const DAYS = [
  { value: 1, textKey: 'Monday' },
  { value: 2, textKey: 'Tuesday' },
  { value: 3, textKey: 'Wednesday' },
  { value: 4, textKey: 'Thursday' },
  { value: 5, textKey: 'Friday' },
  { value: 6, textKey: 'Saturday' },
  { value: 0, textKey: 'Sunday' },
];
