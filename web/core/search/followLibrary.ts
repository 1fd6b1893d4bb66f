/*
 * Adds reducers to a slice's builder that copy reloaded stations, playlists and schedules into the
 * search results that `readFound` picks from the state. Items are matched by id and changed in
 * place, so the results keep their number and order.
 */
import { current, type ActionReducerMapBuilder, type Draft } from '@reduxjs/toolkit';
import { fetchMyPlaylists, fetchMySchedules, fetchMyStations } from '../library/libraryOperations';
import { reuseEqual } from '../store/reuseEqual';
import type { SearchItem } from './searchTypes';

/** Updates search results when the library is reloaded: names or covers may have changed. */
export function followLibrary<State>(
  builder: ActionReducerMapBuilder<State>,
  readFound: (state: Draft<State>) => Draft<SearchItem>[],
): void {
  const update = (state: Draft<State>, loaded: SearchItem[]) => {
    const newest = new Map(loaded.map(item => [item.id, item]));
    for (const item of readFound(state)) {
      // `current` gives a plain copy of the draft for the comparison. Assigning keeps fields that
      // the newer record lacks.
      Object.assign(item, reuseEqual(current(item), newest.get(item.id)));
    }
  };
  builder
    .addCase(fetchMyStations.fulfilled, (state, { payload }) => update(state, payload.stations))
    .addCase(fetchMyPlaylists.fulfilled, (state, { payload }) => update(state, payload.playlists))
    .addCase(fetchMySchedules.fulfilled, (state, { payload }) => update(state, payload.schedules));
}
