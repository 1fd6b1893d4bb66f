// @vitest-environment happy-dom
import { fireEvent, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { ActionMenuDropdown } from './ActionMenuDropdown';

const songs = Array.from({ length: 1000 }, (_, at) => ({ key: `s${at}`, label: `Song ${at}` }));

it.each([
  { place: 'menu', entries: songs },
  { place: 'group', entries: [{ key: 'songs', type: 'group' as const, label: 'Songs', children: songs }] },
])('a $place with a thousand entries renders the entries at its top and those in view', ({ entries }) => {
  // Must come before the render, which reads `innerHeight`: 1440 / 32 = 45 rows fit in the view.
  vi.stubGlobal('innerHeight', 1440);
  render(
    <ActionMenuDropdown
      trigger={['click']}
      items={[{ key: 'new', label: 'New' }, { type: 'divider' }, ...entries]}
    >
      <button type="button">Open</button>
    </ActionMenuDropdown>,
  );
  fireEvent.click(screen.getByText('Open'));
  const menu = screen.getByRole('menu');
  // happy-dom computes no layout, so the spacer's `offsetTop` is 0 and the first row in view is
  // 16000 / 32 = 500.
  menu.scrollTop = 500 * 32;
  fireEvent.scroll(menu);
  expect(screen.getByText('New')).toBeTruthy();
  expect(screen.getByText('Song 500')).toBeTruthy();
  // The far edge of the view: 500 + 45 rows.
  expect(screen.getByText('Song 545')).toBeTruthy();
  // Leaves room for 45 rows, an overscan of 12 above and below, and "New", 70 in all.
  expect(screen.getAllByRole('menuitem').length).toBeLessThan(80);
});
