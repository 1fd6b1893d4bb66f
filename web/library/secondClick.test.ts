// @vitest-environment happy-dom
import { fireEvent } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { onSecondClick } from './secondClick';

// The time limits of `onSecondClick` run on these timers, so the tests move them by hand.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const press = (...types: string[]) =>
  types.forEach(type => fireEvent(document.body, new MouseEvent(type, { bubbles: true, cancelable: true })));
const DOWN = ['pointerdown', 'mousedown'];
const UP = ['pointerup', 'mouseup'];

it.each([
  { what: 'a second click', wait: 200, events: [...DOWN, ...UP, 'click', 'dblclick'], works: 1, arrived: 0 },
  {
    what: 'a press on an element that is removed',
    wait: 200,
    events: [...DOWN, ...UP],
    works: 1,
    arrived: 0,
  },
  { what: 'a click that comes later', wait: 400, events: [...DOWN, ...UP, 'click'], works: 0, arrived: 1 },
])('$what: does its work $works times', ({ wait, events, works, arrived }) => {
  const work = vi.fn();
  const reach = vi.fn();
  // This listener only hears a click that `onSecondClick` has let through, as that one listens
  // earlier, in the capture phase of the window.
  document.body.addEventListener('click', reach);
  onSecondClick(work);
  // After 200 ms the limit of 300 ms is still open; after 400 ms the listeners are gone.
  vi.advanceTimersByTime(wait);
  press(...events);
  expect([work, reach].map(each => each.mock.calls.length)).toEqual([works, arrived]);

  // Later clicks work as usual.
  vi.advanceTimersByTime(100);
  // The 100 ms outlast the 50 ms that remain after a release.
  press(...DOWN, ...UP, 'click');
  expect([work, reach].map(each => each.mock.calls.length)).toEqual([works, arrived + 1]);
  document.body.removeEventListener('click', reach);
});

it('ignores clicks outside of the given element', () => {
  const work = vi.fn();
  onSecondClick(work, document.createElement('div'));
  // The first `pointerdown` lands on the body, outside the `div`, and ends the wait without any
  // work.
  press(...DOWN, ...UP, 'click');
  expect(work).not.toHaveBeenCalled();
});
