import { describe, expect, it } from 'vitest';
import { userRecognized } from '../auth/authActions';
import type { ZoneEvent } from '../history/historyTypes';
import { normalizePlaylist } from '../playlists/playlistRecords';
import { normalizeStation } from '../stations/stationRecords';
import { createTestStore, type FakeRequest } from '../store/testStore';
import { currentZoneChosen, updateZoneMediaToPlay } from '../zones/zonesActions';
import type { Zone } from '../zones/zoneTypes';
import { fetchRecentlyPlayed, fetchStationsMadeForYou } from './homeOperations';
import { homeActions } from './homeSlice';
import { collectRecentlyPlayed, toRecentlyPlayedItem } from './recentlyPlayed';

const now = new Date(2026, 4, 20, 15);
const event = (type: string, media: string, day: number, hour = 0): ZoneEvent => ({
  _id: `${media}${day}${hour}`,
  type,
  media,
  name: `played ${media}`,
  coverImage: '',
  date: new Date(2026, 4, day, hour).toISOString(),
});
const zone = (id: string, authorizedStations: string[] = []): Zone => ({
  _id: id,
  id,
  name: id,
  active: true,
  isStreaming: false,
  authorizedStations,
});

describe('recently played', () => {
  const keys = (events: ZoneEvent[]) => events.map(({ type, media }) => `${type}:${media}`);

  it('lists each item once, newest first, from midnight seven days ago', () => {
    const events = [
      event('STATION', 's1', 20, 10),
      event('playlist', 'p1', 19),
      event('station', 's1', 20, 12),
      event('station', 'first', 13, 0),
      event('station', 'old', 12, 23),
    ];
    expect(keys(collectRecentlyPlayed(events, { now, dedupe: true }))).toEqual([
      'station:s1',
      'playlist:p1',
      'station:first',
    ]);
    expect(collectRecentlyPlayed(events, { now, limit: 2 })).toEqual([events[2], events[0]]);
  });

  it("shows the user's copy of a pre-made item, and nothing that the zone may not play", () => {
    const library = {
      stations: [
        normalizeStation({ id: 'copy', name: 'My copy', preMadeOriginId: 'pre' }),
        normalizeStation({ id: 'elsewhere' }),
      ],
      playlists: [],
      sharedPlaylists: [normalizePlaylist({ id: 'shared', coverImage: 'cover.png' })],
      schedules: [],
    };
    const events = ['pre', 'elsewhere', 'unknown', 'copy'].map((id, at) => event('station', id, 19, 20 - at));
    const context = { library, zone: zone('z', ['copy']) };
    expect(keys(collectRecentlyPlayed(events, { now, dedupe: true, context }))).toEqual(['station:copy']);
    const asAdmin = { ...context, isBrandAdmin: true };
    expect(collectRecentlyPlayed(events, { now, dedupe: true, context: asAdmin })).toHaveLength(2);

    expect(toRecentlyPlayedItem(event('Station', 'pre', 19), library)).toMatchObject({ name: 'My copy' });
    expect(toRecentlyPlayedItem(event('playlist', 'shared', 19), library)).toEqual({
      type: 'PLAYLIST',
      id: 'shared',
      _id: 'shared',
      name: 'played shared',
      coverImage: 'cover.png',
    });
    expect(toRecentlyPlayedItem(event('station', 'unknown', 19), library)).toBeNull();
  });

  it('belongs to the zone that was selected last', async () => {
    const today = new Date();
    const release: Record<string, () => void> = {};
    const { store } = createTestStore({
      state: { zones: { currentZone: zone('z1') } },
      answers: {
        'GET /zone-events': async ({ query }: FakeRequest) => {
          const id = query.get('zoneId') ?? '';
          await new Promise<void>(resolve => (release[id] = resolve));
          return [{ type: 'station', media: id, date: today.toISOString() }];
        },
      },
    });
    const first = store.dispatch(fetchRecentlyPlayed({ force: true }));
    store.dispatch(currentZoneChosen(zone('z2')));
    await expect.poll(() => Object.keys(release)).toEqual(['z1', 'z2']);
    release.z2?.();
    await expect.poll(() => store.getState().home.recentlyPlayed).toMatchObject([{ media: 'z2' }]);
    release.z1?.();
    await first;
    expect(store.getState().home.recentlyPlayed).toMatchObject([{ media: 'z2' }]);

    store.dispatch(homeActions.clearRecentlyPlayed());
    store.dispatch(homeActions.removeRecentlyPlayed({ type: 'STATION', id: 'z2' }));
    expect(store.getState().home.dismissedRecentlyPlayed).toEqual(['station:z2']);
  });

  it('shows a removed item again when it is played again', () => {
    const state = { home: { dismissedRecentlyPlayed: ['station:s1', 'playlist:p1'] } };
    const { store } = createTestStore({ state });
    store.dispatch(updateZoneMediaToPlay({ id: 'z1', context: { type: 'station', id: 's1' } }));
    expect(store.getState().home.dismissedRecentlyPlayed).toEqual(['playlist:p1']);
  });
});

it('ignores responses for the former user, and loads the stations for the new one', async () => {
  const releases: (() => void)[] = [];
  const { store } = createTestStore({
    state: { auth: { canHandlePreMadeStations: true, user: { id: 'ann', email: '', role: 'location' } } },
    answers: {
      'GET /pre-mades/stations': async ({ query }: FakeRequest) => {
        await new Promise<void>(resolve => releases.push(resolve));
        return [{ _id: query.get('businessType') }];
      },
    },
  });
  const former = store.dispatch(fetchStationsMadeForYou('bar'));
  store.dispatch(userRecognized({ id: 'bob', email: '', role: 'location' }));
  const present = store.dispatch(fetchStationsMadeForYou('hotel'));
  await expect.poll(() => releases).toHaveLength(2);
  releases[1]?.();
  await present;
  releases[0]?.();
  await former;
  expect(store.getState().home).toMatchObject({
    stationsForYou: [{ id: 'hotel' }],
    loadingStationsForYou: false,
  });
});
