// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { useHeldBack } from './holdBack';

// Puts back the real clock even if an expectation has failed, so that later tests don't run on
// fake time.
afterEach(() => vi.useRealTimers());

it('shows the rest after a second, also when one of the rows above is ready earlier', () => {
  vi.useFakeTimers();
  const { result } = renderHook(useHeldBack);
  const releases: (() => void)[] = [];
  act(() => void releases.push(result.current.hold(), result.current.hold()));
  act(() => vi.advanceTimersByTime(900));
  // The count falls to 1, not 0, so the new timer runs for the remaining 100 ms, until 1000.
  act(() => releases[0]?.());
  act(() => vi.advanceTimersByTime(99));
  expect(result.current.isFree).toBe(false);
  act(() => vi.advanceTimersByTime(1));
  expect(result.current.isFree).toBe(true);
});
