// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import { HorizontalScroller } from './HorizontalScroller';
import { fitColumn } from './scrollerSize';

it.each([
  { width: 800, available: 1000, cards: 4 },
  { width: 1000, available: 1000, cards: 4 },
  { width: 300, available: 90, cards: 1 },
])('fits $cards cards and a part of one more into $width pixels', ({ width, available, cards }) => {
  const column = fitColumn(width, available, 180, 10);
  // The cards and one gap of 10 px after each of them, plus 0.3 of the next card, must fill the
  // row. For a width of 800 that makes a column (800 - 40) / 4.3, about 176.7 px.
  expect((cards + 0.3) * column + cards * 10).toBeCloseTo(width);
});

afterEach(cleanup);

const row = (count: number) => (
  <HorizontalScroller>
    {Array.from({ length: count }, (_, at) => (
      <p key={at}>card</p>
    ))}
  </HorizontalScroller>
);

// Six cards are not above `WINDOWED_ABOVE`, so all are rendered. Of 200, the row renders 6 in view
// plus twice the overscan of 4, which is 14.
it.each([
  { count: 6, drawn: 6 },
  { count: 200, drawn: 14 },
])('renders $drawn of $count cards', ({ count, drawn }) => {
  render(row(count));
  expect(screen.getAllByText('card')).toHaveLength(drawn);
});

it('shows the last cards when a row that was scrolled to the end gets shorter', () => {
  const { rerender } = render(row(200));
  const view = screen.getByRole('region');
  view.scrollLeft = 20_000;
  fireEvent.scroll(view);
  // The old position lies far beyond card 12. Without the limit on `first`, the slice would be
  // empty.
  rerender(row(12));
  expect(screen.getAllByText('card').length).toBeGreaterThan(6);
});
