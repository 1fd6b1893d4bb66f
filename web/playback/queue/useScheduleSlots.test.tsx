// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { afterEach, expect, it, vi } from 'vitest';
import { createTestStore } from '../../core/testStore';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import type { Zone } from '../../core/zones/zoneTypes';
import { addTrackToQueue } from '../state/playerChanges';
import { playerSlice } from '../state/playerSlice';
import type { PlayerState } from '../state/playerTypes';
import { toQueued } from './queuedTracks';
import { nextTrack } from './queueOperations';
import { useScheduleSlots } from './useScheduleSlots';

afterEach(() => void vi.useRealTimers());

const schedule = { type: 'schedule', id: 'week' } as const;
const zone: Zone = {
  _id: 'z',
  id: 'z',
  name: 'Bar',
  active: true,
  isStreaming: false,
  mediaToPlay: schedule,
};
const slot = (station: string, start: string, end: string) => ({
  id: station,
  station,
  playlist: null,
  days: ['monday'],
  timeSlot: { start: { hour: start }, end: { hour: end } },
});

function followSchedule(slots: object[], player: Partial<PlayerState>) {
  const service = createTestStore({
    answers: { 'GET /timeslots/calendar/week': slots, 'GET /next': [{ _id: 'noon' }] },
    state: {
      auth: { user: { email: '', role: 'location', timezone: 'UTC' } },
      zones: { zones: [zone], currentZone: zone },
      player: { mediaToPlay: schedule, ...player },
    },
    playerReducer: playerSlice.reducer,
  });
  const { store } = service;
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  renderHook(useScheduleSlots, { wrapper });
  return {
    ...service,
    async pass(seconds: number) {
      await act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));
      return store.getState().player;
    },
  };
}

const morning = toQueued(normalizeTrack({ id: 'morning' }));

it('the queue changes with the slot of the schedule, save for wishes, and outlives the last one', async () => {
  vi.useFakeTimers({ now: new Date('2026-03-30T11:58:30Z') });
  const { store, pass, sentTo } = followSchedule(
    [slot('jazz', '08:00:00', '12:00:00'), slot('soul', '12:00:00', '12:02:00')],
    { queue: [morning] },
  );
  store.dispatch(addTrackToQueue({ track: normalizeTrack({ id: 'wish' }) }));
  for (const { seconds, ids } of [
    { seconds: 80, ids: ['morning', 'wish'] },
    { seconds: 60, ids: ['wish', 'noon'] },
    { seconds: 300, ids: ['wish', 'noon'] },
  ])
    expect((await pass(seconds)).queue.map(({ id }) => id)).toEqual(ids);
  expect(sentTo('GET /next')).toHaveLength(1);
});

it.each([true, false])('after a silence the next slot has its music, playing: %s', async playing => {
  vi.useFakeTimers({ now: new Date('2026-03-30T11:58:30Z') });
  const { store, pass } = followSchedule([slot('soul', '12:00:00', '14:00:00')], {
    currentTrack: morning,
    playing,
  });
  // The last track of the slot before has ended.
  if (playing) void store.dispatch(nextTrack(morning));
  expect(await pass(80)).toMatchObject({ playing, currentTrack: { id: 'morning' }, queue: [] });
  const currentTrack = { id: playing ? 'noon' : 'morning' };
  expect(await pass(60)).toMatchObject({ playing, currentTrack, queue: [{ id: 'noon' }] });
});

it('the next slot cuts off no track that a cast speaker still plays', async () => {
  vi.useFakeTimers({ now: new Date('2026-03-30T11:59:30Z') });
  const cast = { casting: true, playing: true, currentTime: 10, duration: 200 };
  const { pass } = followSchedule([slot('soul', '12:00:00', '14:00:00')], { currentTrack: morning, ...cast });
  expect(await pass(80)).toMatchObject({ currentTrack: { id: 'morning' }, queue: [{ id: 'noon' }] });
});
