// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { useDelayedContent } from './delayedContent';

// Puts back the real clock even if an expectation has failed, so that later tests don't run on
// fake time.
afterEach(() => vi.useRealTimers());

it('shows the content after one second, also when one of two loading rows finishes earlier', () => {
  vi.useFakeTimers();
  const { result } = renderHook(useDelayedContent);
  const releases: (() => void)[] = [];
  act(() => void releases.push(result.current.delay(), result.current.delay()));
  act(() => vi.advanceTimersByTime(900));
  // One row still loads, so the new timer gets the remaining 1000 - 900 = 100 ms: 99 are too few.
  act(() => releases[0]?.());
  act(() => vi.advanceTimersByTime(99));
  expect(result.current.isShown).toBe(false);
  act(() => vi.advanceTimersByTime(1));
  expect(result.current.isShown).toBe(true);
});
