// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { ImportJobStatus } from '../../core/playlists/playlistTypes';
import { createTestStore, refuse } from '../../core/store/testStore';
import { announceImportJob } from './importJobs';
import { watchImportJobs } from './watchImportJobs';

/**
 * Holds the stop function of the latest watcher, so that `afterEach` can end it even if a test
 * fails halfway.
 */
let stop = () => {};

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  // Comes before the real timers return, because the watcher's interval belongs to the fake ones.
  stop();
  vi.useRealTimers();
});

const job = (id: string, status: ImportJobStatus) => ({ id, status, source: 'spotify' });
/**
 * The async variant lets promises settle between timers; each poll awaits a response.
 */
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

async function watch(answer: () => unknown) {
  const { sentTo } = createTestStore({ answers: { 'GET /playlists/p1/imports': answer } });
  const report = { onJobs: vi.fn(), onProgress: vi.fn(), onDone: vi.fn() };
  stop = watchImportJobs('p1', report);
  await pass(0);
  return { ...report, countLooks: () => sentTo('GET /playlists/p1/imports').length };
}

it('polls while an import is running, and reports once that it is done', async () => {
  let status: ImportJobStatus = 'done';
  const { onProgress, onDone, countLooks } = await watch(() => [job('a', status)]);
  await pass(60);
  // A job that was done at the first look starts no polling and is not reported as news.
  expect([countLooks(), onDone.mock.calls.length]).toEqual([1, 0]);

  status = 'rate_limited';
  announceImportJob('p2');
  announceImportJob('p1');
  await pass(12);
  // One look at the start, one for the event of p1 and four polls at 3, 6, 9 and 12 seconds make
  // 6. The event of p2 adds none. Progress is reported with the first and the fourth poll.
  expect([countLooks(), onProgress.mock.calls.length]).toEqual([6, 2]);

  status = 'done';
  await pass(60);
  // The poll at 15 seconds sees the end, reports it and stops the polling, so the other 45 seconds
  // add no look.
  expect([countLooks(), onDone.mock.calls.length]).toEqual([7, 1]);

  stop();
  announceImportJob('p1');
  expect(countLooks()).toBe(7);
});

it('reports the end of an import although each response takes longer than the time between polls', async () => {
  let status: ImportJobStatus = 'processing';
  const { onDone } = await watch(async () => {
    // Read before the delay, so each answer is 5 seconds old when it arrives, and a newer poll is
    // already under way.
    const jobs = [job('a', status)];
    await new Promise(resolve => setTimeout(resolve, 5_000));
    return jobs;
  });
  await pass(20);
  status = 'done';
  await pass(20);
  expect(onDone).toHaveBeenCalledOnce();
});

it('shows a running import although the first request for it fails', async () => {
  const responses = [refuse(503)];
  const { onJobs } = await watch(() => responses.shift() ?? [job('a', 'processing')]);
  // Less than the time between polls, so the jobs must come from the retry.
  await pass(1);
  expect(onJobs).toHaveBeenCalledWith([job('a', 'processing')]);
});

// Without ids the running job is followed by its place from the end: 0 - 2 = -2, which is the
// failed job in the later list, not the done one at -1.
it.each([
  {
    what: 'with ids',
    before: [job('b', 'processing'), job('a', 'done')],
    after: [job('b', 'failed'), job('a', 'done')],
  },
  {
    what: 'without ids',
    before: [{ status: 'processing' }, { status: 'done' }],
    after: [{ status: 'failed' }, { status: 'done' }],
  },
])('does not report an older import if the running one fails: jobs $what', async ({ before, after }) => {
  let jobs: object[] = before;
  const { onJobs, onDone } = await watch(() => jobs);
  jobs = after;
  await pass(3);
  expect(onJobs).toHaveBeenLastCalledWith(after);
  expect(onDone).not.toHaveBeenCalled();
});

it('ignores stale responses, and keeps the last jobs after an error', async () => {
  const answers: ((jobs: unknown) => void)[] = [];
  const { onJobs, onDone } = await watch(() => new Promise(resolve => answers.push(resolve)));
  announceImportJob('p1');
  announceImportJob('p1');
  await pass(0);
  // The third and newest request answers first. The second answer is then older than what is shown
  // and is dropped, and the refused first one changes nothing.
  answers[2]?.([job('a', 'done')]);
  await pass(0);
  answers[1]?.([job('a', 'processing')]);
  answers[0]?.(refuse(500));
  await pass(9);
  expect(onJobs.mock.calls).toEqual([[[job('a', 'done')]]]);
  expect(onDone).not.toHaveBeenCalled();
});
