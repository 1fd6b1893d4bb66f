import { currentSession } from '../service/session';

const runs = new Map<string, Promise<unknown>>();

/** Returns the pending promise if this session already runs a task with this name, for example after a second click. */
export function shareRun<T>(name: string, task: () => Promise<T>): Promise<T> {
  const key = `${currentSession()} ${name}`;
  const shared = runs.get(key) as Promise<T> | undefined;
  if (shared) return shared;
  const run = task().finally(() => runs.delete(key));
  runs.set(key, run);
  return run;
}
