// @vitest-environment happy-dom
import { act, cleanup, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { afterEach, expect, it, vi } from 'vitest';
import { refuse } from '../../core/store/testStore';
import { createPlayer, zone } from '../playerTesting';
import { useZonePolling } from './useZonePolling';

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

it.each([
  { playing: true, attempts: 3 },
  { playing: false, attempts: 0 },
])('playing $playing: sends unsent media $attempts times', async ({ playing, attempts }) => {
  vi.useFakeTimers();
  const mediaToPlay = { type: 'station', id: 's1' } as const;
  const currentZone = { ...zone, mediaToPlay, mediaAtService: zone.mediaToPlay };
  const answers = [{}, refuse(503), refuse(503)];
  const { store, sentTo } = createPlayer(
    { 'GET /zones/:id': zone, 'PATCH /zones/:id': () => answers.pop() },
    { state: { zones: { zones: [currentZone], currentZone }, player: { mediaToPlay, playing } } },
  );
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  renderHook(useZonePolling, { wrapper });
  await act(() => vi.advanceTimersByTimeAsync(1_000));
  expect(sentTo('PATCH /zones/:id')).toHaveLength(playing ? 1 : 0);
  window.dispatchEvent(new Event('focus'));
  await act(() => vi.advanceTimersByTimeAsync(100_000));
  expect(sentTo('PATCH /zones/:id').map(({ body }) => body)).toEqual(Array(attempts).fill({ mediaToPlay }));
});
