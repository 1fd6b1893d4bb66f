// @vitest-environment happy-dom
import { act, cleanup, render } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { acquireGlobalLoading } from './loading';
import { SpinnerOverlay } from './SpinnerOverlay';

const overlay = () => document.querySelector('.spinner-overlay');
/**
 * The leaving overlay is still in the document, so only its class tells it from a visible one.
 */
const state = () =>
  overlay() ? (overlay()?.matches('.spinner-overlay--leaving') ? 'leaving' : 'visible') : 'hidden';
/**
 * React applies the state and runs effects when `act` ends. A timer that such an effect starts
 * therefore counts from the end of the step.
 */
const wait = (ms: number) => act(() => void vi.advanceTimersByTime(ms));

function load() {
  let release = () => {};
  act(() => void (release = acquireGlobalLoading()));
  return () => act(release);
}

beforeEach(() => {
  vi.useFakeTimers();
  render(<SpinnerOverlay />);
});

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

// After 100 ms the decision falls at 250, early enough to hide at once. After 3000 it falls at
// 3150, so the overlay waits for 4000 and then fades for 400. After 10,000 only the delay of 150
// comes before the fade.
it.each([
  {
    held: 100,
    steps: [
      [149, 'visible'],
      [1, 'hidden'],
    ],
  },
  {
    held: 3000,
    steps: [
      [990, 'visible'],
      [20, 'leaving'],
      [400, 'hidden'],
    ],
  },
  {
    held: 10_000,
    steps: [
      [149, 'visible'],
      [1, 'leaving'],
      [400, 'hidden'],
    ],
  },
] as const)('disappears in the expected steps after $held ms of loading', ({ held, steps }) => {
  const release = load();
  wait(held);
  release();
  for (const [ms, expected] of steps) {
    wait(ms);
    expect(state()).toBe(expected);
  }
});

it('stays until the last loader is done', () => {
  const releases = [load(), load()];
  // The count drops from 2 to 1, so nothing starts to hide.
  releases[0]?.();
  wait(1000);
  expect(state()).toBe('visible');
  releases[1]?.();
  wait(150);
  expect(state()).toBe('hidden');
});

it('becomes visible again while fading out, without restarting the logo', () => {
  const release = load();
  wait(5000);
  release();
  wait(200);
  expect(state()).toBe('leaving');
  const again = load();
  expect(state()).toBe('visible');
  // The wordmark exists only in the last phase of the logo. A remounted logo would be spinning
  // again, without it.
  expect(document.querySelector('.spinner__wordmark')).not.toBeNull();
  again();
  wait(600);
});
