import { ApiError } from '../../core/service/apiError';

type Named = { id: string; name: string };

/** The zones and schedules that use an item. While there are any, it can't be deleted. */
export type Usage = { zones: Named[]; schedules: Named[] };

/** Reads the usage from the error of a deletion; null if it failed for another reason. */
export function readUsage(error: unknown): Usage | null {
  if (!(error instanceof ApiError) || error.code !== 'IN_USE') return null;
  // Errors with this code contain both lists.
  const { zones = [], schedules = [] } = error.data as Partial<Usage>;
  return { zones, schedules };
}
