// @vitest-environment happy-dom
import { act, cleanup, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { userLeft } from '../../core/auth/authActions';
import { persistedSlices } from '../../core/store/persistedSlices';
import { createTestStore, refuse } from '../../core/store/testStore';
import type { Zone } from '../../core/zones/zoneTypes';
import { setCurrentZone } from '../../core/zones/zonesOperations';
import { updatePlayingStatus } from '../state/playerChanges';
import { playerSlice } from '../state/playerSlice';
import { startPlayingContext } from './startOperations';
import { useOfflineZone } from './useOfflineZone';
import { storeUnsentMedia } from './zoneContext';

/**
 * Without overrides a zone has no streaming device, so of the three zones below only `terrace` has
 * one.
 */
const zoneOf = (id: string, more: Partial<Zone> = {}): Zone => ({
  _id: id,
  id,
  name: id,
  active: true,
  isStreaming: false,
  ...more,
});
const terrace = zoneOf('terrace', { streamingDevice: 'd1' });
const floor = zoneOf('floor');
const bar = zoneOf('bar', { mediaToPlay: { type: 'station', id: 'own' } });
const zones = [terrace, floor, bar];

let isOnline = true;
const setOnline = (value: boolean) =>
  act(async () => {
    // The flag changes before the event fires, because listeners that read `navigator.onLine` must
    // already find the new value.
    isOnline = value;
    dispatchEvent(new Event(value ? 'online' : 'offline'));
  });

/**
 * `held` replaces only the zones in the store. The GET answers still come from the constants
 * above, so media stored offline exist in the page alone.
 */
function open(currentZone: Zone, held = zones) {
  const test = createTestStore({
    answers: {
      ...Object.fromEntries(zones.map(zone => [`GET /zones/${zone.id}`, zone])),
      'PATCH /zones/bar': refuse(403),
      'PATCH /zones/:id': {},
    },
    state: { zones: { ownerUserId: 'u1', zones: held, currentZone } },
    playerReducer: playerSlice.reducer,
  });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={test.store}>{children}</Provider>
  );
  renderHook(useOfflineZone, { wrapper });
  return { ...test, current: () => test.store.getState().zones.currentZone?.id };
}

beforeEach(() => {
  isOnline = true;
  vi.stubGlobal('IN_DESKTOP_ENV', true);
  // The getter reads `isOnline` on each access, so a test can switch the network without a new
  // mock.
  vi.spyOn(navigator, 'onLine', 'get').mockImplementation(() => isOnline);
});
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

type Store = ReturnType<typeof open>['store'];

// Each row starts in `terrace` and is moved to `floor` by the outage. With no action the end of
// the outage leads back to `terrace`; a chosen zone stays, and playing music keeps `floor`.
it.each([
  { meanwhile: 'nothing', act: () => {}, after: 'terrace' },
  { meanwhile: 'another zone', act: ({ dispatch }: Store) => dispatch(setCurrentZone(bar)), after: 'bar' },
  { meanwhile: 'music', act: ({ dispatch }: Store) => dispatch(updatePlayingStatus(true)), after: 'floor' },
])(
  'during an outage a zone without a device plays; if the user chooses $meanwhile, it ends in "$after"',
  async given => {
    const { store, current } = open(terrace);
    await setOnline(false);
    expect(current()).toBe('floor');
    // The move is temporary: the state to be persisted still names `terrace` while the store
    // already says `floor`.
    expect(persistedSlices.zones.write(store.getState().zones)?.currentZone?.id).toBe('terrace');
    await act(async () => void given.act(store));
    await setOnline(true);
    await vi.waitFor(() => expect(current()).toBe(given.after));
  },
);

it('an outage does not cancel music that is loading', async () => {
  const { store } = open(floor);
  onTestFinished(() => void store.dispatch(userLeft()));
  void store.dispatch(startPlayingContext({ mediaToPlay: { type: 'station', id: 'jazz' } }));
  await vi.waitFor(() => expect(store.getState().player.loading).toBe(true));
  // The start isn't awaited, so the outage hits it while it loads. An unchanged number shows that
  // no other operation has replaced it.
  const { startNumber } = store.getState().player;
  await setOnline(false);
  expect(store.getState().player.startNumber).toBe(startNumber);
});

it('after an outage each zone gets the media that were chosen offline, even before a restart', async () => {
  // Set without an event, since the hook must find the outage on its first render.
  isOnline = false;
  const jazz = { type: 'station', id: 'jazz' } as const;
  const before = open(floor);
  before.store.dispatch(storeUnsentMedia(floor, jazz));
  await act(() => before.store.dispatch(setCurrentZone(bar)));
  before.store.dispatch(storeUnsentMedia(bar, jazz));
  // Unmounts the first page, so that only the second one reacts when the network returns.
  cleanup();
  const { currentZone, zones: held } = before.store.getState().zones;
  // Acts as the restart: a new store takes over the zones with their unsent media. `bar` is
  // current now, so `floor` must get its media without being the current zone.
  const { store, sentTo } = open(currentZone ?? bar, held);
  await setOnline(true);
  // `toMatchObject` also compares the array's length, so a second request for `floor` would fail
  // here.
  await vi.waitFor(() =>
    expect(sentTo('PATCH /zones/floor')).toMatchObject([{ body: { mediaToPlay: jazz } }]),
  );
  // The service refuses this station for the zone `bar`, so the page no longer tries to send it.
  await vi.waitFor(() =>
    expect(store.getState().zones.zones.some(({ mediaAtService }) => mediaAtService !== undefined)).toBe(
      false,
    ),
  );
});
