// @vitest-environment happy-dom
import type { UnknownAction } from '@reduxjs/toolkit';
import { act, cleanup, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, expect, it, vi } from 'vitest';
import { setToken, userRecognized } from '../../core/auth/authActions';
import type { User } from '../../core/auth/authTypes';
import { setServiceUnreachable } from '../../core/service/network';
import { registerPlayer } from '../../core/store/playerPort';
import { type Answers, createTestStore, refuse } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import type { Zone } from '../../core/zones/zoneTypes';
import { applyToggleMute, syncFromMiniPlayer, syncPlaybackTime } from '../../playback/state/playerChanges';
import { playerSlice } from '../../playback/state/playerSlice';
import type { PlayerState, QueuedTrack } from '../../playback/state/playerTypes';
import { startTexts } from '../../texts/language';
import { DesktopBridge } from './DesktopBridge';

startTexts();
afterEach(cleanup);

const track = { id: 't', title: 'Rain', queueId: 1 } as QueuedTrack;
const user: User = { id: 'u', email: '', role: 'location-admin', permissions: ['track:like'] };

/** A stand-in for the objects that preload.ts adds to the window. */
function openDesktop() {
  const listeners = new Map<string, Set<(event: null, ...values: unknown[]) => void>>();
  const reports: Record<string, unknown[]> = {};
  const bridge = new Proxy<Record<string, unknown>>(
    {},
    {
      get: (_, name) =>
        String(name).startsWith('on')
          ? (listener: () => void) => {
              const own = listeners.get(String(name)) ?? new Set();
              listeners.set(String(name), own.add(listener));
              return () => own.delete(listener);
            }
          : (value: unknown) => void (reports[String(name)] ??= []).push(value),
    },
  );
  vi.stubGlobal('IN_DESKTOP_ENV', true);
  vi.stubGlobal('desktopPlayback', bridge);
  vi.stubGlobal('miniPlayer', bridge);
  return {
    reports,
    send: (name: string, ...values: unknown[]) =>
      act(async () => listeners.get(name)?.forEach(listener => listener(null, ...values))),
  };
}

type Options = { answers?: Answers; player?: Partial<PlayerState>; user?: User | null; zone?: Partial<Zone> };

async function start({ answers = {}, player, user = null, zone }: Options = {}) {
  const desktop = openDesktop();
  const asked: UnknownAction[] = [];
  const test = createTestStore({
    answers: { 'GET /offline-content/': [], ...answers },
    state: {
      auth: { user },
      player,
      zones: {
        currentZone: zone ? { id: 'z', _id: 'z', name: '', active: true, isStreaming: false, ...zone } : null,
      },
    },
    playerReducer: playerSlice.reducer,
    playerMiddleware: () => next => action => {
      asked.push(action as UnknownAction);
      return next(action);
    },
  });
  await act(async () =>
    render(
      <Provider store={test.store}>
        <DesktopBridge />
      </Provider>,
    ),
  );
  return {
    ...test,
    ...desktop,
    /** The payloads of the dispatched actions `player/<name>`. */
    askedFor: (name: string) =>
      asked.filter(({ type }) => type === `player/${name}`).map(({ payload }) => payload),
  };
}

it('tells the host at once that nobody is signed in and nothing plays', async () => {
  const { reports } = await start();
  expect(reports).toMatchObject({
    setLanguage: ['en'],
    setAuthState: [{ loggedIn: false, role: null, permissions: [], isBrandAdmin: false }],
    setPlaying: [false],
    setTrackState: [{ hasCurrentTrack: false, hasNextTrack: false, hasPreviousTrack: false }],
  });
});

it("sends the user's permissions to the host, and again when they change", async () => {
  const { reports, store } = await start({ player: { currentTrack: track, queue: [track] } });
  const recognize = (next: User) => act(async () => void store.dispatch(userRecognized(next)));
  await recognize(user);
  await recognize({ ...user, email: 'new' });
  await recognize({ ...user, permissions: ['track:ban'] });
  const signedIn = { loggedIn: true, role: 'location-admin', isBrandAdmin: false };
  expect(reports.setAuthState?.slice(1)).toEqual([
    { ...signedIn, permissions: ['track:like'] },
    { ...signedIn, permissions: ['track:ban'] },
  ]);
  expect(reports.setTrackState).toEqual([
    { hasCurrentTrack: true, hasNextTrack: true, hasPreviousTrack: false },
  ]);
  expect(reports.syncState?.at(-1)).toMatchObject({
    currentTrack: track,
    canLikeTrack: false,
    canBanTrack: true,
    isTrackLiked: false,
  });
});

