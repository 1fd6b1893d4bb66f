const lastTasks = new Map<string, Promise<unknown>>();

/** Tasks with the same key run one after another; a failure does not stop the next. */
export function inOrder<T>(key: string, task: () => Promise<T>): Promise<T> {
  const before = lastTasks.get(key) ?? Promise.resolve();
  const run = before.then(task, task);
  lastTasks.set(key, run);
  const forget = () => {
    if (lastTasks.get(key) === run) lastTasks.delete(key);
  };
  run.then(forget, forget);
  return run;
}
