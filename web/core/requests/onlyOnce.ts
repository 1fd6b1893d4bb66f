import { currentSession } from '../service/session';

const running = new Set<string>();

/** Whoever waits for a slow service presses again, and wants one all the same. What is under way is not begun anew. */
export async function onlyOnce<T>(what: string, task: () => Promise<T>): Promise<T | undefined> {
  const key = `${currentSession()} ${what}`;
  if (running.has(key)) return undefined;
  running.add(key);
  try {
    return await task();
  } finally {
    running.delete(key);
  }
}
