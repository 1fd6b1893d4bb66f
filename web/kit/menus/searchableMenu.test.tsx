// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, it, vi } from 'vitest';
import { keepFocus } from '../screen/keepFocus';
import { ActionMenuDropdown } from './ActionMenuDropdown';
import { buildSearchableMenuItems } from './searchableMenu';

const names = ['Rock', 'Jazz', 'Soul'];

const build = (list: string[], searchQuery: string, hasLeading = true) =>
  buildSearchableMenuItems({
    items: list.map(name => ({ name })),
    searchKey: 'x',
    searchQuery,
    onSearchChange: () => {},
    searchPlaceholder: 'Search',
    noResultsLabel: 'Nothing',
    leadingItem: hasLeading ? { key: 'new', label: 'New' } : undefined,
    mapItem: ({ name }) => ({ key: name, label: name }),
    dividerKey: 'line',
  }).map(entry => entry?.key);

it.each([
  { list: names.slice(1), query: 'ro', keys: ['new', 'line', 'Jazz', 'Soul'] },
  {
    list: names,
    query: '  ',
    keys: ['menu-search-x', 'line-after-search', 'new', 'line', 'Rock', 'Jazz', 'Soul'],
  },
  { list: names, query: ' ROCK', keys: ['menu-search-x', 'line-after-search', 'new', 'line', 'Rock'] },
  {
    list: names,
    query: 'polka',
    keys: ['menu-search-x', 'line-after-search', 'new', 'line', 'menu-no-results-x'],
  },
  { list: names, query: 'polka', hasLeading: false, keys: ['menu-search-x', 'menu-no-results-x'] },
])('"$query" in $list.length items gives $keys', ({ list, query, hasLeading, keys }) => {
  expect(build(list, query, hasLeading)).toEqual(keys);
});

const onChoose = vi.fn();

function Menu() {
  const [searchQuery, setSearchQuery] = useState('');
  const items = buildSearchableMenuItems({
    items: names.map(name => ({ name })),
    searchKey: 'x',
    searchQuery,
    onSearchChange: setSearchQuery,
    searchPlaceholder: 'Search',
    noResultsLabel: 'Nothing',
    mapItem: ({ name }) => ({ key: name, label: name, onClick: () => onChoose(name) }),
    dividerKey: 'line',
  });
  return (
    <ActionMenuDropdown items={items} trigger={['click']}>
      <button type="button">Open</button>
    </ActionMenuDropdown>
  );
}

afterEach(cleanup);

it('stays open during a search, and closes when an entry is chosen', () => {
  const onRowClick = vi.fn();
  render(
    <div role="presentation" onClick={onRowClick}>
      <Menu />
    </div>,
  );
  expect(screen.queryByRole('menu')).toBeNull();
  fireEvent.click(screen.getByText('Open'));
  const field = screen.getByPlaceholderText('Search');
  fireEvent.click(field);
  fireEvent.change(field, { target: { value: 'JA' } });
  expect(screen.queryByText('Rock')).toBeNull();
  fireEvent.click(screen.getByText('Jazz'));
  expect(onChoose.mock.calls).toEqual([['Jazz']]);
  expect(screen.queryByRole('menu')).toBeNull();
  expect(onRowClick).not.toHaveBeenCalled();
});

it.each(['ArrowDown', 'Tab'])('%s moves the focus from the search field to the first result', key => {
  render(<Menu />);
  fireEvent.click(screen.getByText('Open'));
  const field = screen.getByPlaceholderText('Search');
  fireEvent.change(field, { target: { value: 'o' } });
  fireEvent.keyDown(field, { key });
  expect(document.activeElement?.textContent).toBe('Rock');
});

it('opens with the keyboard after a click outside has closed it', () => {
  render(<Menu />);
  const button = screen.getByText('Open');
  const press = (element: Element | null) =>
    element &&
    [fireEvent.pointerDown, fireEvent.mouseDown, fireEvent.click].forEach(act => act(element, { detail: 1 }));
  press(button);
  expect(screen.queryByRole('menu')).not.toBeNull();
  press(document.querySelector('.menu-shade'));
  expect(screen.queryByRole('menu')).toBeNull();
  fireEvent.click(button);
  expect(screen.queryByRole('menu')).not.toBeNull();
});

it('returns the focus only after the key event that chose an entry, which would open the menu again', async ({
  onTestFinished,
}) => {
  onTestFinished(keepFocus());
  render(<Menu />);
  const button = screen.getByText('Open');
  button.focus();
  fireEvent.click(button);
  const entry = screen.getByRole('menuitem', { name: 'Jazz' });
  entry.focus();
  const pressesMore = fireEvent.keyDown(entry, { key: 'Enter', keyCode: 13, which: 13 });
  expect(pressesMore).toBe(false);
  expect(screen.queryByRole('menu')).toBeNull();
  expect(document.activeElement).toBe(document.body);
  await waitFor(() => expect(document.activeElement).toBe(button));
});

it('shows why an entry is disabled when it gets the focus', async () => {
  const items = [{ key: 'delete', label: 'Delete', disabled: true, title: 'Still playing' }];
  render(
    <ActionMenuDropdown items={items} trigger={['click']}>
      <button type="button">Open</button>
    </ActionMenuDropdown>,
  );
  fireEvent.click(screen.getByText('Open'));
  screen.getByRole('menuitem', { name: 'Delete' }).focus();
  expect(await screen.findByText('Still playing')).toBeTruthy();
});
