import { getErrorStatus } from './apiError';
import { pageHistory } from './pageHistory';
import { ROUTES } from './routes';

/** Without a network there is only what lies on disk, and this item does not. */
export class NotOnDiskError extends Error {}

/**
 * The page of an item that is gone, or nobody's business here, gives way to the home page. After any other
 * failure it stays and offers another try.
 */
export function leaveIfGone(error: unknown): void {
  const status = getErrorStatus(error);
  if (status === 403 || status === 404 || error instanceof NotOnDiskError) pageHistory.replace(ROUTES.HOME);
}
