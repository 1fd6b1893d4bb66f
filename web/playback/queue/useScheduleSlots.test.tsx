// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { afterEach, expect, it, vi } from 'vitest';
import { createTestStore } from '../../core/testStore';
import { normalizeTrack } from '../../core/tracks/trackRecords';
import type { Zone } from '../../core/zones/zoneTypes';
import { playerSlice } from '../state/playerSlice';
import { toQueued } from './queuedTracks';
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

it('the queue changes with the slot of the schedule, and outlives the last one', async () => {
  vi.useFakeTimers({ now: new Date('2026-03-30T11:58:30Z') });
  const queue = [toQueued(normalizeTrack({ id: 'morning' }))];
  const { store, sentTo } = createTestStore({
    answers: {
      'GET /timeslots/calendar/week': [
        slot('jazz', '08:00:00', '12:00:00'),
        slot('soul', '12:00:00', '12:02:00'),
      ],
      'GET /next': [{ _id: 'noon' }],
    },
    state: {
      auth: { user: { email: '', role: 'location', timezone: 'UTC' } },
      zones: { zones: [zone], currentZone: zone },
      player: { mediaToPlay: schedule, queue },
    },
    playerReducer: playerSlice.reducer,
  });
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  renderHook(useScheduleSlots, { wrapper });
  const pass = async (seconds: number) => {
    await act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));
    return store.getState().player.queue.map(({ id }) => id);
  };
  expect(await pass(80)).toEqual(['morning']);
  expect(await pass(60)).toEqual(['noon']);
  expect(await pass(300)).toEqual(['noon']);
  expect(sentTo('GET /next')).toHaveLength(1);
});
