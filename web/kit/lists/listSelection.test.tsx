// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { useListSelection } from './listSelection';

const onPlay = vi.fn();

type ListProps = { ids: string[]; name?: string; drawn?: number };

function List({ ids, name = 'list', drawn }: ListProps) {
  const { listRef, selectedIds, selectedIdsSet, handleSelection, isRangeStart, isRangeEnd } =
    useListSelection(ids, id => id);
  return (
    <div ref={listRef} aria-label={name} data-selected={selectedIds.toSorted().join('')}>
      {ids.slice(0, drawn).map((id, index) => (
        <div
          key={id}
          role="presentation"
          data-track-row-index={index}
          onClick={event => handleSelection(event, index, id)}
        >
          <span className="queue-song" onDoubleClick={() => onPlay(name, id)}>
            {name} {id}
            {selectedIdsSet.has(id) && isRangeStart(index, id) && ' start'}
            {selectedIdsSet.has(id) && isRangeEnd(index, id) && ' end'}
          </span>
          <button type="button">Like {id}</button>
        </div>
      ))}
    </div>
  );
}

const ids = ['a', 'b', 'c', 'd', 'e'];
const selected = (name = 'list') => screen.getByLabelText(name).dataset.selected;
const click = (text: string, keys = {}) => fireEvent.click(screen.getByText(new RegExp(`^${text}`)), keys);
const press = (key: string, target: Element = document.body, keys = {}) =>
  fireEvent.keyDown(target, { key, ...keys });

beforeEach(() => onPlay.mockClear());
afterEach(cleanup);

it('selects one row, a range with Shift, and toggles single rows with Ctrl', () => {
  render(<List ids={ids} />);
  click('list b');
  click('list d', { shiftKey: true });
  expect(selected()).toBe('bcd');
  expect(screen.getByText('list b start')).toBeTruthy();
  expect(screen.getByText('list d end')).toBeTruthy();
  click('list c', { ctrlKey: true });
  expect(selected()).toBe('bd');
  click('list e', { shiftKey: true });
  expect(selected()).toBe('cde');
  click('list a');
  expect(selected()).toBe('a');
});

it.each([
  { start: '', key: 'ArrowDown', selects: 'a' },
  { start: '', key: 'ArrowUp', selects: 'e' },
  { start: 'a', key: 'ArrowUp', selects: 'a' },
  { start: 'b', key: 'ArrowDown', selects: 'c' },
  { start: 'b', key: 'ArrowDown', shiftKey: true, selects: 'bc' },
])('$key from "$start" selects $selects', ({ start, key, selects, shiftKey }) => {
  render(<List ids={ids} />);
  if (start) click(`list ${start}`);
  press(key, document.body, { shiftKey });
  expect(selected()).toBe(selects);
});

it('Escape and a click outside the list clear the selection, a click on a button does not', () => {
  render(
    <main>
      <p>Beside</p>
      <button type="button">Pause</button>
      <List ids={ids} />
    </main>,
  );
  for (const end of [() => press('Escape'), () => fireEvent.click(screen.getByText('Beside'))]) {
    click('list b');
    click('list d', { shiftKey: true });
    fireEvent.click(screen.getByText('Pause'));
    expect(selected()).toBe('bcd');
    end();
    expect(selected()).toBe('');
  }
});

it.each([
  { keys: {}, selects: 'd' },
  { keys: { shiftKey: true }, selects: 'cd' },
])('arrow keys start from the row that was focused with Tab ($keys)', ({ keys, selects }) => {
  render(<List ids={ids} />);
  click('list a');
  press('ArrowDown', screen.getByText('Like c'), keys);
  expect(selected()).toBe(selects);
});

it('counts every key press while the next rows are not rendered yet', () => {
  render(<List ids={ids} drawn={2} />);
  click('list a');
  for (let presses = 0; presses < 3; presses++) press('ArrowDown', document.activeElement ?? undefined);
  expect(selected()).toBe('d');
});

it('Enter plays the selected row, also after rows above it were removed', () => {
  const { rerender } = render(<List ids={ids} />);
  click('list c');
  rerender(<List ids={ids.slice(1)} />);
  press('Enter');
  expect(onPlay.mock.calls).toEqual([['list', 'c']]);
});

it('ignores keys while a control outside the rows has the focus', () => {
  render(
    <>
      <List ids={ids} />
      <button type="button">OK</button>
      <input aria-label="Search" />
    </>,
  );
  click('list b');
  for (const target of [
    screen.getByText('OK'),
    screen.getByLabelText('Search'),
    screen.getByText('Like d'),
  ]) {
    expect(press('Enter', target)).toBe(true);
  }
  press('ArrowDown', screen.getByLabelText('Search'));
  expect(selected()).toBe('b');
  expect(onPlay).not.toHaveBeenCalled();
});

it('keys only affect the list that was used last', () => {
  render(
    <>
      <List ids={ids} name="page" />
      <List ids={ids} name="queue" />
    </>,
  );
  click('queue b');
  press('ArrowDown');
  press('Enter');
  expect([selected('page'), selected('queue')]).toEqual(['', 'c']);
  expect(onPlay.mock.calls).toEqual([['queue', 'c']]);
});
