// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, it, vi } from 'vitest';
import { createTestStore, refuse, type Answers } from '../../core/store/testStore';
import { uiActions } from '../../core/ui/uiActions';
import type { Zone } from '../../core/zones/zoneTypes';
import { playerSlice } from '../../playback/state/playerSlice';
import { startTexts } from '../../texts/language';
import { ZonesPanel } from './ZonesPanel';

// The tests find buttons and messages by their visible text, so the texts must be started before
// anything is rendered.
startTexts();
// Without restoring the mocks, the faked offline state of one test would carry over to the next.
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

/**
 * Id and name are the same, so a test can use one word to find the button and to check the current
 * zone.
 */
const zone = (id: string, active = true): Zone => ({ _id: id, id, name: id, active, isStreaming: false });
const [shop, bar, cellar] = [zone('Shop'), zone('Bar'), zone('Cellar', false)];

/**
 * Renders the panel with Shop as the current zone. A request for a single zone is answered with
 * Bar, unless the test passes its own answer, which is spread last and wins.
 */
function open(answers: Answers = {}, zones = [shop, bar, cellar]) {
  const { store } = createTestStore({
    playerReducer: playerSlice.reducer,
    answers: { 'GET /zones/:id': bar, ...answers },
    state: { zones: { currentZone: shop, zones } },
  });
  // Opens the panel in the store, so that a later closed state can come only from the choice of a
  // zone.
  store.dispatch(uiActions.openZones());
  render(
    <Provider store={store}>
      <ZonesPanel />
    </Provider>,
    { wrapper: MemoryRouter },
  );
  // The asynchronous `act` lets promises started by the click settle before the test goes on.
  const choose = (name: string) => act(async () => fireEvent.click(screen.getByRole('button', { name })));
  const current = () => store.getState().zones.currentZone?.id;
  return { choose, current, isOpen: () => !store.getState().ui.zonesCollapsed };
}

it('switches to an active zone, and closes', async () => {
  const { choose, current, isOpen } = open();
  // The current zone is in the header as plain text and not among the buttons.
  expect(screen.queryByRole('button', { name: 'Shop' })).toBe(null);
  await choose('Cellar');
  // An inactive zone keeps its button, but a click neither switches nor closes the panel.
  expect([current(), isOpen()]).toEqual(['Shop', true]);
  await choose('Bar');
  expect([current(), isOpen()]).toEqual(['Bar', false]);
});

it('offers only zones without a device while offline', async () => {
  // Must be set before rendering, so that the first render is already offline.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  // Terrace is active, so its device alone is what locks it here.
  const terrace = { ...zone('Terrace'), device: { _id: 'd1', name: 'Player' } };
  const { choose, current, isOpen } = open({}, [shop, bar, terrace]);
  await choose('Terrace');
  expect([current(), isOpen()]).toEqual(['Shop', true]);
  fireEvent.pointerEnter(screen.getByRole('button', { name: 'Terrace' }));
  await screen.findByText('This zone uses a streaming device and is unavailable offline');
  expect(screen.getByRole('button', { name: 'Bar' }).getAttribute('aria-disabled')).toBeNull();
});

it('shows an error if switching fails', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  // The refused request must leave Shop as the current zone and show the message of `switchZone`.
  const { choose, current } = open({ 'GET /zones/:id': refuse(500) });
  await choose('Bar');
  expect(current()).toBe('Shop');
  await screen.findByText('Failed to transfer playback');
});
