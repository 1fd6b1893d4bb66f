import { afterEach, expect, it, vi } from 'vitest';
import { createTestStore, type FakeRequest } from '../store/testStore';
import { fetchObjects, fetchTracks, fetchZone } from './playbackHistoryOperations';
import { playbackHistoryActions } from './playbackHistorySlice';

const { historyOpened, setDates, setCurrentZone } = playbackHistoryActions;

afterEach(() => vi.useRealTimers());

const EVENT = { type: 'station', media: 's', date: '2025-03-01' };

function openHistory(delays: Record<string, number>) {
  const answer =
    (key: string) =>
    async ({ query, path }: FakeRequest) => {
      const asked = query.get(key) ?? path.split('/').at(-1) ?? '';
      await new Promise(resolve => setTimeout(resolve, delays[asked] ?? 0));
      return key === 'id'
        ? { _id: asked, name: asked }
        : [{ ...EVENT, _id: `${query.get('zoneId')} ${query.get('from')}` }];
    };
  return createTestStore({
    answers: {
      'GET /zones/:id': answer('id'),
      'GET /last_played': answer('from'),
      'GET /zone-events': answer('zoneId'),
    },
  });
}

it('shows the tracks and media of the zone that was selected last', async () => {
  const { store } = openHistory({ a: 15 });
  store.dispatch(setDates(['d1', 'd2']));
  await Promise.all([
    store.dispatch(fetchZone('a')),
    store.dispatch(fetchObjects('a')),
    store.dispatch(fetchObjects('b')),
    store.dispatch(fetchZone('b')),
  ]);
  await expect.poll(() => store.getState().playbackHistory.loadingTracks).toBe(false);
  expect(store.getState().playbackHistory).toMatchObject({
    currentZone: { id: 'b' },
    tracks: [{ _id: 'b d1' }],
    objects: [{ _id: 'b d1' }],
    loadingZone: false,
  });
  store.dispatch(setCurrentZone(null));
  expect(store.getState().playbackHistory).toMatchObject({ currentZone: null, tracks: [], objects: [] });
});

it('sends a new request when the dates change, but not twice for the same dates', async () => {
  const { store, sentTo } = openHistory({ d1: 15 });
  const load = (from: string) => {
    store.dispatch(setDates([from, 'end']));
    return store.dispatch(fetchTracks('a'));
  };
  await Promise.all([load('d1'), load('d1'), load('d2')]);
  expect(sentTo('GET /last_played')).toHaveLength(2);
  expect(store.getState().playbackHistory.tracks).toMatchObject([{ _id: 'a d2' }]);
});

it('shows the last seven days until the user selects other dates', () => {
  vi.useFakeTimers({ now: new Date('2025-03-10T12:00:00Z') });
  const { store } = createTestStore();
  const dates = () => store.getState().playbackHistory.dates;
  store.dispatch(historyOpened());
  vi.setSystemTime(new Date('2025-04-10T12:00:00Z'));
  store.dispatch(historyOpened());
  expect(dates()).toEqual(['2025-04-03T12:00:00.000Z', '2025-04-10T12:00:00.000Z']);
  store.dispatch(setDates(['d1', 'd2']));
  store.dispatch(historyOpened());
  expect(dates()).toEqual(['d1', 'd2']);
});

it('leaves out incomplete events only', async () => {
  const { store } = createTestStore({
    answers: {
      'GET /zone-events': [
        { ...EVENT, type: null },
        { ...EVENT, name: null },
      ],
    },
  });
  await store.dispatch(fetchObjects('a'));
  expect(store.getState().playbackHistory.objects).toMatchObject([{ media: 's', name: '', coverImage: '' }]);
});
