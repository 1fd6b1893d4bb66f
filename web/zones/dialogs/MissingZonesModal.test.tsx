// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, expect, it, vi } from 'vitest';
import { missingZonesModalActions } from '../../core/modals/missingZonesModalSlice';
import { createTestStore, refuse, type Answers } from '../../core/store/testStore';
import * as toasts from '../../core/toasts';
import type { Zone } from '../../core/zones/zoneTypes';
import { startTexts } from '../../texts/language';
import { MissingZonesModal } from './MissingZonesModal';

// The tests look elements up by their English labels, such as "Add Bar", so the texts are started
// before the first render.
startTexts();
afterEach(cleanup);

const zone = (name: string, locationName: string, authorizedStations: string[] = []): Zone => ({
  _id: name,
  id: name,
  name,
  locationName,
  active: true,
  isStreaming: false,
  authorizedStations,
});

const SIX_ZONES = [
  zone('Bar', 'Harbour'),
  zone('Lobby', 'Harbour'),
  zone('Pool', 'Harbour', ['s1']),
  zone('Cellar', 'Old Town', ['s1']),
  zone('Garden', 'Old Town', ['s1']),
  zone('Terrace', 'Old Town', ['s1']),
];

/**
 * Renders the dialog for station "s1" over a store that holds the given zones. The same array
 * answers `GET /zones/:id`, and a test's own `answers` are spread last, so they win over that
 * default. `missingZones` is left empty because the dialog takes its rows from the zones in the
 * store.
 */
async function open({ zones = SIX_ZONES, answers = {} }: { zones?: Zone[]; answers?: Answers } = {}) {
  const test = createTestStore({
    answers: { 'GET /zones/:id': ({ path }) => zones.find(({ id }) => path === `/zones/${id}`), ...answers },
    state: { zones: { zones } },
  });
  render(
    <Provider store={test.store}>
      <MissingZonesModal />
    </Provider>,
  );
  const item = { objectId: 's1', objectName: 'Late Room', type: 'station', coverImage: null } as const;
  await act(async () => test.store.dispatch(missingZonesModalActions.open({ ...item, missingZones: [] })));
  return test;
}

const press = (name: string) => act(async () => fireEvent.click(screen.getByRole('button', { name })));
/**
 * Each row has one link with the zone's name, so this gives the zones in the order in which they
 * are displayed.
 */
const rows = () => screen.queryAllByRole('link').map(({ textContent }) => textContent);
/** The accessible name begins with "loading" until the spinner has faded out. */
const hasButton = (name: string) => screen.queryByRole('button', { name: new RegExp(`${name}$`) }) !== null;

it('adds the item before the response, and lists the zone after those without it', async () => {
  // The response stays pending until the test calls `answer`, so everything asserted before that
  // call is the state ahead of any reply.
  let answer = (_reply: object) => {};
  const patch = () => new Promise(resolve => (answer = resolve));
  const { sentTo } = await open({ answers: { 'PATCH /zones/:id': patch } });
  // Harbour comes before Old Town. In Harbour, Bar and Lobby lack the station and precede Pool,
  // which has it.
  expect(rows()).toEqual(['Bar', 'Lobby', 'Pool', 'Cellar', 'Garden', 'Terrace']);
  await press('Add Bar');
  // Bar now has the station, so it drops below Lobby and is sorted by name with Pool.
  expect(rows()).toEqual(['Lobby', 'Bar', 'Pool', 'Cellar', 'Garden', 'Terrace']);
  // Four of the six zones start with "s1", and Bar is the fifth.
  expect(hasButton('Added 5')).toBe(true);
  expect(sentTo('PATCH /zones/Bar').map(({ body }) => body)).toEqual([{ authorizedStations: ['s1'] }]);
  await act(async () => answer({}));
});

// Bar starts without the station and Pool with it, so the two names cover both directions. The
// button's label follows the store, so the old label coming back proves the undo.
it.each(['Add Bar', 'Remove Pool'])('undoes "%s" and shows an error if the service refuses', async name => {
  const showError = vi.spyOn(toasts, 'showGeneralError').mockReturnValue();
  await open({ answers: { 'PATCH /zones/:id': refuse(500) } });
  await press(name);
  await waitFor(() => expect(showError).toHaveBeenCalledTimes(1));
  await waitFor(() => expect(hasButton(name)).toBe(true));
});

it('explains the empty list if all zones have the item', async () => {
  await open({ answers: { 'PATCH /zones/:id': {} } });
  // Bar and Lobby are the two pending zones. Under this filter each one leaves the list as soon as
  // it is added.
  await press('Pending 2');
  await press('Add Bar');
  await press('Add Lobby');
  expect(rows()).toEqual([]);
  expect(screen.getByText('Every zone already includes it')).toBeTruthy();
});

it('finds more than six zones by the name of their location', async () => {
  await open();
  expect(screen.queryByRole('textbox')).toBeNull();
  // Without this, the second `open` would render a second dialog beside the first, and the queries
  // for a single element could find two.
  cleanup();
  await open({ zones: [...SIX_ZONES, zone('Roof', 'Station')] });
  const search = (text: string) =>
    act(async () => fireEvent.change(screen.getByRole('textbox'), { target: { value: text } }));
  // No zone name contains "harb", so the three hits come from the location Harbour. The spaces
  // check that the query is trimmed.
  await search(' harb ');
  expect(rows()).toEqual(['Bar', 'Lobby', 'Pool']);
  await search('zzz');
  expect(screen.getByText('No results found for your search “zzz”')).toBeTruthy();
});

it.each([
  { place: 'a new window on the web', isDesktop: false, href: '/zone/Bar', target: '_blank' },
  { place: 'this window on the desktop', isDesktop: true, href: '#/zone/Bar', target: null },
])('opens a zone in $place', async ({ isDesktop, href, target }) => {
  // Has to be set before the render, because each row asks `isDesktopApp()` while it renders its
  // link.
  vi.stubGlobal('IN_DESKTOP_ENV', isDesktop);
  await open();
  const link = screen.getByRole('link', { name: 'Bar' });
  expect([link.getAttribute('href'), link.getAttribute('target')]).toEqual([href, target]);
});
