// @vitest-environment happy-dom
import { act, cleanup, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { createTestStore, refuse } from '../../core/store/testStore';
import { forgetDeviceStatus } from '../../core/zones/deviceStatus';
import type { Zone } from '../../core/zones/zoneTypes';
import { currentZoneChosen } from '../../core/zones/zonesActions';
import { selectLockReason } from '../controls/controlSelectors';
import { syncZoneMedia } from '../start/zoneContext';
import { playerActions } from '../state/playerActions';
import { playerSlice } from '../state/playerSlice';
import { startDeviceEffects } from './deviceEffects';
import { refreshRemoteZonePlayback } from './remoteCommands';
import { useRemoteDeviceSync } from './useRemoteDeviceSync';

/**
 * The zone without a device, as the store knows it at first: the page itself plays its music.
 */
const zone: Zone = {
  _id: 'z1',
  id: 'z1',
  name: 'Bar',
  active: true,
  isStreaming: true,
  mediaToPlay: { type: 'station', id: 's1' },
  playing: { metadata: { id: 't1', title: 'Tide' } },
};
const withDevice = { ...zone, device: { brand: 'devodozu' } };

/**
 * `service.zone` is what the service would return, apart from the zone in the store. Changing it
 * imitates another computer, and the page learns of it only by loading the record again.
 */
function open() {
  const service: { zone: Zone } = { zone: withDevice };
  const { store } = createTestStore({
    answers: { 'GET /next': [{ _id: 't2' }], 'GET /zones/:id': () => service.zone },
    state: { zones: { zones: [zone], currentZone: zone } },
    playerReducer: playerSlice.reducer,
  });
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  renderHook(useRemoteDeviceSync, { wrapper });
  // The 20 ms let the effects of the hook and the requests they send finish before the state is
  // read.
  const after = async (change: () => unknown) => {
    await act(async () => {
      await change();
      await new Promise(resolve => setTimeout(resolve, 20));
    });
    return store.getState().player;
  };
  return { service, store, after };
}

it('when the zone gets a device or loses it, the device or the page takes over', async () => {
  const { store, after } = open();
  const choose = (current: Zone) => after(() => store.dispatch(currentZoneChosen(current)));
  expect(await choose(withDevice)).toMatchObject({ remoteDeviceMode: true, queue: [] });
  const other = { type: 'playlist', id: 'p1' } as const;
  // The device stays the same and only its media change, so the player follows them without a new
  // takeover.
  expect(await choose({ ...withDevice, mediaToPlay: other })).toMatchObject({ mediaToPlay: other });
  // Back on the page, the track comes from the zone's metadata and the queue from `GET /next`. The
  // music stays paused, so it doesn't start unasked.
  expect(await choose(zone)).toMatchObject({
    remoteDeviceMode: false,
    playing: false,
    currentTrack: { id: 't1' },
    queue: [{ id: 't2' }],
  });
});

it('the page notices a device that another computer has linked or removed, and does not start to play', async () => {
  const { service, store, after } = open();
  expect(await after(() => store.dispatch(syncZoneMedia(zone.id)))).toMatchObject({ remoteDeviceMode: true });
  service.zone = zone;
  const player = await after(() => store.dispatch(refreshRemoteZonePlayback(zone.id)));
  expect(player).toMatchObject({ remoteDeviceMode: false, playing: false });
});

describe('a device that reports its state', () => {
  const devices = [
    { id: 'own', brand: 'dudezid' },
    { id: 'spare', brand: 'dudezid' },
    { id: 'silent', brand: 'devodozu' },
  ];
  const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  // Runs on the fake clock: a delayed answer arrives only when `pass` moves the time on.
  const after = (ms: number) => new Promise(resolve => setTimeout(resolve, ms));

  beforeEach(() => {
    vi.useFakeTimers();
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    forgetDeviceStatus(zone.id);
    // Vitest runs the returned function after each test. Unmounting comes first, so that the hook
    // clears its timers on the fake clock where it set them.
    return () => {
      cleanup();
      vi.useRealTimers();
    };
  });

  /** Tests set `service.misses`: that many status requests fail, because the service doesn't know the device. */
  async function openLive({ reportMs = 0, commandMs = 0 } = {}) {
    // `linked` is the id of an entry in `devices`, or empty when the zone has none.
    const service = { linked: 'own', misses: 0, isPlaying: true };
    const { store, listen } = createTestStore({
      answers: {
        'GET /next': [{ _id: 't2' }],
        'GET /streaming-devices': devices,
        'GET /zones/:id': () => ({ ...zone, streamingDevice: service.linked }),
        'GET /zones/:id/device-status': async () => {
          if (service.misses > 0) {
            service.misses -= 1;
            return refuse(404);
          }
          // Read before the delay, so a slow report carries the state at the time of the request.
          // It may still say 'playing' after the device has paused.
          const state = service.isPlaying ? 'playing' : 'paused';
          await after(reportMs);
          return { online: true, state, playing: { title: 'Tide', source: 'dudezid' } };
        },
        'POST /zones/:id/command': async () => {
          await after(commandMs);
          service.isPlaying = false;
          return { success: true };
        },
      },
      state: { zones: { zones: [zone], currentZone: zone } },
      playerReducer: playerSlice.reducer,
    });
    startDeviceEffects(listen);
    renderHook(useRemoteDeviceSync, {
      wrapper: ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>,
    });
    const look = () => store.dispatch(syncZoneMedia(zone.id));
    await act(look);
    // Leaves time for the first status requests, which are a second apart when they are answered
    // at once.
    await pass(2_000);
    const read = () => ({
      lock: selectLockReason(store.getState()),
      online: store.getState().player.remoteDeviceOnlineByZoneId[zone.id],
    });
    return { service, store, look, read };
  }

  it('leaves the zone to the page when it is removed elsewhere, and is online when it is linked again', async () => {
    const { service, look, read } = await openLive();
    Object.assign(service, { linked: '', misses: Infinity });
    // The test doesn't load the zone itself here: the refused status requests must lead the page
    // to notice the removal.
    await pass(3_000);
    expect(read()).toEqual({ lock: null, online: undefined });
    Object.assign(service, { linked: 'own', misses: 0 });
    // Without a device nothing polls any more, so the new link is found by loading the zone.
    await act(look);
    await pass(1_000);
    expect(read()).toEqual({ lock: null, online: true });
  });

  // The spare device is online again after one refused request for the old one. The silent device
  // reports no status, so it can't be shown as online, and its lock is 'device'.
  it.each([
    { linked: 'spare', misses: 1, lock: null, online: true },
    { linked: 'silent', misses: Infinity, lock: 'device', online: undefined },
  ])('gives way to the newly linked $linked device', async ({ linked, misses, ...then }) => {
    const { service, read } = await openLive();
    Object.assign(service, { linked, misses });
    await pass(5_000);
    expect(read()).toEqual(then);
  });

  it.each([
    { pressedAt: 2_000, commandMs: 12_000 },
    { pressedAt: 11_500, commandMs: 3_000 },
  ])(
    'is shown as paused while its reports are late: clicked after $pressedAt ms, paused $commandMs ms later',
    async ({ pressedAt, commandMs }) => {
      const { store } = await openLive({ reportMs: 12_000, commandMs });
      // Counts `pressedAt` from the second status request. The first is answered after 12 s and
      // the next follows 1 s later, at 13 s, of which `openLive` has used 2 s. Pressed at 15 s,
      // the pause meets a report from 13 s that arrives at 25 s and still says 'playing'.
      await pass(11_000 + pressedAt);
      void store.dispatch(playerActions.setPause());
      const seen = new Set<boolean>();
      // Records the value after each change of the store, so even a brief return to 'playing'
      // would be caught. It begins after the click, because the pause is shown at once.
      store.subscribe(() => seen.add(store.getState().player.playing));
      await pass(40_000);
      expect([...seen]).toEqual([false]);
    },
  );
});
