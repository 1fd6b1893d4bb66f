const running = new Set<string>();

/** Whoever waits for a slow service presses again, and wants one all the same. What is under way is not begun anew. */
export async function onlyOnce<T>(what: string, task: () => Promise<T>): Promise<T | undefined> {
  if (running.has(what)) return undefined;
  running.add(what);
  try {
    return await task();
  } finally {
    running.delete(what);
  }
}
