// @vitest-environment happy-dom
import { act, cleanup, render } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { AnimatedList } from './AnimatedList';

// Fake timers and the stubbed `matchMedia` are global, so they would carry over into later tests.
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('keeps a removed item in its place until its animation has ended, unless it returns', () => {
  vi.useFakeTimers();
  // Reports reduced motion, so no animation starts and only the timer removes items.
  vi.stubGlobal('matchMedia', () => ({ matches: true }));
  const list = (items: string[]) => (
    <AnimatedList items={items} getKey={item => item} renderItem={item => <b>{item}</b>} />
  );
  const { container, rerender } = render(list(['bar', 'hotel', 'spa']));
  const read = () =>
    [...container.querySelectorAll('.animated-list__item')].map(
      each => `${each.textContent}${each.hasAttribute('inert') ? ' leaves' : ''}`,
    );
  // 'bar' and 'hotel' go back to their old positions, 0 and 1, in front of the new list.
  rerender(list(['spa', 'gym']));
  expect(read()).toEqual(['bar leaves', 'hotel leaves', 'spa', 'gym']);
  // 300 ms is short of the 360 ms exit, so 'hotel' returns in time. The next 60 ms complete the
  // exit of 'bar'.
  act(() => vi.advanceTimersByTime(300));
  rerender(list(['spa', 'gym', 'hotel']));
  act(() => vi.advanceTimersByTime(60));
  expect(read()).toEqual(['spa', 'gym', 'hotel']);
  act(() => vi.advanceTimersByTime(1000));
  expect(read()).toEqual(['spa', 'gym', 'hotel']);
});
