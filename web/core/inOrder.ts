const lastTasks = new Map<string, Promise<unknown>>();

/**
 * Tasks with the same key run one after another; a failure does not stop the next. A task with several
 * keys waits for its turn with each of them.
 */
export function inOrder<T>(keys: string | readonly string[], task: () => Promise<T>): Promise<T> {
  const all = [keys].flat();
  const run = Promise.allSettled(all.map(key => lastTasks.get(key))).then(task);
  for (const key of all) lastTasks.set(key, run);
  const forget = () => {
    for (const key of all) if (lastTasks.get(key) === run) lastTasks.delete(key);
  };
  run.then(forget, forget);
  return run;
}
