import {
  addIntegration,
  captureException,
  getClient,
  init,
  replayIntegration,
  setTag,
  setUser,
} from '@sentry/react';
import { AppConfig, isDesktopApp, isInstalledWebApp } from '../../core/config';
import { setUserReporter } from '../../core/log';
import { withoutSecrets } from './addresses';
import { scheduleWhenIdle } from '../../core/scheduleWhenIdle';

/** Parts of header and parameter names that may contain IP addresses or credentials. */
const PRIVATE = [
  'forwarded',
  '-ip',
  'remote-',
  'via',
  '-user',
  'authorization',
  'cookie',
  'token',
  'key',
  'secret',
  'password',
  'account-auth',
];

const IGNORED = [
  'ResizeObserver loop limit exceeded',
  'ResizeObserver loop completed with undelivered notifications',
  "TypeError: undefined is not an object (evaluating 'window.__firefox__.reader')",
  "ReferenceError: Can't find variable: __firefox__",
];

/** Removes session tokens from all URLs in a report, which consists of plain data. */
function clean<T>(value: T): T;
function clean(value: unknown): unknown {
  if (typeof value === 'string') return withoutSecrets(value);
  if (Array.isArray(value)) return value.map(clean);
  if (typeof value !== 'object' || value === null || Object.getPrototypeOf(value) !== Object.prototype)
    return value;
  return Object.fromEntries(Object.entries(value).map(([name, part]) => [name, clean(part)]));
}

init({
  dsn: AppConfig.CRASH_DSN,
  environment: 'production',
  ignoreErrors: IGNORED,
  replaysSessionSampleRate: 0.1,
  replaysOnErrorSampleRate: 1,
  dataCollection: {
    userInfo: false,
    cookies: false,
    httpHeaders: { request: { deny: PRIVATE }, response: { deny: PRIVATE } },
    httpBodies: [],
    urlQueryParams: { deny: PRIVATE },
    genAI: { inputs: false, outputs: false },
    databaseQueryData: false,
    graphQL: { document: false, variables: false },
  },
});
getClient()?.addEventProcessor(event => ({
  ...event,
  ...clean({ ...event, sdkProcessingMetadata: undefined }),
}));
setTag(AppConfig.DESKTOP_TAG, String(isDesktopApp()));
setTag('is_pwa', String(isInstalledWebApp()));
setUserReporter(setUser);

// Session Replay starts when the browser is idle: it takes time, and only helps with later errors.
scheduleWhenIdle(() => addIntegration(replayIntegration({ beforeAddRecordingEvent: event => clean(event) })));

export const reportCrash = (error: unknown, componentStack?: string | null) =>
  captureException(error, componentStack ? { contexts: { react: { componentStack } } } : undefined);
