import { ApiError } from './service/apiError';

/** Writes to the console, which the log file and the crash reporter copy: never a request or a token. */
export function logError(sentence: string, error: unknown): void {
  if (!isAborted(error)) console.error(sentence, describe(error));
}

/** Given up by its caller or by the end of its session. */
const isAborted = (error: unknown) =>
  typeof error === 'object' && error !== null && 'name' in error && error.name === 'AbortError';

function describe(error: unknown): unknown {
  if (error instanceof ApiError) {
    return `${error.method} ${error.path} ${error.status ?? '(no answer)'}: ${error.message}`;
  }
  if (error instanceof Error) return error;
  // Not everybody throws an error.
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

/** The crash reporter is loaded late: it hears at once who is signed in, then of every change. */
export function setUserReporter(notify: (user: ReportedUser | null) => void): void {
  notifyReporter = notify;
  notify(reportedUser);
}
