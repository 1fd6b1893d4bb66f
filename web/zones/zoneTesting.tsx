/*
 * Helpers for tests of zone components: they build zones, control the clock, render with a test
 * store and router, and click or wait. A test usually calls draw first, then press or rest, and
 * reads the page or the returned store data. The day counter is shared by the tests that use this
 * module instance.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { useLocation } from 'react-router';
import { onTestFinished, vi } from 'vitest';
import { pageHistory } from '../core/pages/pageHistory';
import { TestRouter } from '../core/pages/TestRouter';
import type { RootState } from '../core/store/rootState';
import { createTestStore, type Answers } from '../core/store/testStore';
import type { Zone } from '../core/zones/zoneTypes';
import { startTexts } from '../texts/language';

startTexts();

/**
 * The name equals the id, so a test can find a zone by its id. Fields in `more` win over the
 * defaults.
 */
export const testZone = (id: string, more: Partial<Zone> = {}): Zone => ({
  _id: id,
  id,
  name: id,
  active: true,
  isStreaming: false,
  ...more,
});

let daysPassed = 0;

/**
 * Fake timers that start days after the previous test. Otherwise zones that were loaded there would count as new, and
 * not be reloaded.
 */
export function startFakeClock(): void {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  // Fake time starts from the real time in each test, so the jump has to grow: one day in the
  // first test, two in the second.
  daysPassed += 1;
  vi.advanceTimersByTime(daysPassed * 24 * 3_600_000);
}

const Place = () => <output data-testid="place">{useLocation().pathname}</output>;

type Drawing = {
  answers?: Answers;
  state?: { [K in keyof RootState]?: Partial<RootState[K]> };
  path?: string;
};

/** Renders a part of the page with a fake service. */
export function draw(content: ReactNode, { answers, state, path = '/' }: Drawing = {}) {
  const test = createTestStore({ answers, state });
  pageHistory.replace(path);
  render(
    <Provider store={test.store}>
      <TestRouter>
        {content}
        <Place />
      </TestRouter>
    </Provider>,
  );
  return { ...test, place: () => screen.getByTestId('place').textContent };
}

/**
 * The async act also lets React apply updates from promises that the click settles at once.
 */
export const press = (name: string | RegExp, role = 'button') =>
  act(async () => fireEvent.click(screen.getByRole(role, { name })));

/**
 * Uses setTimeout, so after startFakeClock it waits until the test advances the clock.
 */
export const rest = (ms = 0) => act(() => new Promise(done => setTimeout(done, ms)));
