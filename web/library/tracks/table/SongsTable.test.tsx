// @vitest-environment happy-dom
import { act, fireEvent, screen, within } from '@testing-library/react';
import { beforeEach, expect, it, vi } from 'vitest';
import { keepFocus } from '../../../kit/screen/keepFocus';
import { resizeWindow } from '../../../kit/screen/testWindow';
import { setCurrentTrack } from '../../../playback/state/playerChanges';
import { startTexts } from '../../../texts/language';
import { draw } from '../../rows/rowTesting';
import { SongView } from '../rows/SongView';
import type { SongViewCellProps } from '../rows/songViewTypes';
import { TRACK_COLUMNS } from '../trackColumns';
import { findRow, song } from '../trackTesting';
import { SongsTable, type SongsTableProps } from './SongsTable';
import { useRowCells } from './SongsTableContext';
import type { RowSelectionProps } from './songsTableTypes';

startTexts();
const KEY = 'orvalia:test-columns';
const { title, bpm, language, time } = TRACK_COLUMNS;
const tracks = ['a', 'b', 'c', 'd'].map(id => song(id, { bpm: 100 }));
type Song = (typeof tracks)[number];

// The tests share one storage key and one window, so a stored choice or a narrow window would
// otherwise carry over to the next test.
beforeEach(() => {
  localStorage.clear();
  resizeWindow(1300);
});

/**
 * A component inside the table, because `useRowCells` reads the context that `SongsTable`
 * provides.
 */
function Row({ item, index, selection }: { item: Song; index: number; selection: RowSelectionProps }) {
  return <SongView {...useRowCells()} {...selection} song={item} index={index} view="LIST" />;
}

const renderItem = (item: Song, index: number, selection: RowSelectionProps) => (
  <Row item={item} index={index} selection={selection} />
);

/**
 * Calls without `props` give the same table, and a test overrides only what it is about.
 * `renderItem` is defined outside, so it stays the same function when a test renders again and
 * memoized rows can be skipped.
 */
const table = (props: Partial<SongsTableProps<Song>> = {}) => (
  <SongsTable
    columns={[title, bpm, language, time]}
    storageKey={KEY}
    view="LIST"
    items={tracks}
    renderItem={renderItem}
    {...props}
  />
);

/**
 * `filter(Boolean)` drops headers without text, such as the cell of the column menu, which
 * contains only an icon button.
 */
const titles = (place: Element = document.body) =>
  within(place as HTMLElement)
    .getAllByRole('columnheader')
    .map(header => header.textContent)
    .filter(Boolean);
/**
 * Returns null as long as nothing has been stored.
 */
const stored = () => JSON.parse(localStorage.getItem(KEY) ?? 'null') as unknown;

it('stores the choice of columns, and applies it to every table with the same key', () => {
  const { container } = draw(
    <>
      <div>{table()}</div>
      <div>{table()}</div>
    </>,
  );
  const [first, second] = container.children as unknown as [Element, Element];
  fireEvent.click(within(first as HTMLElement).getByRole('button', { name: 'Columns' }));
  // Three entries for four columns: the title can't be hidden, so the menu doesn't offer it.
  // `language` is hidden until the user chooses it.
  expect(screen.getAllByRole('menuitemcheckbox').map(entry => entry.getAttribute('aria-checked'))).toEqual([
    'true',
    'false',
    'true',
  ]);
  fireEvent.click(screen.getByRole('menuitemcheckbox', { name: 'BPM' }));
  // The entry can be read again without another click on the button, because the menu stays open
  // after a choice.
  expect(screen.getByRole('menuitemcheckbox', { name: 'BPM' }).getAttribute('aria-checked')).toBe('false');
  for (const each of [first, second]) expect(titles(each)).toEqual(['Title']);
  // One click stores the complete settings, including the defaults of columns that weren't
  // touched.
  expect(stored()).toEqual({
    visibility: { bpm: false, language: false, time: true },
    widths: { title: 260, bpm: 80, language: 100, time: 100 },
  });

  // Browsers send `storage` only to other documents, not to the one that made the change, so the
  // test dispatches the event itself to act as a second tab. The stored text lacks `language` and
  // the widths, and `language` must still be hidden.
  localStorage.setItem(KEY, JSON.stringify({ visibility: { bpm: true } }));
  act(() => void dispatchEvent(new StorageEvent('storage', { key: KEY })));
  expect(titles(first)).toEqual(['Title', 'BPM']);
});

