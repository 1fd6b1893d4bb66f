import { assertSession, currentSession } from '../service/session';

const lastTasks = new Map<string, Promise<unknown>>();

/**
 * Tasks with the same key run one after another; a failure does not stop the next. A task with several keys waits for
 * the tasks of each. If the session changes, tasks that are still waiting don't run.
 */
export function inOrder<T>(keys: string | readonly string[], task: () => Promise<T>): Promise<T> {
  const all = [keys].flat();
  const session = currentSession();
  const run = Promise.allSettled(all.map(key => lastTasks.get(key))).then(() => {
    assertSession(session);
    return task();
  });
  for (const key of all) lastTasks.set(key, run);
  const forget = () => {
    for (const key of all) if (lastTasks.get(key) === run) lastTasks.delete(key);
  };
  run.then(forget, forget);
  return run;
}

/** Whether a task with this key runs or waits. */
export const isBusy = (key: string) => lastTasks.has(key);
