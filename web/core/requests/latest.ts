import { currentSession } from '../service/session';

const latestRuns = new Map<string, number>();

/** Says whether the newest question of a group is still the same: no later start there, and the same session. */
function watchLatest(group: string): () => boolean {
  const session = currentSession();
  const run = latestRuns.get(group);
  return () => latestRuns.get(group) === run && currentSession() === session;
}

/** Marks the newest question of a group. The function it gives says whether an answer is still wanted. */
export function startLatest(group: string): () => boolean {
  latestRuns.set(group, (latestRuns.get(group) ?? 0) + 1);
  return watchLatest(group);
}

const PRESS = 'press for music';
const ASIDE = 'music beside what was chosen';

/**
 * Of all presses that begin music or end it the newest counts. Whatever one of them waits for, a zone, say, or a copy:
 * it goes on only if this still says so.
 */
export const startPress = () => startLatest(PRESS);

/** For what only goes on with an earlier press. */
export const watchPress = () => watchLatest(PRESS);

/** A preview or an entry of the queue begins: music that is still on its way follows it. */
export const startAside = () => startLatest(ASIDE);
export const watchAside = () => watchLatest(ASIDE);
