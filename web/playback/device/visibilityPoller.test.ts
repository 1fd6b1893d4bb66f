// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { createVisibilityPoller } from './visibilityPoller';

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

// Three polls in two seconds are those at 0, 1000 and 2000 ms. Without a mini player the hidden
// page doesn't run even the first.
it.each([
  { open: 'no mini player', polls: 0 },
  { open: 'the mini player of the desktop application', miniPlayer: { isOpen: async () => true }, polls: 3 },
  { open: 'a picture-in-picture window', documentPictureInPicture: { window: {} }, polls: 3 },
])('a hidden page with $open polls $polls times in two seconds', async ({ polls, ...globals }) => {
  vi.useFakeTimers();
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden');
  // Each row brings its own globals. The page is hidden throughout, so they alone decide whether
  // the task runs.
  for (const [name, value] of Object.entries(globals)) vi.stubGlobal(name, value);
  const task = vi.fn(async () => {});
  const stop = createVisibilityPoller(task, 1_000);
  await vi.advanceTimersByTimeAsync(2_000);
  stop();
  expect(task).toHaveBeenCalledTimes(polls);
});
