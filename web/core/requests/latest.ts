import { currentSession } from '../service/session';

const latestRuns = new Map<string, number>();

/** Marks the newest request of a group. The returned function tells whether its response is still wanted. */
export function startLatest(group: string): () => boolean {
  const session = currentSession();
  const run = (latestRuns.get(group) ?? 0) + 1;
  latestRuns.set(group, run);
  return () => latestRuns.get(group) === run && currentSession() === session;
}