it('reports to the host after each token refresh, so that it writes the new session to disk', async () => {
  const { reports, store } = await start({ user });
  const session = { refreshToken: '', expiresAt: '', refreshTokenExpiresAt: '' };
  for (const token of ['one', 'two'])
    await act(async () => void store.dispatch(setToken({ token: { ...session, token } })));
  expect(reports.setAuthState).toHaveLength(3);
});

it('enables Next and Previous in menus and mini player while a device plays', async () => {
  const player = { currentTrack: track, remoteDeviceMode: true };
  const { reports } = await start({ user, player, zone: { device: { brand: 'dudezid' }, online: true } });
  expect(reports.setTrackState).toMatchObject([{ hasNextTrack: true, hasPreviousTrack: true }]);
  expect(reports.syncState?.[0]).toMatchObject({
    hasNext: true,
    hasPrevious: true,
    zone: { device: { brand: 'dudezid' }, online: true },
  });
});

it('tells the mini player that the service is unreachable', async () => {
  const { reports } = await start({ user });
  act(() => setServiceUnreachable(true));
  expect(reports.syncState?.at(-1)).toMatchObject({ isOffline: true });
  act(() => setServiceUnreachable(false));
  expect(reports.syncState?.at(-1)).toMatchObject({ isOffline: false });
});

it('sends the position every second, also while paused, and the whole state when the mini player opens', async () => {
  const { store, reports, send } = await start({
    user,
    player: { currentTrack: track, currentTime: 5, duration: 90 },
  });
  for (const time of [5.4, 7]) await act(async () => void store.dispatch(syncPlaybackTime(time)));
  const times = reports.syncState?.filter(state => !Object.hasOwn(state as object, 'volume'));
  expect(times).toEqual([5, 7].map(currentTime => ({ currentTime, duration: 90 })));
  await send('onMiniOpened');
  expect(reports.syncState?.at(-1)).toMatchObject({ currentTrack: track, volume: 0.5, currentTime: 7 });
});

it('lets a mini player that opens while muted restore the old volume', async () => {
  const player = { currentTrack: track, muted: true, volume: 0, lastNonZeroVolume: 0.7 };
  const { reports, send } = await start({ user, player });
  await send('onMiniOpened');
  const told = reports.syncState?.map(state => syncFromMiniPlayer(state as object)) ?? [];
  const mini = [...told, applyToggleMute()].reduce(playerSlice.reducer, playerSlice.getInitialState());
  expect(mini.volume).toBe(0.7);
});

it.each([
  { command: ['onVolumeUp'], player: { volume: 0.95 }, asked: { applyVolume: [{ volume: 1 }] } },
  { command: ['onVolumeUp'], player: { volume: 0.2 }, asked: { applyVolume: [{ volume: 0.3 }] } },
  { command: ['onVolumeDown'], player: { volume: 0.05 }, asked: { applyVolume: [{ volume: 0 }] } },
  {
    command: ['onSeekForward'],
    player: { currentTime: 88 },
    asked: { setTime: [{ time: 90, shouldSeek: true }] },
  },
  {
    command: ['onSeekBackward'],
    player: { currentTime: 4 },
    asked: { setTime: [{ time: 0, shouldSeek: true }] },
  },
  { command: ['onSeekForward'], player: { duration: 0 }, asked: { setTime: [] } },
  { command: ['onPlayPause'], player: { playing: true }, asked: { applyPause: [undefined] } },
  { command: ['onMiniCmd', 'play-pause'], player: {}, asked: { applyResumePlaying: [undefined] } },
  { command: ['onMiniCmd', 'seek', 30], player: {}, asked: { setTime: [{ time: 30, shouldSeek: true }] } },
  { command: ['onMiniCmd', 'volume', 0.4], player: {}, asked: { applyVolume: [{ volume: 0.4 }] } },
  { command: ['onMiniCmd', 'volume', 'loud'], player: {}, asked: { applyVolume: [] } },
])('runs $command with $player', async ({ command: [name, ...values], player, asked }) => {
  const { send, askedFor } = await start({ user, player: { currentTrack: track, duration: 90, ...player } });
  await send(String(name), ...values);
  for (const [action, payloads] of Object.entries(asked)) expect(askedFor(action)).toEqual(payloads);
});

