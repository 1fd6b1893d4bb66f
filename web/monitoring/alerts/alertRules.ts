import type { AlertFields } from '../../core/alerts/alertTypes';
import { AppConfig } from '../../core/config';

/** As they stand in the form. Without Slack there is no field for its webhooks. */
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
  // A webhook is a secret: the service keeps none that the alert doesn't use.
  slackHooks: channels.includes('slack') ? splitHooks(slackHooks) : [],
});

/** Texts of "alerts" by the service's number. */
export const SHORT_DAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'];

/** As a week begins here. */
export const DAYS = [
  { value: 1, textKey: 'Monday' },
  { value: 2, textKey: 'Tuesday' },
  { value: 3, textKey: 'Wednesday' },
  { value: 4, textKey: 'Thursday' },
  { value: 5, textKey: 'Friday' },
  { value: 6, textKey: 'Saturday' },
  { value: 0, textKey: 'Sunday' },
];
