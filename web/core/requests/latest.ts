import { currentSession } from '../service/session';

const latestRuns = new Map<string, number>();

/**
 * Marks the newest question of a group. The function it gives says whether an answer is still
 * wanted: no later start in the group, and the same session.
 */
export function startLatest(group: string): () => boolean {
  const session = currentSession();
  const run = (latestRuns.get(group) ?? 0) + 1;
  latestRuns.set(group, run);
  return () => latestRuns.get(group) === run && currentSession() === session;
}

/**
 * Of all presses that begin music or end it the newest counts. Whatever one of them waits for, a zone, say, or a copy:
 * it goes on only if this still says so.
 */
export const startPress = () => startLatest('press for music');
