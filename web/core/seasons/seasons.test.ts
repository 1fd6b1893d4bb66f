import { expect, it, vi } from 'vitest';
import { createTestStore, refuse, type FakeRequest } from '../store/testStore';
import { sortSeasonsByProximity } from './seasonRules';
import { fetchCurrentSeasonalContent } from './seasonsOperations';

const season = (key: string, month?: number, day = 1, isCurrent = true) => ({
  key,
  isCurrent,
  startsOn: month ? { month, day } : undefined,
});

it('the season with the nearest start comes first, also around New Year', () => {
  const seasons = [season('none'), season('spring', 3, 20), season('christmas', 12, 20), season('odd', 13)];
  const sorted = sortSeasonsByProximity(seasons, new Date(2026, 0, 5, 23, 59));
  expect(sorted.map(({ key }) => key)).toEqual(['christmas', 'spring', 'none', 'odd']);
});

it('shows the part that could be loaded, and retries the rest', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { store, sentTo } = createTestStore({
    state: { auth: { canHandlePreMadeStations: true, canHandlePreMadePlaylists: true } },
    answers: {
      'GET /enums/seasons/current': [season('winter', 12), season('past', 1, 1, false)],
      'GET /pre-mades/stations': refuse(500),
      'GET /pre-mades/playlists': ({ query }: FakeRequest) => [{ _id: query.get('season') }],
    },
  });
  await store.dispatch(fetchCurrentSeasonalContent());
  expect(store.getState().seasons).toMatchObject({
    loaded: true,
    seasons: [{ key: 'winter' }],
    stationsBySeason: { winter: [] },
    playlistsBySeason: { winter: [{ id: 'winter' }] },
    failed: ['stations'],
  });
  expect(log.mock.calls[0]?.[0]).toBe('Failed to fetch seasonal stations for "winter"');
  await store.dispatch(fetchCurrentSeasonalContent());
  expect(sentTo('GET /pre-mades/stations')).toHaveLength(2);
  log.mockRestore();
});
