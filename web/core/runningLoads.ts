import { isSameOwnerId } from './isSameOwnerId';

/** By list: the request whose answer is awaited. Forgetting it (another user signed in) drops the answer. */
export type RunningLoads<Name extends string> = Record<Name, string | null>;

/** By list: how its last load ended. Tells an empty list from one that is still to come or that failed. */
export type LoadResults<Name extends string> = Partial<Record<Name, 'loaded' | 'failed'>>;

export type LoadOutcome = { meta: { requestId: string; requestStatus?: 'fulfilled' | 'rejected' } };

/** Whether this outcome is the awaited one; the load is over then. */
export function settleLoad<Name extends string>(
  running: Partial<RunningLoads<Name>>,
  name: Name,
  { meta }: LoadOutcome,
  results: LoadResults<Name> = {},
) {
  if (running[name] !== meta.requestId) return false;
  running[name] = null;
  results[name] = meta.requestStatus === 'rejected' ? 'failed' : 'loaded';
  return true;
}

type OwnedList = { held: readonly unknown[]; running: string | null; ownerUserId: string | null };

/** Pages ask freely for lists of a user: one that is held or on its way is not asked for again. */
export const needsLoad = ({ held, running, ownerUserId }: OwnedList, userId: string | null, force = false) =>
  !running && (force || held.length === 0 || (ownerUserId !== null && !isSameOwnerId(ownerUserId, userId)));
