/*
 * Tests the onboarding guide through a store whose requests get prepared answers. Each test loads
 * the guide with `openGuide`, dispatches thunks and checks what the selectors return. Covered are
 * the order and choice of steps, incomplete responses, hiding steps before the service has
 * answered, and failed requests.
 */
import { describe, expect, it } from 'vitest';
import type { UserRole } from '../auth/authTypes';
import { createTestStore, refuse, type FakeRequest } from '../store/testStore';
import {
  dismissOnboardingGuide,
  dismissOnboardingGuideStep,
  fetchOnboardingGuide,
} from './onboardingGuideOperations';
import {
  selectNextOnboardingGuideStep,
  selectOnboardingGuideProgress,
  selectShouldShowOnboardingGuide,
  selectVisibleOnboardingGuideSteps,
} from './onboardingGuideSelectors';

const step = (id: string, completed = false) => ({ id, completed, dismissed: false });
/**
 * The order differs from the one in which the guide shows the steps, and the last id is one the
 * guide doesn't know.
 */
const steps = [
  step('get_app'),
  step('play_music', true),
  step('explicit_configured'),
  step('setup_complete'),
  step('unknown_step'),
];

async function openGuide(role: UserRole, answers = {}) {
  // `answers` is spread last, so a test can replace the default response by using the same key.
  const { store } = createTestStore({
    state: { auth: { user: { id: 'u1', email: '', role } } },
    answers: { 'GET /onboarding-guide': { dismissed: false, steps }, ...answers },
  });
  await store.dispatch(fetchOnboardingGuide());
  // A function rather than a list, so that each call reads the current state.
  const shown = () => selectVisibleOnboardingGuideSteps(store.getState()).map(({ id }) => id);
  return { store, shown };
}

describe('the guide', () => {
  it('shows the known steps in its own order', async () => {
    const { store, shown } = await openGuide('location');
    expect(shown()).toEqual(['setup_complete', 'play_music', 'get_app']);
    // The total is 3 of the 5 steps received: a location user doesn't get `explicit_configured`,
    // and the unknown step isn't counted.
    expect(selectOnboardingGuideProgress(store.getState())).toEqual({ completed: 1, total: 3 });
    // The next step follows the guide's order, not that of the response, where `get_app` comes
    // first.
    expect(selectNextOnboardingGuideStep(store.getState())?.id).toBe('setup_complete');
    expect((await openGuide('brand-admin')).shown()).toContain('explicit_configured');
  });

  it('accepts a response without steps', async () => {
    const { shown } = await openGuide('location', { 'GET /onboarding-guide': {} });
    expect(shown()).toEqual([]);
  });

  it('shows hidden steps again if the service refuses the request', async () => {
    const { store, shown } = await openGuide('location', {
      'POST /onboarding-guide/dismiss': refuse(500),
      'POST /onboarding-guide/steps/get_app/dismiss': refuse(500),
    });
    // The requests aren't awaited yet, so the checks right after this see the state before any
    // answer: the step and the guide must already be hidden.
    const edits = [
      store.dispatch(dismissOnboardingGuideStep('get_app')),
      store.dispatch(dismissOnboardingGuide()),
    ];
    expect(shown()).toEqual(['setup_complete', 'play_music']);
    expect(selectShouldShowOnboardingGuide(store.getState())).toBe(false);
    await Promise.all(edits);
    expect(shown()).toEqual(['setup_complete', 'play_music', 'get_app']);
    expect(selectShouldShowOnboardingGuide(store.getState())).toBe(true);
  });

  it('keeps two quickly hidden steps hidden, whatever the first response contains', async () => {
    const hidden = new Set<string>();
    // Answers like the service would, marking as dismissed just the steps hidden so far. The first
    // answer may therefore still show the second step as visible.
    const tell = () => ({
      dismissed: false,
      steps: steps.map(each => ({ ...each, dismissed: hidden.has(each.id) })),
    });
    const { store, shown } = await openGuide('location', {
      'POST /onboarding-guide/steps/:id/dismiss': ({ path }: FakeRequest) => {
        // For "/onboarding-guide/steps/get_app/dismiss" the fourth part, at index 3, is "get_app".
        hidden.add(path.split('/')[3] ?? '');
        return tell();
      },
    });
    const seen: string[][] = [];
    store.subscribe(() => seen.push(shown()));
    await Promise.all([
      store.dispatch(dismissOnboardingGuideStep('setup_complete')),
      store.dispatch(dismissOnboardingGuideStep('get_app')),
    ]);
    // Every state change was recorded, and the set merges repeats. If a hidden step came back even
    // briefly, a third string would appear and the test would fail.
    expect(new Set(seen.map(String))).toEqual(new Set(['play_music,get_app', 'play_music']));
  });

  it('stays visible if a reload fails', async () => {
    let isDown = false;
    const { store } = await openGuide('location', {
      'GET /onboarding-guide': () => (isDown ? refuse(500) : { dismissed: false, steps }),
    });
    isDown = true;
    await store.dispatch(fetchOnboardingGuide({ force: true }));
    // The steps loaded first remain, and the failure isn't reported as an error.
    expect(store.getState().onboardingGuide).toMatchObject({
      error: false,
      fetching: false,
      guide: { steps },
    });
  });
});
