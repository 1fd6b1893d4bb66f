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

export type ListStatus = 'filled' | 'empty' | 'waiting' | 'failed';

type LoadedLists<Name extends string> = Record<Name, readonly unknown[]> & {
  running: RunningLoads<Name>;
  results: LoadResults<Name>;
};

/** What a screen can show of a list. One that is merely renewed does not wait. */
export function listStatus<Name extends string>(state: LoadedLists<Name>, name: Name): ListStatus {
  if (state[name].length > 0) return 'filled';
  const result = state.results[name];
  if (result === 'loaded') return 'empty';
  return result === 'failed' && !state.running[name] ? 'failed' : 'waiting';
}

type OwnedList = { held: readonly unknown[]; running: string | null; ownerUserId: string | null };

/** Pages ask freely for lists of a user: one that is held or on its way is not asked for again. */
export const needsLoad = ({ held, running, ownerUserId }: OwnedList, userId: string | null, force = false) =>
  !running && (force || held.length === 0 || (ownerUserId !== null && !isSameOwnerId(ownerUserId, userId)));