it('does not seek on devices', async () => {
  const { send, askedFor } = await start({ user, player: { duration: 90 }, zone: { streamingDevice: 'd' } });
  await send('onSeekForward');
  expect(askedFor('setTime')).toEqual([]);
});

it('ignores commands while nobody is signed in', async () => {
  const { send, askedFor } = await start({ player: { duration: 90 } });
  await send('onSeekForward');
  expect(askedFor('setTime')).toEqual([]);
});

it('lets the mini player like and ban tracks only with permission', async () => {
  const { send, store, sentTo } = await start({
    user,
    answers: { 'PUT /liked': {}, 'GET /liked': { songs: [{ id: 't' }] } },
  });
  await send('onMiniCmd', 'ban', 't');
  await send('onMiniCmd', 'like');
  await send('onMiniCmd', 'like', 't');
  await vi.waitFor(() => expect(sentTo('PUT /liked')).toHaveLength(1));
  expect(sentTo('PUT /banned')).toEqual([]);
  expect(store.getState().likedSongs.ids).toEqual({ t: true });
  expect(store.getState().ui.permissionsModalOpen).toBe(false);
});

it('creates stations from the menu with the genres that the user may use', async () => {
  vi.useFakeTimers({ toFake: ['performance'] }); // so that less than `REPEAT_MS` passes between the two commands
  const permissions: User['permissions'] = ['station:create', 'genre:lounge', 'genre:pop'];
  const { send, store, sentTo } = await start({
    user: { ...user, permissions },
    answers: { 'POST /stations': { _id: 's' }, 'GET /stations': [{ _id: 's' }] },
  });
  await send('onNavigate', '/create', 'station');
  await vi.waitFor(() => expect(window.location.hash).toBe('#/station/s/edit'));
  expect(sentTo('POST /stations')[0]?.body).toEqual({
    addPermissions: true,
    name: 'My Station',
    description: '',
    bpmRange: [65, 105],
    genres: ['pop', 'lounge'],
    targetGroup: { gender: 'manWoman', ageGroup: ['18-24', '25-34'], styles: ['mainstream', 'trendy'] },
    languages: ['english', 'latino'],
  });
  expect(store.getState().yourLibrary.myStations.map(({ id }) => id)).toEqual(['s']);
  await send('onNavigate', '/create', 'station'); // the keys are still held down
  expect(sentTo('POST /stations')).toHaveLength(1);
});

it('opens a dialog, and creates nothing, if the user lacks the permission', async () => {
  const { send, store, sentTo } = await start({ user });
  await send('onNavigate', '/create', 'playlist');
  expect(store.getState().ui.permissionsModalOpen).toBe(true);
  expect(sentTo('POST /playlists')).toEqual([]);
});

it('shows an error, and opens no page, if the service refuses a new item', async () => {
  const error = vi.spyOn(toasts, 'showErrorToast').mockReturnValue();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  window.location.hash = '#/';
  const { send } = await start({
    user: { ...user, role: 'location' },
    answers: { 'POST /calendars': refuse(500) },
  });
  await send('onNavigate', '/create', 'schedule');
  await vi.waitFor(() => expect(error).toHaveBeenCalled());
  expect(error.mock.calls[0]?.[0]).toContain('schedule');
  expect(window.location.hash).toBe('#/');
});

it('stops the music when the user signs out from the menu', async () => {
  const clearTrack = vi.fn();
  registerPlayer({ clearTrack, initializePlayerFromZone: () => {}, setCrossfadeDuration: () => {} });
  const { send, store, reports } = await start({ user, player: { currentTrack: track, playing: true } });
  await send('onLogout');
  expect(clearTrack).toHaveBeenCalled();
  expect(store.getState().auth.user).toBeNull();
  expect(reports.setAuthState?.at(-1)).toMatchObject({ loggedIn: false });
});
