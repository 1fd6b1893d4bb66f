// @vitest-environment happy-dom
import { act, cleanup, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { userLeft } from '../../core/auth/authActions';
import type { User } from '../../core/auth/authTypes';
import { createTestStore } from '../../core/store/testStore';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import type { Zone } from '../../core/zones/zoneTypes';
import { setCurrentTrack } from '../state/playerChanges';
import { playerSlice } from '../state/playerSlice';
import type { PlayerState } from '../state/playerTypes';
import { toQueued } from '../queue/queuedTracks';
import { useMediaSessionHandlers } from './useMediaSessionHandlers';
import { usePlaybackShortcuts } from './usePlaybackShortcuts';

const user: User = { id: 'u', email: '', role: 'location', permissions: [] };
const track = toQueued(normalizeTrack({ id: 't', title: 'Rain', artistName: 'Ada', duration: 200 }));

function start(useHook: () => void, player: Partial<PlayerState> = {}, zone?: Partial<Zone>) {
  const { store } = createTestStore({
    state: {
      auth: { user },
      player: { currentTrack: track, duration: 200, playing: true, ...player },
      zones: zone && {
        currentZone: { id: 'z', _id: 'z', name: '', active: true, isStreaming: false, ...zone },
      },
    },
    playerReducer: playerSlice.reducer,
  });
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  renderHook(useHook, { wrapper });
  return { store, player: () => store.getState().player };
}

afterEach(() => {
  cleanup();
  document.body.innerHTML = '';
  vi.useRealTimers();
});

const press = (code: string, target: Element = document.body, options: KeyboardEventInit = {}) =>
  !target.dispatchEvent(new KeyboardEvent('keydown', { code, bubbles: true, cancelable: true, ...options }));

it.each<[string, Partial<PlayerState>, Partial<PlayerState>]>([
  ['Space', {}, { playing: false }],
  ['MediaPlayPause', { playing: false }, { playing: true }],
  ['ArrowRight', { currentTime: 197 }, { currentTime: 200 }],
  ['ArrowLeft', { currentTime: 3 }, { currentTime: 0 }],
  ['Equal', { volume: 0.3 }, { volume: 0.4 }],
  ['NumpadAdd', { volume: 0.95 }, { volume: 1 }],
  ['Minus', { volume: 0.05 }, { volume: 0, muted: true }],
  ['KeyM', { volume: 0.6 }, { volume: 0, lastNonZeroVolume: 0.6 }],
])('the key %s changes the player from %o to %o', (code, before, after) => {
  const { player } = start(usePlaybackShortcuts, before);
  expect(press(code)).toBe(true);
  expect(player()).toMatchObject(after);
});

it.each<[markup: string, code: string, options: KeyboardEventInit]>([
  ['<input>', 'Space', {}],
  ['<input>', 'MediaPlayPause', {}],
  ['<input>', 'KeyM', {}],
  ['<button></button>', 'Space', {}],
  ['<div role="slider"></div>', 'ArrowRight', {}],
  ['<p></p>', 'Minus', { ctrlKey: true }],
  ['<p></p>', 'KeyA', {}],
])('a focused %s keeps the key %s %o for itself', (markup, code, options) => {
  const { player } = start(usePlaybackShortcuts);
  document.body.innerHTML = markup;
  const before = player();
  expect(press(code, document.body.children[0], options)).toBe(false);
  expect(player()).toBe(before);
});

it('media keys and letters also work while a button has the focus, and a held key acts only once', () => {
  const { player } = start(usePlaybackShortcuts);
  document.body.innerHTML = '<button></button>';
  press('MediaPlayPause', document.body.children[0]);
  press('KeyM', document.body.children[0]);
  expect(player()).toMatchObject({ playing: false, volume: 0 });
  press('Space');
  expect(press('Space', document.body, { repeat: true })).toBe(true);
  expect(player().playing).toBe(true);
});

it('"Next" does not cut off the last track', async () => {
  const { player } = start(usePlaybackShortcuts);
  press('MediaTrackNext');
  await new Promise(resolve => setTimeout(resolve, 10));
  expect(player()).toMatchObject({ playing: true, currentTrack: track });
});

it('ignores all keys without a track or a user', () => {
  const { store } = start(usePlaybackShortcuts, { currentTrack: null });
  expect(press('Space')).toBe(false);
  store.dispatch(setCurrentTrack(track));
  expect(press('Space')).toBe(true);
  act(() => void store.dispatch(userLeft()));
  store.dispatch(setCurrentTrack(track));
  expect(press('Space')).toBe(false);
});

/** A stand-in for the system's media panel. */
const system = {
  handlers: new Map<string, (details: Partial<MediaSessionActionDetails>) => void>(),
  metadata: null as MediaMetadataInit | null,
  position: undefined as MediaPositionState | undefined,
  setActionHandler: (name: string, handler: () => void) => void system.handlers.set(name, handler),
  setPositionState: (position: MediaPositionState) => void (system.position = position),
};

beforeEach(() => {
  vi.stubGlobal(
    'MediaMetadata',
    class {
      constructor(fields: object) {
        Object.assign(this, fields);
      }
    },
  );
  Object.defineProperty(navigator, 'mediaSession', { value: system, configurable: true });
  Object.assign(system, { metadata: null, position: undefined });
});

const ask = (name: string, details: Partial<MediaSessionActionDetails> = {}) =>
  act(async () => system.handlers.get(name)?.(details));

it.each<[string, Partial<MediaSessionActionDetails>, number]>([
  ['seekforward', {}, 110],
  ['seekforward', { seekOffset: 30 }, 130],
  ['seekbackward', { seekOffset: 120 }, 0],
  ['seekto', { seekTime: 500 }, 200],
  ['seekto', {}, 100],
])("the system's %s %o seeks from 100 s to %d s", async (name, details, time) => {
  const { player } = start(useMediaSessionHandlers, { currentTime: 100 });
  await ask(name, details);
  expect(player().currentTime).toBe(time);
});

it("the system's media panel can not seek on a device", async () => {
  const device = { streamingDevice: 'd', device: { brand: 'dudezid' } };
  const { player } = start(useMediaSessionHandlers, { playing: false, currentTime: 100 }, device);
  await ask('seekforward');
  expect(player()).toMatchObject({ currentTime: 100, playing: false });
});

it("after a sign-out the system's media panel shows no track, and its buttons play nothing", async () => {
  const { store, player } = start(useMediaSessionHandlers);
  await ask('pause');
  expect(player().playing).toBe(false);
  system.metadata = { title: 'Rain' };
  act(() => void store.dispatch(userLeft()));
  expect(system.metadata).toBe(null);
  store.dispatch(setCurrentTrack(track));
  await ask('play');
  expect(player().playing).toBe(false);
});

it("the system's media panel shows the last of several quick tracks, and its position", async () => {
  vi.useFakeTimers();
  const { store } = start(useMediaSessionHandlers, { currentTime: 12 });
  expect(system.position).toEqual({ duration: 200, playbackRate: 1, position: 12 });
  const cover = 'http://covers.test/2';
  for (const [id, title, coverImage] of [
    ['t1', 'Snow', ''],
    ['t2', '', cover],
  ])
    act(() => void store.dispatch(setCurrentTrack(normalizeTrack({ id, title, coverImage }))));
  await vi.advanceTimersByTimeAsync(1_000);
  expect(system.metadata).toMatchObject({
    title: 'Orvalia',
    artist: '',
    artwork: [{ src: cover, type: 'image/jpeg' }],
  });
});
