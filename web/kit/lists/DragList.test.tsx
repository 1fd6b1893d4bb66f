// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { DragList } from './DragList';

const onMove = vi.fn();
const onClick = vi.fn();

/** Five rows, each 100 px high. */
function draw() {
  render(
    <DragList item=".row" onMove={onMove}>
      {['a', 'b', 'c', 'd', 'e'].map(name => (
        <div key={name} role="presentation" className="row" onClick={() => onClick(name)}>
          {name}
          <button type="button">Play {name}</button>
        </div>
      ))}
    </DragList>,
  );
  // happy-dom does no layout, so the rectangles are made up from the order of the rows: row 2
  // spans 200 to 300. Any other element, such as the list, gets the full height of 500.
  vi.spyOn(Element.prototype, 'getBoundingClientRect').mockImplementation(function (this: Element) {
    const at = [...document.querySelectorAll('.row')].indexOf(this);
    return new DOMRect(0, at < 0 ? 0 : at * 100, 200, at < 0 ? 500 : 100);
  });
}

/**
 * `more` is spread last, so that a test can override the defaults, which describe the main button
 * of one pointer.
 */
const at = (clientY: number, more = {}) => ({ clientX: 50, clientY, pointerId: 1, button: 0, ...more });

// The mocks are shared by all tests, so earlier calls must be cleared. The clock must be fake
// before a press starts the wait for a long press.
beforeEach(() => {
  onMove.mockClear();
  onClick.mockClear();
  vi.useFakeTimers();
});
afterEach(() => {
  cleanup();
  // Runs what is still queued on the fake clock, which is no longer possible once the real timers
  // are back.
  vi.runAllTimers();
  vi.useRealTimers();
});

// `to` is the index after the move: `a` dropped at 260, just below the middle of `c` at 250, gives
// b, c, a, so its place is 2.
it.each([
  { from: 'c', row: 2, toY: 10, to: 0 },
  { from: 'a', row: 0, toY: 260, to: 2 },
  { from: 'b', row: 1, toY: 490, to: 4 },
])('drops $from at place $to', ({ from, row, toY, to }) => {
  draw();
  // `getByText` compares an element's own text, so 'c' finds the row and not its button.
  fireEvent.pointerDown(screen.getByText(from), at(row * 100 + 50));
  fireEvent.pointerMove(document.body, at(toY));
  fireEvent.pointerUp(document.body, at(toY));
  // A browser sends a click after the release, but `fireEvent` sends only the named event. The
  // click that ends a drag must not reach the row.
  fireEvent.click(screen.getByText(from));
  expect(onMove.mock.calls).toEqual([[row, to]]);
  expect(onClick).not.toHaveBeenCalled();
});

it('a move of a few pixels is a click, and a drag does not start on a button', () => {
  draw();
  fireEvent.pointerDown(screen.getByText('c'), at(250));
  fireEvent.pointerMove(document.body, at(253));
  fireEvent.pointerUp(document.body, at(253));
  fireEvent.click(screen.getByText('c'));
  expect(onClick).toHaveBeenCalledTimes(1);
  // The button lies inside the row, so `press` returns before a drag starts, although the pointer
  // then moves 240 px.
  fireEvent.pointerDown(screen.getByText('Play c'), at(250));
  fireEvent.pointerMove(document.body, at(10));
  fireEvent.pointerUp(document.body, at(10));
  expect(onMove).not.toHaveBeenCalled();
});

it('Escape cancels the drag', () => {
  draw();
  fireEvent.pointerDown(screen.getByText('c'), at(250));
  fireEvent.pointerMove(document.body, at(10));
  // Must come before the release, which would otherwise drop `c` at place 0.
  fireEvent.keyDown(document.body, { key: 'Escape' });
  fireEvent.pointerUp(document.body, at(10));
  expect(onMove).not.toHaveBeenCalled();
});

it('drags by touch only after a long press', () => {
  const touch = { pointerType: 'touch' };
  draw();
  fireEvent.pointerDown(screen.getByText('c'), at(250, touch));
  fireEvent.pointerMove(document.body, at(10, touch));
  fireEvent.pointerUp(document.body, at(10, touch));
  expect(onMove).not.toHaveBeenCalled();

  fireEvent.pointerDown(screen.getByText('c'), at(250, touch));
  // The same move as above now counts as a drag, because the finger rested for 500 ms first.
  vi.advanceTimersByTime(500);
  fireEvent.pointerMove(document.body, at(10, touch));
  fireEvent.pointerUp(document.body, at(10, touch));
  expect(onMove.mock.calls).toEqual([[2, 0]]);
});

it('Alt and an arrow key move the focused row, and keep it in view', () => {
  const show = vi.spyOn(Element.prototype, 'scrollIntoView');
  draw();
  fireEvent.keyDown(screen.getByText('Play c'), { key: 'ArrowUp', altKey: true });
  // `e` is the last row, so there is no row to swap with and `onMove` isn't called. The next key
  // press is ignored because Alt is missing.
  fireEvent.keyDown(screen.getByText('Play e'), { key: 'ArrowDown', altKey: true });
  fireEvent.keyDown(screen.getByText('Play c'), { key: 'ArrowUp' });
  expect(onMove.mock.calls).toEqual([[2, 1]]);
  // The row is scrolled into view in an animation frame, which comes only when the fake clock
  // runs.
  vi.runAllTimers();
  expect(show.mock.instances).toEqual([screen.getByText('c')]);
});
