import { currentSession } from '../service/session';

const runs = new Map<string, Promise<unknown>>();

/**
 * Whoever asks for what is under way already shares its outcome, such as somebody who presses again because the service
 * is slow. The next user begins anew. A key stands for one kind of outcome.
 */
export function shareRun<T>(name: string, task: () => Promise<T>): Promise<T> {
  const key = `${currentSession()} ${name}`;
  const shared = runs.get(key) as Promise<T> | undefined;
  if (shared) return shared;
  const run = task().finally(() => runs.delete(key));
  runs.set(key, run);
  return run;
}
