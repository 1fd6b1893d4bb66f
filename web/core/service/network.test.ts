// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { isOffline, isOutage, startServiceWatch, trackRequest } from './network';

const CASES = [
  { outage: 'refuses all connections', answer: () => Promise.reject(new TypeError('Failed to fetch')) },
  {
    outage: 'never responds',
    // Settles only through a signal. The request in `ask` passes none and stays pending, so only
    // the timer in `trackRequest` notices it, whereas a ping is aborted after `TIMEOUT_MS.ping`
    // and yields null.
    answer: (signal?: AbortSignal | null) =>
      new Promise<Response>((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason))),
  },
];

afterEach(() => vi.useRealTimers());

it.each(CASES)('is offline while the network $outage, and then online again', async ({ answer }) => {
  vi.useFakeTimers();
  let isDead = false;
  vi.stubGlobal('fetch', (_: string, { signal }: RequestInit = {}) =>
    isDead ? answer(signal) : Promise.resolve(new Response()),
  );
  const heard: string[] = [];
  const stop = new AbortController();
  // Records `isOffline()` inside the handler, to prove that the state has already changed when the
  // event fires.
  for (const name of ['online', 'offline'])
    addEventListener(name, () => heard.push(`${name} ${isOffline()}`), { signal: stop.signal });
  const stopWatch = startServiceWatch();
  const ask = () => trackRequest(fetch('/any')).catch(() => {});

  // A short interruption doesn't count as offline.
  isDead = true;
  void ask();
  isDead = false;
  await vi.advanceTimersByTimeAsync(20_000);
  expect(heard).toEqual([]);

  // With a check after 6 s, the silent network is suspected at 6 s, pinged at 7 s and found
  // offline at 13 s. `isOutage()` is called at 6.5 s, while the first probe is pending, so it must
  // wait for the result. A refused connection is already known at 1 s.
  isDead = true;
  void ask();
  await vi.advanceTimersByTimeAsync(6_500);
  const verdict = isOutage();
  await vi.advanceTimersByTimeAsync(8_500);
  expect([isOffline(), await verdict]).toEqual([true, true]);
  isDead = false;
  await vi.advanceTimersByTimeAsync(12_000);
  expect(isOffline()).toBe(false);
  expect(heard).toEqual(['offline true', 'online false']);
  stop.abort();
  stopWatch();
});

it('a late response to an earlier request does not hide an outage', async () => {
  vi.useFakeTimers();
  const failure = () => Promise.reject(new TypeError('Failed to fetch'));
  vi.stubGlobal('fetch', failure);
  const stopWatch = startServiceWatch();
  // This response arrives at 0.5 s, after the failure started the probe but before the ping at 1
  // s. Only responses during a failed ping may end the probe, so this one must not.
  void trackRequest(new Promise(resolve => setTimeout(resolve, 500, new Response())));
  trackRequest(failure()).catch(() => {});
  await vi.advanceTimersByTimeAsync(10_000);
  expect(isOffline()).toBe(true);
  stopWatch();
});

// Pings run at 1, 6, 11 and 16 s. After an earlier response, 503 counts only once 15 s have
// passed: not yet at 11 s, but at 16 s. Without one, the ping at 1 s suffices. A browser never
// suspects an outage because of a 503.
it.each([
  { where: 'the desktop app', time: 'from the start', hasWorked: false, seconds: 3, isOut: true },
  { where: 'the desktop app', time: 'for 12 s', hasWorked: true, seconds: 12, isOut: false },
  { where: 'the desktop app', time: 'for 20 s', hasWorked: true, seconds: 20, isOut: true },
  { where: 'a browser', time: 'from the start', hasWorked: false, seconds: 20, isOut: false },
])('in $where, only a proxy has responded $time: offline is $isOut', async given => {
  vi.useFakeTimers();
  vi.stubGlobal('IN_DESKTOP_ENV', given.where === 'the desktop app');
  let status = 401;
  vi.stubGlobal('fetch', () => Promise.resolve(new Response('', { status })));
  const stopWatch = startServiceWatch();
  if (given.hasWorked) await trackRequest(fetch('/any'));
  status = 503;
  await trackRequest(fetch('/any'));
  await vi.advanceTimersByTimeAsync(given.seconds * 1000);
  expect(isOffline()).toBe(given.isOut);
  status = 401;
  // Pings are 5 s apart, so one of them gets the 401, which proves that the service itself
  // responds.
  await vi.advanceTimersByTimeAsync(5_000);
  expect(isOffline()).toBe(false);
  stopWatch();
});
