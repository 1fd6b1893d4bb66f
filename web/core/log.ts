import { ApiError } from './service/apiError';

/** The log file and the crash reporter copy the console. So this never logs request bodies or tokens. */
export function logError(sentence: string, error: unknown): void {
  if (!isAborted(error)) console.error(sentence, describe(error));
}

/** The caller has aborted the request, or the session has ended. */
const isAborted = (error: unknown) =>
  typeof error === 'object' && error !== null && 'name' in error && error.name === 'AbortError';

function describe(error: unknown): unknown {
  if (error instanceof ApiError) {
    return `${error.method} ${error.path} ${error.status ?? '(no answer)'}: ${error.message}`;
  }
  if (error instanceof Error) return error;
  // Anything can be thrown, not only an `Error`.
  if (typeof error === 'object' && error && 'message' in error) return String(error.message);
  return typeof error === 'string' ? error : 'Unknown error';
}

type ReportedUser = { id?: string; email?: string; username?: string };

let reportedUser: ReportedUser | null = null;
let notifyReporter: (user: ReportedUser | null) => void = () => {};

/** Who crash reports are about; null after a sign-out. */
export function setReportedUser(user: ReportedUser | null): void {
  reportedUser = user;
  notifyReporter(user);
}

/** The crash reporter is loaded late: `notify` is called at once, and then after every change. */
export function setUserReporter(notify: (user: ReportedUser | null) => void): void {
  notifyReporter = notify;
  notify(reportedUser);
}
