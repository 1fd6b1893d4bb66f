// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, renderHook, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { useAppSelector } from '../../core/store/hooks';
import { type Answers, createTestStore, refuse } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import { fetchZoneById } from '../../core/zones/zonesOperations';
import { selectZone } from '../../core/zones/zonesSelectors';
import type { LiveMetadata, Zone } from '../../core/zones/zoneTypes';
import { startTexts } from '../../texts/language';
import { startDeviceEffects } from '../device/deviceEffects';
import { playerSlice } from '../state/playerSlice';
import { useZonesRemotePolling } from './useZonesRemotePolling';
import { ZoneRemoteControls } from './ZoneRemoteControls';

startTexts();
beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

/** Each test has its own zone id, because the status of devices is cached. */
let zoneCount = 0;

const playing = (metadata: Partial<LiveMetadata>) => ({ source: 'dudezid', metadata });

function start(zone: Partial<Zone> = {}, answers: Answers = {}) {
  const id = `z${++zoneCount}`;
  const test = createTestStore({
    playerReducer: playerSlice.reducer,
    answers: {
      'POST /zones/:id/command': { success: true },
      'GET /zones/:id/device-status': { online: true, playing: playing({ state: 'paused', volume: 20 }) },
      ...answers,
    },
    state: {
      zones: {
        zones: [
          {
            id,
            _id: id,
            name: 'Bar',
            active: true,
            isStreaming: true,
            streamingDevice: 'd',
            device: { brand: 'Dudezid' },
            online: true,
            playing: playing({ state: 'playing', volume: 50, durationMs: 100_000, positionMs: 61_000 }),
            ...zone,
          },
        ],
      },
    },
  });
  const wrapper = ({ children }: { children: ReactNode }) => (
    <Provider store={test.store}>{children}</Provider>
  );
  function Shown({ variant }: { variant?: 'nowPlaying' }) {
    const shown = useAppSelector(state => selectZone(state, id));
    return shown && <ZoneRemoteControls zone={shown} variant={variant} />;
  }
  return {
    ...test,
    wrapper,
    zone: () => selectZone(test.store.getState(), id),
    show: (variant?: 'nowPlaying') => render(<Shown variant={variant} />, { wrapper }),
    commands: () => test.sentTo('POST /zones/:id/command').map(({ body }) => body),
    asked: () => test.sentTo('GET /zones/:id/device-status').length,
  };
}

const press = (name: string) => act(async () => screen.getByRole('button', { name }).click());
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const isDisabled = (name: string) =>
  screen.getByRole('button', { name }).getAttribute('aria-disabled') === 'true';

it('a pause is shown at once, and the status of the device is requested a moment later', async () => {
  const { show, commands, asked, zone } = start();
  show();
  expect(screen.queryByRole('button', { name: 'Previous' })).toBeNull();
  await press('Pause');
  expect(commands()).toEqual([{ type: 'pause', params: {} }]);
  expect(isDisabled('Next')).toBe(true);
  await pass(290);
  expect(asked()).toBe(0);
  await pass(20);
  expect(asked()).toBe(1);
  expect(zone()?.playing?.metadata?.state).toBe('paused');
  expect(isDisabled('Play')).toBe(false);

  await press('Next');
  await pass(2_900);
  expect(asked()).toBe(1);
  await pass(200);
  expect(asked()).toBe(2);
});

it('the button does what it shows, even before the device has reported its state', async () => {
  const { show, commands } = start({}, { 'GET /zones/:id/device-status': refuse(500) });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  show();
  await press('Pause');
  await pass(300);
  await press('Play');
  expect(commands()).toEqual([
    { type: 'pause', params: {} },
    { type: 'resume', params: {} },
  ]);
});

it('after a refused command the user is told, and the real state of the device is shown', async () => {
  const toast = vi.spyOn(toasts, 'showErrorToast').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { show } = start({}, { 'POST /zones/:id/command': refuse(500) });
  show();
  await press('Pause');
  expect(toast).toHaveBeenCalledWith('Failed to send command to device');
  expect(isDisabled('Pause')).toBe(false);
});

