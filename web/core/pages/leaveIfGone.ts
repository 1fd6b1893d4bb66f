import { getErrorStatus } from '../service/apiError';
import { pageHistory } from './pageHistory';
import { ROUTES } from './routes';

/** Without a network there is only what lies on disk, and this item does not. */
export class NotOnDiskError extends Error {}

/** The item was deleted, or is nobody's business here any more. */
export const isGone = (error: unknown) => [403, 404].includes(getErrorStatus(error) ?? 0);

/** What somebody else has deleted a moment before counts as deleted. */
export async function allowGone(deletion: Promise<unknown>): Promise<void> {
  try {
    await deletion;
  } catch (error) {
    if (getErrorStatus(error) !== 404) throw error;
  }
}

/**
 * The page of an item that is gone, or nobody's business here, gives way to the home page. After any other
 * failure it stays and offers another try.
 */
export function leaveIfGone(error: unknown): void {
  if (isGone(error) || error instanceof NotOnDiskError) pageHistory.replace(ROUTES.HOME);
}
