import type { RootOptions } from 'react-dom/client';
import { AppConfig } from '../../core/config';
import { logError } from '../../core/log';

/** Without `CRASH_DSN`, errors are not reported and the module isn't loaded. */
const reporter = AppConfig.CRASH_DSN ? import('./crashReports') : null;
reporter?.catch(() => {});

export const reportFailure = (error: unknown, componentStack?: string) =>
  void reporter?.then(({ reportCrash }) => reportCrash(error, componentStack)).catch(() => {});

export const renderErrors: RootOptions = {
  onUncaughtError(error, { componentStack }) {
    console.warn('Uncaught error', error, componentStack);
    reportFailure(error, componentStack);
  },
  onCaughtError(error, { componentStack }) {
    logError('A part of the page could not be drawn:', error);
    reportFailure(error, componentStack);
  },
  onRecoverableError: (error, { componentStack }) => reportFailure(error, componentStack),
};
