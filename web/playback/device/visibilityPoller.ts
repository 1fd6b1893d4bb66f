const isPageVisible = () => !globalThis.document || document.visibilityState === 'visible';

/** The mini player shows the music while the page is hidden. */
const isMiniPlayerOpen = async () =>
  Boolean(window.documentPictureInPicture?.window) || (await window.miniPlayer?.isOpen()) === true;

type Task = (isActive: () => boolean) => Promise<unknown>;

/**
 * Runs the task now and after each interval, but only while the page or its mini player is visible. Polling ends when
 * the task resolves to false. Returns the function that stops it.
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
    if (isStopped || isRunning) return;
    isRunning = true;
    // The page may have been shown again while the host was asked.
    const isSeen = isPageVisible() || (await isMiniPlayerOpen()) || isPageVisible();
    const answer = isSeen && !isStopped ? await task(isActive).catch(() => undefined) : undefined;
    isRunning = false;
    if (answer === false) stop();
    else if (!isStopped && isSeen) timer = setTimeout(poll, intervalMs);
  }

  globalThis.document?.addEventListener('visibilitychange', poll);
  void poll();
  return stop;
}
