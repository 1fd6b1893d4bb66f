import { ApiError } from '../../core/service/apiError';

type Named = { id: string; name: string };

/** The zones that play an item and the schedules that name it: it can't be deleted then. */
export type Usage = { zones: Named[]; schedules: Named[] };

/** Null when a deletion failed for another reason. */
export function readUsage(error: unknown): Usage | null {
  if (!(error instanceof ApiError) || error.code !== 'IN_USE') return null;
  // The code came with them, and the service's contract says the rest.
  const { zones = [], schedules = [] } = error.data as Partial<Usage>;
  return { zones, schedules };
}
