// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { Later } from '../waiting/Later';
import { VirtualList, visibleRows } from './VirtualList';

it.each([
  { firstRow: 0, start: 0, end: 22 },
  { firstRow: 20, start: 14, end: 36 },
  { firstRow: 90, start: 84, end: 100 },
])('renders rows $start to $end around row $firstRow', ({ firstRow, start, end }) => {
  // 500 / 50 gives 10 rows in view, and 6 more on each side make 22. From row 20 that is 14 to 36;
  // from row 90 the end is cut from 106 to 100.
  expect(visibleRows(firstRow, 500, 50, 6, 100)).toEqual({ start, end });
});

const VIEW = 500;

/** Rows of 50 pixels in a view of 500. */
function draw(count: number) {
  // happy-dom does no layout, so the height that `look` reads must be supplied.
  vi.spyOn(HTMLElement.prototype, 'clientHeight', 'get').mockReturnValue(VIEW);
  const onEndReached = vi.fn();
  const list = (length: number) => (
    <VirtualList
      items={Array.from({ length }, (_, at) => `row ${at}`)}
      itemHeight={50}
      height={VIEW}
      className="rows"
      getKey={row => row}
      renderItem={row => (
        <>
          {row}
          <Later>
            <img alt={`Cover of ${row}`} />
          </Later>
        </>
      )}
      onEndReached={onEndReached}
    />
  );
  const view = render(list(count));
  const scrollTo = (top: number) => {
    const element = view.container.querySelector('.rows');
    if (!element) throw new Error('No list');
    element.scrollTop = top;
    fireEvent.scroll(element);
  };
  // `setCount` renders into the same root with the same mock, so the list keeps its scroll
  // position and state, and the calls add up.
  return { onEndReached, scrollTo, setCount: (length: number) => view.rerender(list(length)) };
}

afterEach(cleanup);

it('renders the rows in view at once, and those around them after scrolling', async () => {
  const { scrollTo } = draw(100);
  const shownRows = () => screen.getAllByRole('listitem').map(row => row.textContent);
  const rows = (from: number, count: number) => Array.from({ length: count }, (_, at) => `row ${from + at}`);
  // Row 40 is far from the rows rendered so far, so only the 10 rows in view appear at once. The
  // overscan follows when scrolling has rested.
  scrollTo(2000);
  expect(shownRows()).toEqual(rows(40, 10));
  await waitFor(() => expect(shownRows()).toEqual(rows(34, 22)));
});

it('renders rows completely during slow scrolling, and after a jump when scrolling stops', async () => {
  const { scrollTo } = draw(300);
  // Each step is 2 rows, less than the overscan of 6, so the view keeps touching the complete
  // rows. `top / 50 + 9` is the last row in view.
  for (let top = 0; top <= 3000; top += 100) {
    scrollTo(top);
    expect(screen.getByText(`row ${top / 50 + 9}`).querySelector('img')).toBeTruthy();
  }
  // 9020 is 20 px into row 180, so a part of row 190 shows as well. The jump leaves the complete
  // rows behind, and covers wait for `REST_MS`.
  scrollTo(9020);
  expect(screen.getByText('row 190')).toBeTruthy();
  expect(screen.getByText('row 180').querySelector('img')).toBeNull();
  await waitFor(() => expect(screen.getByText('row 180').querySelector('img')).toBeTruthy());
});

it('shows the last rows when a list that was scrolled to the end gets shorter', () => {
  const { scrollTo, setCount } = draw(5000);
  scrollTo(200_000);
  // The first row is still 4000, but `visibleRows` limits it to 20 - 10 = 10, so rows 10 to 19 are
  // rendered.
  setCount(20);
  expect(screen.getByText('row 19')).toBeTruthy();
});

it('calls onEndReached once at the end, and again after scrolling away and back', () => {
  const { onEndReached, scrollTo } = draw(100);
  expect(onEndReached).not.toHaveBeenCalled();
  // The list is 5000 px high, and (3750 + 500) / 5000 just reaches the threshold of 0.85. The next
  // two positions are past it too, but the number of items is the same.
  for (const top of [3750, 3900, 4500]) scrollTo(top);
  expect(onEndReached).toHaveBeenCalledTimes(1);
  // (1000 + 500) / 5000 is 0.3, which clears `askedAt` and allows another call.
  scrollTo(1000);
  scrollTo(4500);
  expect(onEndReached).toHaveBeenCalledTimes(2);
});

it('calls onEndReached again if the view is still at the end after new items have loaded', () => {
  const { onEndReached, scrollTo, setCount } = draw(300);
  scrollTo(300 * 50 - VIEW);
  // With 350 rows the view ends at 15000 / 17500, about 0.857, so more items are needed. With 400
  // it is only 0.75.
  setCount(350);
  expect(onEndReached).toHaveBeenCalledTimes(2);
  setCount(400);
  expect(onEndReached).toHaveBeenCalledTimes(2);
});

it('calls onEndReached when the first items do not fill the view', () => {
  // Five rows are 250 px high in a view of 500, so the end is reached without scrolling.
  expect(draw(5).onEndReached).toHaveBeenCalledTimes(1);
});
