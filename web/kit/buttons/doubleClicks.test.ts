// @vitest-environment happy-dom
import { fireEvent } from '@testing-library/react';
import { afterAll, beforeEach, expect, it, vi } from 'vitest';
import { ignoreSecondClicks } from './doubleClicks';

// `ignoreSecondClicks` runs at once, while the file loads, so its listeners cover all tests; only
// the function it returns, which removes them, waits for the end.
afterAll(ignoreSecondClicks(window));
const calls: string[] = [];

beforeEach(() => {
  // Emptied in place, because the listeners push to this same array.
  calls.length = 0;
  document.body.innerHTML = `
    <div><button>Play</button><input type="checkbox"><button data-each-click>Next</button></div>`;
  // Matches come in document order, the div first; the checkbox is not among them.
  const [row, play, next] = document.querySelectorAll('div, button');
  row?.addEventListener('dblclick', () => calls.push('row'));
  play?.addEventListener('click', () => calls.push('play'));
  next?.addEventListener('click', () => calls.push('next'));
});

/** Clicks with these pauses in between (ms). `detail` counts the clicks, as in browsers. */
function click(selector: string, ...pauses: number[]) {
  const target = document.querySelector(selector);
  if (!target) throw new Error(selector);
  let now = performance.now();
  // The code under test compares the time stamps of events, so the clock is moved by hand instead
  // of waiting.
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  for (const [index, pause] of [0, ...pauses].entries()) {
    // Pauses add up: 120 and 120 put the third click at 240 ms, still under 400 from the first,
    // since ignored clicks do not restart the count.
    now += pause;
    // The `mousedown` must come first: it decides whether the `click` after it is ignored.
    for (const type of ['mouseDown', 'click'] as const) fireEvent[type](target, { detail: index + 1 });
    if (index === 1) fireEvent.doubleClick(target, { detail: 2 });
  }
}

it.each([
  { name: 'a double click counts as one click, and not for the row', pauses: [120], calls: ['play'] },
  { name: 'three quick clicks count as one', pauses: [120, 120], calls: ['play'] },
  { name: 'a click after 450 ms counts again', pauses: [450], calls: ['play', 'play'] },
  {
    name: 'each click on a control with data-each-click counts',
    selector: '[data-each-click]',
    pauses: [120],
    calls: ['next', 'next'],
  },
  { name: 'a double click on the row itself counts', selector: 'div', pauses: [120], calls: ['row'] },
])('$name', ({ selector = 'button', pauses, calls: expected }) => {
  click(selector, ...pauses);
  expect(calls).toEqual(expected);
});

it('a double click on a checkbox toggles it once', () => {
  // Without the guard the second click would untick it again.
  click('input', 100);
  expect(document.querySelector('input')?.checked).toBe(true);
});

it('an element that the first click has moved under the pointer does not get the focus', () => {
  const [row, play] = document.querySelectorAll('div, button');
  if (!row || !play) throw new Error('nothing to press');
  fireEvent.mouseDown(play, { detail: 1 });
  // `fireEvent` gives false when the default was prevented. The button pressed first keeps it, the
  // row does not.
  const isDefaultKept = [play, row].map(target => fireEvent.mouseDown(target, { detail: 2 }));
  expect(isDefaultKept).toEqual([true, false]);
});

it('Enter and Escape count once while held down, but Enter repeats in text areas and paginations', () => {
  document.body.insertAdjacentHTML('beforeend', '<textarea></textarea><i class="ant-pagination"></i>');
  const hold = (key: string, selector: string) =>
    fireEvent.keyDown(document.querySelector(selector) ?? document, { key, repeat: true });
  const selectors = ['button', 'input', '[data-each-click]', 'textarea', '.ant-pagination'];
  // False means held back. `data-each-click` frees quick clicks, but not a held Enter.
  expect(selectors.map(selector => hold('Enter', selector))).toEqual([false, false, false, true, true]);
  expect(hold('Escape', 'textarea')).toBe(false);
});
