export const isPageVisible = () => !globalThis.document || document.visibilityState === 'visible';

type Task = (isActive: () => boolean) => Promise<unknown>;

/**
 * Runs the task now and again after every interval, but only while somebody can see the page. A task
 * that answers false ends it for good. Gives the function that stops it.
 */
export function createVisibilityPoller(task: Task, intervalMs: number): () => void {
  let isStopped = false;
  let isRunning = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const isActive = () => !isStopped;

  const stop = () => {
    isStopped = true;
    clearTimeout(timer);
    globalThis.document?.removeEventListener('visibilitychange', poll);
  };

  async function poll() {
    clearTimeout(timer);
    if (isStopped || isRunning || !isPageVisible()) return;
    isRunning = true;
    const answer = await task(isActive).catch(() => undefined);
    isRunning = false;
    if (answer === false) stop();
    else if (!isStopped && isPageVisible()) timer = setTimeout(poll, intervalMs);
  }

  globalThis.document?.addEventListener('visibilitychange', poll);
  void poll();
  return stop;
}
