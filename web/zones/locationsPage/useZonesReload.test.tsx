// @vitest-environment happy-dom
import { act } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { draw, startFakeClock, testZone } from '../zoneTesting';
import { useZonesReload } from './useZonesReload';

/**
 * Moves the fake clock inside `act`, so that timers, the promises they start and the renders that
 * follow are worked off before the next check.
 */
const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));

/**
 * A hook needs a component to run in; this one draws nothing.
 */
function Reload() {
  useZonesReload();
  return null;
}

it('reloads the zones while the page is visible, but not each time it gets the focus', async () => {
  startFakeClock();
  let visibility: DocumentVisibilityState = 'visible';
  // The getter reads the variable on each call, so `show` can switch the visibility later on.
  vi.spyOn(document, 'visibilityState', 'get').mockImplementation(() => visibility);
  const show = (next: DocumentVisibilityState) => {
    visibility = next;
    act(() => void document.dispatchEvent(new Event('visibilitychange')));
  };
  const zone = testZone('z1');
  const { sentTo } = draw(<Reload />, {
    answers: { 'GET /zones': [zone], 'GET /locations': [{ _id: 'l1', location_name: 'Shop' }] },
    state: {
      auth: { user: { id: 'reload', email: '', role: 'location', zones: ['z1'] } },
      zones: { zones: [zone], currentZone: zone, loading: false },
    },
  });
  const count = () => sentTo('GET /zones').length;
  await pass(1);
  expect(count()).toBe(1);
  // Without this parameter, the service doesn't mark zones that have stopped playing.
  expect(sentTo('GET /zones')[0]?.query.get('isZoneNewlyInactive')).toBe('true');

  // This focus comes 1 second after the first load and sends nothing. The one at 22 seconds does,
  // still before the first tick of the interval at 30.
  window.dispatchEvent(new Event('focus'));
  await pass(21);
  expect(count()).toBe(1);
  window.dispatchEvent(new Event('focus'));
  await pass(1);
  expect(count()).toBe(2);

  // The interval ticks at 30, 60, 90 and 120 seconds while the page is hidden, without a request.
  // Showing the page then reloads at once, not at the next tick.
  show('hidden');
  await pass(120);
  expect(count()).toBe(2);
  show('visible');
  await pass(1);
  expect(count()).toBe(3);
  await pass(60);
  expect(count()).toBeGreaterThan(3);
});
