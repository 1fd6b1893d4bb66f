// @vitest-environment happy-dom
import { renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createTestStore, noAnswer, refuse } from '../../core/store/testStore';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import type { Zone } from '../../core/zones/zoneTypes';
import { audioEngine } from '../sound/audioEngine';
import { resetListenedSeconds } from './listenedTime';
import { playerActions } from '../state/playerActions';
import { initialState } from '../state/playerStateRules';
import { playerSlice } from '../state/playerSlice';
import { usePlayTimeTicker } from './usePlayTimeTicker';

const zone: Zone = { _id: 'z1', id: 'z1', name: 'Bar', active: true, isStreaming: true };
const track = { ...normalizeTrack({ id: 't1', title: 'Tide' }), queueId: 7 };

type Listening = { answer?: () => unknown; isPreview?: boolean };

function listen({ answer = () => ({}), isPreview = false }: Listening = {}) {
  vi.useFakeTimers();
  resetListenedSeconds();
  const { store, sentTo } = createTestStore({
    answers: { 'POST /last_played': answer, 'POST /report_played': {} },
    state: {
      auth: { user: { id: 'u1', email: '', role: 'location' } },
      zones: { zones: [zone], currentZone: zone },
      player: { ...initialState, playing: true, currentTrack: { ...track, isPreview } },
    },
    playerReducer: playerSlice.reducer,
  });
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  renderHook(usePlayTimeTicker, { wrapper });
  return { store, sentTo, reports: () => sentTo('POST /last_played').map(({ body }) => body) };
}

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1_000);
let isSounding = true;
beforeEach(() => {
  isSounding = true;
  vi.spyOn(audioEngine, 'isSounding').mockImplementation(() => isSounding);
});
afterEach(() => vi.useRealTimers());

it('reports a play once, after it has played for more than 30 seconds', async () => {
  const { store, reports } = listen();
  await pass(20);
  isSounding = false;
  await pass(60);
  isSounding = true;
  await pass(10);
  expect(reports()).toEqual([]);
  await pass(30);
  expect(reports()).toEqual([{ songId: 't1', zoneId: 'z1', source: 'web' }]);
  expect(store.getState().player.wasTracked).toBe(true);
});

it.each([
  { what: 'without a response', answer: noAnswer, reported: [31, 32, 34, 38, 46] },
  { what: 'that the service refuses', answer: () => refuse(404), reported: [31] },
])('a report $what is sent after $reported seconds', async ({ answer, reported }) => {
  const seconds: number[] = [];
  let second = 0;
  listen({
    answer() {
      seconds.push(second);
      return answer();
    },
  });
  for (second = 1; second <= 60; second += 1) await pass(1);
  expect(seconds).toEqual(reported);
});

it('tells the service once which track plays, however often it is paused', async () => {
  const { store, sentTo } = listen();
  for (const press of ['setPause', 'resumePlaying', 'setPause', 'resumePlaying'] as const)
    await store.dispatch(playerActions[press]());
  expect(sentTo('POST /zones/:id/playing')).toMatchObject([{ body: { trackId: 't1' } }]);
});

it('then also reports what this user has played offline, and removes only that from the list', async () => {
  const clearPlayedTracksQueue = vi.fn<() => Promise<true>>();
  const getPlayedTracksQueue = async (userId: string) => (userId === 'u1' ? ['a', 'b', 'a'] : ['c']);
  vi.stubGlobal('offlineManager', { getPlayedTracksQueue, clearPlayedTracksQueue });
  const { sentTo } = listen();
  await pass(31);
  expect(sentTo('POST /report_played')).toMatchObject([{ body: { tracks: ['a', 'b'] } }]);
  expect(clearPlayedTracksQueue.mock.calls).toEqual([['u1', 3]]);
  vi.unstubAllGlobals();
});

it('never reports a preview', async () => {
  const { reports } = listen({ isPreview: true });
  await pass(60);
  expect(reports()).toEqual([]);
});

it('a late response to a report does not count for the next track', async () => {
  let release = () => {};
  const held = new Promise<void>(resolve => (release = resolve));
  const { store } = listen({ answer: () => held });
  await pass(31);
  store.dispatch(
    playerActions.setInstantPlayback({
      currentTrack: { ...track, queueId: 8 },
      mediaToPlay: { type: 'station', id: 's' },
      queue: [],
    }),
  );
  resetListenedSeconds();
  release();
  await pass(1);
  expect(store.getState().player.wasTracked).toBe(false);
});
