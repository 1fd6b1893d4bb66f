import { expect, it, vi } from 'vitest';
import { hasFailed } from '../store/followLoad';
import { type Answers, createTestStore, refuse } from '../store/testStore';
import { fetchAvailableTracksCount, fetchStation, refreshTracks } from './stationOperations';
import { stationActions } from './stationSlice';

const { clearData } = stationActions;

function openStore(changed: Answers = {}) {
  const answers: Answers = {
    'GET /stations/a': { id: 'a' },
    'GET /stations/b': { id: 'b' },
    'GET /stations/:id/available-tracks-count': { availableTrackCount: 7 },
    'GET /tracks': [{ id: 't' }],
    ...changed,
  };
  const test = createTestStore({ answers });
  return { ...test, read: () => test.store.getState().station };
}

function holdOnce(first: unknown, later: unknown) {
  let release = () => {};
  let isHeld = false;
  const answer = () => {
    if (isHeld) return later;
    isHeld = true;
    return new Promise(resolve => {
      release = () => resolve(first);
    });
  };
  return {
    answer,
    release: () => release(),
    waitUntilAsked: () => vi.waitFor(() => expect(isHeld).toBe(true)),
  };
}

it.each(['a', 'b'])('the response of an earlier visit does not change the page of station %s', async next => {
  const { answer, release, waitUntilAsked } = holdOnce({ id: 'a', name: 'old' }, { id: 'a' });
  const { store, read } = openStore({ 'GET /stations/a': answer });
  const first = store.dispatch(fetchStation('a'));
  await waitUntilAsked();
  store.dispatch(clearData());
  await store.dispatch(fetchStation(next));
  release();
  await first;
  expect(read()).toMatchObject({ loading: false, station: { id: next, name: '' }, tracks: [{ id: 't' }] });
});

it('requests a station and its number of tracks only once', async () => {
  const { store, requests } = openStore();
  const load = () => [store.dispatch(fetchStation('a')), store.dispatch(fetchAvailableTracksCount('a'))];
  await Promise.all([...load(), ...load()]);
  await store.dispatch(fetchAvailableTracksCount('a'));
  expect(requests.map(({ path }) => path).sort()).toEqual([
    '/stations/a',
    '/stations/a/available-tracks-count',
    '/tracks',
  ]);
});

it('tells tracks that failed to load from an empty list', async () => {
  let isRefused = true;
  const { store, read } = openStore({ 'GET /tracks': () => (isRefused ? refuse(500) : []) });
  await store.dispatch(fetchStation('a'));
  expect(hasFailed(read().loads, 'tracks')).toBe(true);
  isRefused = false;
  await store.dispatch(refreshTracks('a'));
  expect(hasFailed(read().loads, 'tracks')).toBe(false);
});
