import { afterEach, expect, it, vi } from 'vitest';
import { createTestStore, refuse, type Answers } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import type { Zone } from '../../core/zones/zoneTypes';
import { startTexts } from '../../texts/language';
import { playMediaOnZones } from './playMediaOnZones';
import { assignMediaToZones, playOnRemoteZones, selectRemotePlayTargets } from './playTo';

const zone = (id: string, more: Partial<Zone> = {}): Zone => ({
  _id: id,
  id,
  name: id,
  active: true,
  isStreaming: true,
  ...more,
});

const zones = [
  zone('bar', { streamingDevice: 'd1', authorizedStations: ['s0'] }),
  zone('terrace', { streamingDevice: 'd1', authorizedStations: ['s1'] }),
  zone('shop', { authorizedStations: [] }),
];
const media = { type: 'station', id: 's1' } as const;

/** Another computer has allowed the zone `bar` to play one more station. The page doesn't know that yet. */
const served = [{ ...zones[0], authorizedStations: ['s0', "head office's"] }, zones[1], zones[2]];
const EDITED: Answers = {
  'GET /zones': served,
  'GET /zones/:id': ({ path }) => served.find(each => path === `/zones/${each?.id}`),
  'PATCH /zones/:id': ({ path }) => ({
    hasStreamingDevice: !path.endsWith('shop'),
    streamingDevice: path.endsWith('shop') ? undefined : 'd1',
  }),
  'POST /zones/:id/command': { success: true },
};

const createService = (answers = EDITED) =>
  createTestStore({ answers, state: { zones: { zones, currentZone: zones[2] } } });

afterEach(() => vi.restoreAllMocks());

it('sends one command to each device, waits for none, and shows the new media of the zones', async () => {
  const { store, sentTo } = createService({
    ...EDITED,
    'POST /zones/:id/command': () => new Promise(() => {}),
  });
  await playMediaOnZones(store.dispatch, ['bar', 'terrace', 'shop'], media, { zones, isBrandAdmin: true });
  expect(Object.fromEntries(sentTo('PATCH /zones/:id').map(({ path, body }) => [path, body]))).toEqual({
    '/zones/bar': { mediaToPlay: media, authorizedStations: ['s0', "head office's", 's1'] },
    '/zones/terrace': { mediaToPlay: media },
    '/zones/shop': { mediaToPlay: media, authorizedStations: ['s1'] },
  });
  expect(sentTo('POST /zones/:id/command').map(({ path }) => path)).toEqual(['/zones/bar/command']);
  expect(store.getState().zones.zones.map(({ mediaToPlay }) => mediaToPlay)).toEqual([media, media, media]);
});

it('changes the lists of allowed media only for brand admins', async () => {
  const { store, sentTo } = createService();
  await playMediaOnZones(store.dispatch, ['bar'], media, { zones });
  expect(sentTo('PATCH /zones/:id').map(({ body }) => body)).toEqual([{ mediaToPlay: media }]);
  expect(sentTo('GET /zones/:id')).toEqual([]);
});

it('shows the accepted changes, and names the zones that were refused', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const showToast = vi.spyOn(toasts, 'showLastingToast').mockReturnValue();
  const { store, sentTo } = createService({
    ...EDITED,
    'PATCH /zones/shop': refuse(500),
    'POST /zones/:id/command': refuse(502),
  });
  const work = assignMediaToZones(store.dispatch, ['bar', 'shop'], media, { zones, isBrandAdmin: false });
  await expect(work).rejects.toThrow('Failed to play media to zones');
  expect(showToast).toHaveBeenCalledWith('error', expect.stringMatching(/: shop$/));
  expect(store.getState().zones.zones.map(({ mediaToPlay }) => mediaToPlay)).toEqual([
    media,
    undefined,
    undefined,
  ]);
  await vi.waitFor(() => expect(showToast).toHaveBeenCalledWith('warning', expect.stringMatching(/: bar$/)));
  await vi.waitFor(() => expect(sentTo('GET /zones')).toHaveLength(1), 3_000);
});

it('a message names only some of many zones, each with its location', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const showToast = vi.spyOn(toasts, 'showLastingToast').mockReturnValue();
  startTexts();
  const terraces = ['West', 'East', 'North', 'South', 'Pier'].map(locationName =>
    zone(`in ${locationName}`, { name: 'Terrace', locationName }),
  );
  const { store } = createTestStore({
    state: {
      locations: {
        locations: Array(2)
          .fill({ location_name: '' })
          .map((place, id) => ({ ...place, id })),
      },
    },
  });
  const ids = terraces.map(({ id }) => id);
  await assignMediaToZones(store.dispatch, ids, media, { zones: terraces, isBrandAdmin: false }).catch(
    () => {},
  );
  expect(showToast.mock.calls[0]?.[1]).toBe(
    'Failed to assign default media: Terrace (West), Terrace (East), Terrace (North), +2 more',
  );
});

it('asks the user for the zone if several have a device', () => {
  const { store, requests } = createService();
  const { remoteZones, singleTarget } = selectRemotePlayTargets(store.getState());
  expect(singleTarget).toBeNull();
  const play = { dispatch: store.dispatch, mediaToPlay: media, allZones: zones, isBrandAdmin: false };
  playOnRemoteZones({ ...play, mediaName: 'Late Room', remoteZones });
  expect(store.getState().selectZonesModal).toMatchObject({
    open: true,
    media: { id: 's1', name: 'Late Room' },
  });
  expect(requests).toEqual([]);
});
