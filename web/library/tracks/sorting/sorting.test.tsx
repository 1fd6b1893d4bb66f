// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { sortMediaItems, sortTracks, type SortKey } from './sortTracks';
import { useSortableColumns } from './useSortableColumns';

/**
 * Each track tests an edge: `b` has an empty title and a bpm of 0, which count as missing, and its
 * year is text. The year '-' of `c` can't be parsed. `x` would come first in most ascending orders
 * if its source didn't put it last.
 */
const tracks = [
  { id: 'a', title: 'Zebra', artistName: 'Ömer', bpm: 120, duration: 200, releaseYear: 2001 },
  {
    id: 'b',
    title: '',
    artistName: 'anna',
    bpm: 0,
    duration: 100,
    releaseYear: '1999',
    playedAt: '2026-01-02',
  },
  { id: 'c', title: 'apple', artistName: 'Zoë', bpm: 90, releaseYear: '-', playedAt: '2026-01-01' },
  { id: 'x', title: 'Aaa', artistName: 'A', bpm: 1, duration: 1, releaseYear: 1, source: 'spotify' },
];

it.each<{ key: SortKey | null; asc: string; desc: string }>([
  { key: 'title', asc: 'cabx', desc: 'acbx' },
  { key: 'artistName', asc: 'bacx', desc: 'cabx' },
  { key: 'bpm', asc: 'cabx', desc: 'acbx' },
  { key: 'duration', asc: 'bacx', desc: 'abcx' },
  { key: 'releaseYear', asc: 'bacx', desc: 'abcx' },
  { key: 'playedAt', asc: 'acbx', desc: 'bcax' },
  { key: 'type', asc: 'abcx', desc: 'abcx' },
  { key: null, asc: 'abcx', desc: 'abcx' },
])('sorts tracks by $key: missing values last, external tracks after all others', ({ key, asc, desc }) => {
  // Joins the ids, so 'cabx' means that `c` comes first and the external track last.
  const sort = (direction: 'asc' | 'desc') =>
    sortTracks(tracks, key, direction)
      .map(({ id }) => id)
      .join('');
  // Without `playedAt`, `a` counts as time 0, so it is first ascending and last of the own tracks
  // descending. Tracks have no value for 'type', so all compare as equal and keep their order.
  expect([sort('asc'), sort('desc')]).toEqual([asc, desc]);
  // The list that was passed in must keep its order, because pages pass their own items.
  expect(tracks.map(({ id }) => id).join('')).toBe('abcx');
});

it('sorts played media by name, type and time', () => {
  const items = [
    { name: 'b', type: 'Station', date: '2026-01-02' },
    { name: 'A', type: 'playlist', playedAt: '2026-01-03' },
    { name: 'c', type: 'schedule' },
  ];
  const sort = (key: SortKey) =>
    sortMediaItems(items, key)
      .map(({ name }) => name)
      .join('');
  // By date, 'c' has no time and comes first, and 'A' falls back to its `playedAt`, a day after
  // 'b'.
  expect([sort('name'), sort('type'), sort('date')]).toEqual(['Abc', 'Acb', 'cbA']);
});

it('sorts ascending, descending, then in the original order; another column starts again', () => {
  const onStartSort = vi.fn();
  const onResetSort = vi.fn();
  const { result } = renderHook(() => useSortableColumns({ onStartSort, onResetSort }));
  // Reads `result.current` again after `act`, because each render returns new values and a new
  // `handleSort`.
  const press = (key: SortKey) => {
    act(() => result.current.handleSort(key));
    return `${result.current.sortColumn} ${result.current.sortDirection}`;
  };
  expect([press('bpm'), press('bpm'), press('bpm')]).toEqual(['bpm asc', 'bpm desc', 'null asc']);
  expect(onResetSort).toHaveBeenCalledOnce();
  press('bpm');
  press('bpm');
  expect(press('title')).toBe('title asc');
  // Two calls for six presses: only the first and the fourth begin from no sorting. The switch
  // from 'bpm' to 'title' doesn't count as a start.
  expect(onStartSort.mock.calls).toEqual([['bpm'], ['bpm']]);
});
