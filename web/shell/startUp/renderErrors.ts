import type { RootOptions } from 'react-dom/client';
import { AppConfig } from '../../core/config';
import { logError } from '../../core/log';

/** Without its setting nothing is reported and nothing fetched. */
const reporter = AppConfig.CRASH_DSN ? import('./crashReports') : null;
reporter?.catch(() => {});

export const reportFailure = (error: unknown, componentStack?: string) =>
  void reporter?.then(({ reportCrash }) => reportCrash(error, componentStack)).catch(() => {});

/** What the page's root does with errors of its components. */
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
