import { getErrorStatus } from '../service/apiError';
import { pageHistory } from './pageHistory';
import { ROUTES } from './routes';

/** Thrown offline, for an item that isn't downloaded. */
export class NotOnDiskError extends Error {}

/** The item was deleted, or the user may no longer see it. */
export const isGone = (error: unknown) => [403, 404].includes(getErrorStatus(error) ?? 0);

/** Ignores a 404: another user has deleted the item a moment earlier. */
export async function allowGone(deletion: Promise<unknown>): Promise<void> {
  try {
    await deletion;
  } catch (error) {
    if (getErrorStatus(error) !== 404) throw error;
  }
}

/**
 * For the page of an item: opens the home page if the item is gone. After other errors the page stays, and offers a
 * retry.
 */
export function leaveIfGone(error: unknown): void {
  if (isGone(error) || error instanceof NotOnDiskError) pageHistory.replace(ROUTES.HOME);
}
