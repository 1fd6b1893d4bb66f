// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from 'vitest';
import { isOffline, isOutage, startServiceWatch, trackRequest } from './network';

const CASES = [
  { outage: 'refuses all connections', answer: () => Promise.reject(new TypeError('Failed to fetch')) },
  {
    outage: 'never responds',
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
