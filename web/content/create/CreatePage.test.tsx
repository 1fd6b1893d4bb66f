// @vitest-environment happy-dom
import { cleanup, fireEvent, screen, waitFor } from '@testing-library/react';
import { useLocation } from 'react-router';
import { afterEach, expect, it, vi } from 'vitest';
import type { Permission } from '../../core/auth/authTypes';
import { refuse, type Answers } from '../../core/store/testStore';
import { anna, draw } from '../../library/rows/rowTesting';
import { startTexts } from '../../texts/language';
import { CreatePage } from './CreatePage';

startTexts();
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/**
 * An `output` element has the implicit role "status", by which `readAddress` finds it. The state
 * is printed too, because the station page is opened with one.
 */
function Address() {
  const { pathname, search, state } = useLocation();
  return <output>{`${pathname}${search} ${JSON.stringify(state)}`}</output>;
}
const readAddress = () => screen.getByRole('status').textContent;

/**
 * With `permissions` the user becomes a location admin who has just these; otherwise anna is used
 * unchanged.
 */
const openPage = (query = '', answers: Answers = {}, permissions?: Permission[]) =>
  draw(
    <>
      <CreatePage />
      <Address />
    </>,
    { auth: { user: permissions ? { ...anna, role: 'location-admin', permissions } : anna } },
    answers,
    `/create${query}`,
  );

/**
 * Gives the name and the selection of a tab, such as "Playlists false".
 */
const readTabs = () =>
  screen
    .getAllByRole('tab')
    .map(tab => `${tab.querySelector('strong')?.textContent} ${tab.getAttribute('aria-selected')}`);

// "schedules" is not a known type and leads to stations, while "schedule" and "playlists" are
// accepted.
it.each([
  { query: '', shown: 'Create a station' },
  { query: '?type=schedules', shown: 'Create a station' },
  { query: '?type=schedule', shown: 'Create a schedule' },
  { query: '?type=playlists', shown: 'Create a playlist' },
])('shows $shown for the query $query', ({ query, shown }) => {
  openPage(query);
  // `getByRole` throws unless exactly one button matches, so this is the assertion.
  screen.getByRole('button', { name: shown });
});

it('only offers location admins what they may create', () => {
  // The query asks for stations, which this user may not create. The playlist is offered instead,
  // though its tab isn't marked as selected.
  openPage('?type=stations', {}, ['playlist:create']);
  expect(readTabs()).toEqual(['Playlists false']);
  screen.getByRole('button', { name: 'Create a playlist' });
});

it('creates one station for a double click and opens its page', async () => {
  // The query `x=1` must be gone from the address after the station is opened.
  const { sentTo } = openPage('?x=1', { 'POST /stations': { id: 's9' }, 'GET /stations': [] });
  const button = screen.getByRole('button', { name: 'Create a station' });
  fireEvent.click(button);
  // Comes before the answer to the first click, while the button is loading, and must not create a
  // second station.
  fireEvent.click(button);
  await waitFor(() => expect(readAddress()).toBe('/station/s9/edit {"showAiCreate":true}'));
  expect(sentTo('POST /stations')).toHaveLength(1);
});

it('stays on the page if creating fails', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  openPage('?type=schedule', { 'POST /calendars': refuse(500) });
  fireEvent.click(screen.getByRole('button', { name: 'Create a schedule' }));
  await screen.findByText('Failed to create schedule. Please try again.');
  await waitFor(() => screen.getByRole('button', { name: 'Create a schedule' }));
  // The query is still there and the state is null, so no navigation took place.
  expect(readAddress()).toBe('/create?type=schedule null');
});
