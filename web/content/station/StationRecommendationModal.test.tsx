// @vitest-environment happy-dom
import { act, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { User } from '../../core/auth/authTypes';
import { contentCreated } from '../../core/store/serviceEvents';
import { normalizeStation } from '../../core/stations/stationRecords';
import { anna, draw } from '../../library/rows/rowTesting';
import { startTexts } from '../../texts/language';
import { StationRecommendationModal } from './StationRecommendationModal';

startTexts();

/**
 * Must equal the key that the component uses, or the prepared count has no effect.
 */
const COUNT = 'radio_station_modal_login_count';
/**
 * Without `preMadeOriginId` a station counts as the user's own. The next one has it, so it doesn't
 * stop the reminder.
 */
const own = normalizeStation({ _id: 'own' });
const saved = normalizeStation({ _id: 'saved', preMadeOriginId: 'pre' });

// Only these two functions are faked, so other timers and the date stay real.
beforeEach(() => void vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] }));
afterEach(() => {
  vi.useRealTimers();
  localStorage.clear();
});

type Options = {
  checks: number;
  stations?: (typeof own)[];
  isLoaded?: boolean;
  user?: User;
  isImpersonating?: boolean;
};

/**
 * Fills the storage before drawing, because the component counts its first check as soon as it
 * mounts. The defaults describe a user who gets the reminder when `checks` is 4.
 */
async function look({ checks, stations = [saved], isLoaded = true, user = anna, isImpersonating }: Options) {
  if (isImpersonating) localStorage.setItem('admin_token', JSON.stringify({ token: 'own' }));
  localStorage.setItem(COUNT, String(checks));
  const loads = isLoaded ? { myStations: { result: 'answered' as const } } : {};
  const { store } = draw(<StationRecommendationModal />, {
    auth: { user },
    yourLibrary: { myStations: stations, loads },
  });
  return {
    store,
    // As long as the delay in the component. The asynchronous variant also lets promises settle
    // between timers.
    waitUntilDue: () => act(async () => void (await vi.advanceTimersByTimeAsync(5000))),
    isShown: () => screen.queryByText('Try Stations') !== null,
  };
}

// The check adds one before dividing: 4 becomes 5, which is due, and 5 becomes 6, which isn't.
it.each([
  { what: 'at every fifth check', options: { checks: 4 }, isShown: true },
  { what: 'at other checks', options: { checks: 5 }, isShown: false },
  { what: 'if the user has created a station', options: { checks: 4, stations: [own] }, isShown: false },
  {
    what: 'before the library is loaded',
    options: { checks: 4, stations: [], isLoaded: false },
    isShown: false,
  },
  {
    what: 'without permission to create stations',
    options: { checks: 4, user: { ...anna, role: 'location-admin' as const, permissions: [] } },
    isShown: false,
  },
  { what: 'while impersonating another user', options: { checks: 4, isImpersonating: true }, isShown: false },
])('opens $what: $isShown', async ({ options, isShown }) => {
  const page = await look(options);
  await page.waitUntilDue();
  expect(page.isShown()).toBe(isShown);
  // The count rises by one even if the dialog stays closed, since the other conditions are tested
  // after counting.
  expect(localStorage.getItem(COUNT)).toBe(String(options.checks + 1));
});

it('does not open if the user creates a station before the delay has passed', async () => {
  const page = await look({ checks: 4 });
  // The changed list runs the effect again. Its cleanup clears the pending timer, and the new
  // check is the sixth, so no other timer starts.
  await act(async () => void page.store.dispatch(contentCreated({ type: 'station', id: own.id, item: own })));
  await page.waitUntilDue();
  expect(page.isShown()).toBe(false);
});

it.each(['<div role="dialog"><button></button></div>', '<input />'])(
  'does not open while the focus is in %s',
  async work => {
    // The focus moves only after the timer has started, because the component asks whether the
    // user is busy when the delay ends.
    const page = await look({ checks: 4 });
    const place = document.createElement('div');
    place.innerHTML = work;
    document.body.append(place);
    place.querySelector<HTMLElement>('button, input')?.focus();
    await page.waitUntilDue();
    // Removed only after the wait, so that the focus is still there when the timer fires, and
    // before the assertion, so that a failure leaves nothing behind for the next test.
    place.remove();
    expect(page.isShown()).toBe(false);
  },
);
