// @vitest-environment happy-dom
import { act, cleanup } from '@testing-library/react';
import { afterEach, expect, it } from 'vitest';
import {
  fetchMyPlaylists,
  fetchMySharedPlaylists,
  fetchMyStations,
} from '../../core/library/libraryOperations';
import { normalizePremadeStation } from '../../core/stations/stationRecords';
import { draw, readRows } from '../../library/rows/rowTesting';
import { startTexts } from '../../texts/language';
import { LatestPremades } from './LatestPremades';

startTexts();
afterEach(cleanup);

// Covers the snapshot in `useLibraryIdsAtOpening`: it follows the library until all three lists
// are known, and is then frozen.
it('leaves out stations in the library, but keeps the card of one that is added later', async () => {
  const curatedStations = ['Held', 'Frost', 'Bells'].map(id => normalizePremadeStation({ id, name: id }));
  // The answer below is a function that reads this variable, so assigning a new array changes what
  // the next request returns.
  let stations = [{ id: 's1', preMadeOriginId: 'Held' }];
  const { store } = draw(
    <LatestPremades kind="stations" />,
    { browse: { curatedStations } },
    { 'GET /stations': () => stations, 'GET /playlists': [], 'GET /playlists/shared': [] },
  );
  // All three lists have to be loaded, otherwise the snapshot would still be open when "Frost" is
  // added.
  await act(async () => {
    await Promise.all([store.dispatch(fetchMyPlaylists()), store.dispatch(fetchMySharedPlaylists())]);
    await store.dispatch(fetchMyStations());
  });
  const row = ['Curated by Orvalia / Latest stations: Frost, Bells'];
  expect(readRows()).toEqual(row);

  // The library now holds a copy of "Frost", but the row must still show its card.
  stations = [...stations, { id: 's2', preMadeOriginId: 'Frost' }];
  await act(() => store.dispatch(fetchMyStations()));
  expect(readRows()).toEqual(row);
});