// The first three texts are valid JSON without any settings, '{' can't be parsed, and the last has
// the right keys with values of the wrong type or range.
it.each(['null', '7', '[1]', '{', '{"visibility":{"bpm":"no"},"widths":{"title":"wide","bpm":-3}}'])(
  'shows the default columns when localStorage contains %s',
  text => {
    localStorage.setItem(KEY, text);
    draw(table());
    expect(titles()).toEqual(['Title', 'BPM']);
    // The default width, also where -3 was stored.
    expect(screen.getByRole('columnheader', { name: 'BPM' }).style.flexBasis).toBe('80px');
  },
);

it('hides columns in a narrow window, and keeps the choice of the user', () => {
  draw(table());
  act(() => resizeWindow(980));
  expect(titles()).toEqual(['Title']);
  fireEvent.click(screen.getByRole('button', { name: 'Columns' }));
  // The menu shows the user's choice, which a lack of room must not change. That is why the column
  // returns by itself at 1300 pixels.
  expect(screen.getByRole('menuitemcheckbox', { name: 'BPM' }).getAttribute('aria-checked')).toBe('true');
  act(() => resizeWindow(1300));
  expect(titles()).toEqual(['Title', 'BPM']);
});

it('passes rows only the selected tracks that still exist', () => {
  const onRow = vi.fn();
  const spy = (item: Song, index: number, selection: RowSelectionProps) => {
    onRow(item.id, selection.selectedTrackIds);
    return renderItem(item, index, selection);
  };
  const { rerender } = draw(table({ enableMultiSelection: true, renderItem: spy }));
  fireEvent.mouseDown(findRow('Song a'));
  fireEvent.mouseDown(findRow('Song c'), { shiftKey: true });
  // Rows are drawn in order, so the last call is for `d`. It isn't selected itself, but it also
  // gets the ids of the whole selection.
  expect(onRow).toHaveBeenLastCalledWith('d', ['a', 'b', 'c']);
  // Removes `a` and `b` while they are selected. Adding `d` with Ctrl must then give `c` and `d`,
  // without the ids of the removed rows.
  rerender(table({ enableMultiSelection: true, renderItem: spy, items: tracks.slice(2) }));
  fireEvent.mouseDown(findRow('Song d'), { ctrlKey: true });
  expect(onRow).toHaveBeenLastCalledWith('d', ['c', 'd']);
});

it('selects only one row of a track that is in the list twice', () => {
  const { container } = draw(table({ enableMultiSelection: true, items: [...tracks, ...tracks] }));
  const rows = () => [...container.querySelectorAll('.song-row')];
  const selected = () => rows().flatMap((row, at) => (row.matches('.is-selected') ? [at] : []));
  // Row 5 is the second `b` of eight rows, with the key 'b-1'. Row 1 has the same id but the key
  // 'b-0', so it must stay unselected.
  fireEvent.mouseDown(rows()[5] ?? container);
  expect(selected()).toEqual([5]);
  fireEvent.keyDown(document.body, { key: 'ArrowDown', shiftKey: true });
  expect(selected()).toEqual([5, 6]);
});

it('re-renders only two rows when another track plays', () => {
  const drawn: string[] = [];
  const Spy = ({ song: { id } }: SongViewCellProps) => {
    drawn.push(id);
    return null;
  };
  // The spy is a cell of the table, so it records each row whose cells are drawn. `alwaysVisible`
  // shows it without a choice by the user.
  const { store } = draw(
    table({ columns: [title, { key: 'spy', alwaysVisible: true, cellComponent: Spy }] }),
  );
  const play = (id: string) => act(() => void store.dispatch(setCurrentTrack(song(id))));
  play('a');
  // Forgets the first drawing and the start of `a`. After that, only `a`, which stops being the
  // current track, and `c`, which becomes it, may be drawn.
  drawn.length = 0;
  play('c');
  expect(drawn.toSorted()).toEqual(['a', 'c']);
});

it('moves the focus from a removed row to the same button of the next row', async ({ onTestFinished }) => {
  // `keepFocus` returns its own cleanup, which runs at the end even if the test fails.
  onTestFinished(keepFocus());
  const lastButton = (title: string) => within(findRow(title)).getAllByRole('button').at(-1);
  const { rerender } = draw(table());
  lastButton('Song b')?.focus();
  // The number of rows stays the same, because a new one is added at the end.
  rerender(table({ items: [...tracks.filter(({ id }) => id !== 'b'), song('new')] }));
  // The focus may move only after the render, so the test waits for it. `c` now stands where `b`
  // was.
  await vi.waitFor(() => expect(document.activeElement).toBe(lastButton('Song c')));
});