it.each([
  ['is offline', { online: false }, 3],
  ['accepts no commands', { device: { brand: 'DevodoZu' } }, 0],
])('a device that %s gets no commands', async (_, zone, buttons) => {
  const { show, commands } = start(zone);
  show();
  expect(screen.queryAllByRole('button')).toHaveLength(buttons);
  for (const button of screen.queryAllByRole('button')) fireEvent.click(button);
  await pass(100);
  expect(commands()).toEqual([]);
  expect(screen.queryByRole('slider')).toBeNull();
});

it('sends the volume when the slider rests, and ignores older reports', async () => {
  const { show, commands, wrapper } = start();
  show();
  await press('Volume');
  await pass(500);
  const slider = screen.getByRole('slider', { name: 'Volume' });
  fireEvent.keyDown(slider, { key: 'PageUp' });
  await pass(0);
  expect(commands()).toEqual([{ type: 'set_volume', params: { volume: 60 } }]);
  renderHook(() => useZonesRemotePolling(true), { wrapper });
  await pass(100);
  expect(slider.getAttribute('aria-valuenow')).toBe('60');
  expect(commands()).toHaveLength(1);
});

it('Tab closes the volume slider, and does not move on to the next element of the page', async () => {
  start().show();
  await press('Volume');
  await pass(500);
  const isLetThrough = fireEvent.keyDown(screen.getByRole('slider', { name: 'Volume' }), { key: 'Tab' });
  expect(isLetThrough).toBe(false);
  await pass(500);
  expect(screen.queryByRole('slider', { name: 'Volume' })).toBe(null);
});

it('after a refused volume the previous one is shown', async () => {
  vi.spyOn(toasts, 'showErrorToast').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { show } = start({}, { 'POST /zones/:id/command': refuse(500) });
  show();
  await press('Volume');
  await pass(500);
  const slider = screen.getByRole('slider', { name: 'Volume' });
  fireEvent.keyDown(slider, { key: 'End' });
  expect(slider.getAttribute('aria-valuenow')).toBe('100');
  await pass(0);
  expect(slider.getAttribute('aria-valuenow')).toBe('50');
});

it('the shown position moves on to the end of the track', async () => {
  const { show } = start();
  show('nowPlaying');
  expect(screen.getByText('1:01')).toBeTruthy();
  await pass(2_000);
  expect(screen.getByText('1:03')).toBeTruthy();
  await pass(60_000);
  expect(screen.getAllByText('1:40')).toHaveLength(2);
});

it('polls devices every five seconds, except those that the service does not know', async () => {
  const warning = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const known = start();
  renderHook(() => useZonesRemotePolling(true), known);
  await pass(10_000);
  expect(known.asked()).toBe(3);
  expect(known.zone()?.playing?.metadata?.state).toBe('paused');
  cleanup();

  const unknown = start({}, { 'GET /zones/:id/device-status': refuse(404) });
  renderHook(() => useZonesRemotePolling(true), unknown);
  await pass(20_000);
  expect(unknown.asked()).toBe(1);
  // The zone's own record still says that the device is online.
  unknown.show();
  expect(isDisabled('Pause')).toBe(true);
  expect(warning).toHaveBeenCalledTimes(1);
});

it('an offline device that was removed leaves neither its zone nor the next device offline', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  let status: object = { online: false };
  let streamingDevice: string | null = null;
  const { store, listen, wrapper, zone, show } = start(
    {},
    {
      'GET /zones/:id/device-status': () => status,
      'GET /streaming-devices': [{ id: 'd', brand: 'Dudezid' }],
      'GET /zones/:id': () => ({
        ...zone(),
        online: undefined,
        device: undefined,
        streamingDevice,
        playing: { started: new Date().toISOString(), source: 'web' },
      }),
    },
  );
  startDeviceEffects(listen);
  renderHook(() => useZonesRemotePolling(true), { wrapper });
  await pass(0);
  expect(zone()?.isStreaming).toBe(false);
  status = refuse(404);
  await pass(5_000);
  expect(zone()?.isStreaming).toBe(true);

  status = { online: true, playing: playing({ state: 'playing' }) };
  streamingDevice = 'd';
  await act(() => store.dispatch(fetchZoneById(zone()?.id ?? '')));
  await pass(0);
  show();
  expect(isDisabled('Pause')).toBe(false);
});
