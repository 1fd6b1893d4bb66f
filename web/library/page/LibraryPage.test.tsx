// @vitest-environment happy-dom
import { act, cleanup, fireEvent, screen, waitFor } from '@testing-library/react';
import { useLocation } from 'react-router';
import { afterEach, expect, it, vi } from 'vitest';
import { fetchMyPlaylists } from '../../core/library/libraryOperations';
import type { YourLibraryState } from '../../core/library/libraryTypes';
import { yourLibraryActions } from '../../core/library/yourLibrarySlice';
import { startTexts } from '../../texts/language';
import { draw, readRows, zone } from '../rows/rowTesting';
import { LibraryPage } from './LibraryPage';

// The tests look up buttons, the search field and rows by their displayed words, so the texts have
// to be ready before anything is drawn.
startTexts();
afterEach(() => {
  cleanup();
  vi.unstubAllGlobals();
});

/**
 * Shows the current query string in an output element. Such an element has the implicit role
 * `status`, by which `readAddress` finds it.
 */
const Address = () => <output>{useLocation().search}</output>;
const readAddress = () => screen.getByRole('status').textContent;

const open = { ...zone, authorizedStations: ['s1'], authorizedPlaylists: ['p1'] };

/** The service sends the library when `arrive` is called. */
function openPage(query: string, yourLibrary: Partial<YourLibraryState> = {}) {
  // A placeholder until the next line runs. A promise calls its executor at once, so `arrive` is
  // already the resolver when `openPage` returns it.
  let arrive = () => {};
  const arrived = new Promise<void>(resolve => (arrive = resolve));
  // The four answers wait for the same promise, so one call of `arrive` releases them together.
  // Until then the page stays in its loading state.
  const later = (answer: object[]) => () => arrived.then(() => answer);
  const page = (
    <>
      <LibraryPage />
      <Address />
    </>
  );
  const answers = {
    'GET /stations': later([{ id: 's1', name: 'Morning', userCreated: true }]),
    'GET /playlists': later([{ id: 'p1', name: 'Evening' }]),
    'GET /playlists/shared': later([]),
    'GET /calendars': later([]),
  };
  const zones = { zones: [open], currentZone: open, loading: false };
  return { arrive, ...draw(page, { zones, yourLibrary }, answers, `/my-library${query}`) };
}

/**
 * Reads the cards in document order, so that the tests check the sorting as well as the selection.
 */
const readCards = () =>
  [...document.querySelectorAll('.playlist-card-open')].map(card => card.getAttribute('aria-label'));

it('opens the tab from the URL before the library is loaded, and stays there', async () => {
  const { arrive } = openPage('?tab=stations&view=list&sort=name&dir=desc');
  expect(readRows()[0]).toBe('Stations created by you: …');
  arrive();
  await waitFor(() => expect(readRows()).toEqual(['Stations created by you: Morning']));
  expect(readAddress()).toBe('?tab=stations&view=list&sort=name&dir=desc');
});

it('leaves a tab that turns out to be empty', async () => {
  const { arrive, store } = openPage('?tab=schedules&x=1');
  // Read right after drawing, before any answer: the tab has to come from the URL alone.
  expect(store.getState().yourLibrary.pageFilter).toBe('SCHEDULES');
  arrive();
  // There are no calendars, so the page falls back to all items, which the cards of both other
  // kinds prove. Only `tab` leaves the address; the unrelated `x=1` has to survive.
  await waitFor(() => expect(readCards()).toEqual(['Evening', 'Morning']));
  await waitFor(() => expect(readAddress()).toBe('?x=1'));
});

it('resets the state of an earlier visit, and ignores invalid URL parameters', async () => {
  // The preset state would give a list filtered by 'old'. Seeing both cards shows that the view is
  // the grid again and that the search is empty.
  const { arrive, store, unmount } = openPage('?view=foo&dir=up', { pageView: 'LIST', pageSearch: 'old' });
  arrive();
  await waitFor(() => expect(readCards()).toEqual(['Evening', 'Morning']));
  await waitFor(() => expect(readAddress()).toBe(''));

  fireEvent.change(screen.getByPlaceholderText('Search in your library'), { target: { value: 'morn' } });
  expect(readCards()).toEqual(['Morning']);
  await waitFor(() => expect(readAddress()).toBe('?search=morn'));
  fireEvent.click(screen.getByRole('button', { name: 'Songs' }));
  await waitFor(() => expect(readAddress()).toBe('?search=morn&tab=tracks'));
  unmount();
  expect(store.getState().yourLibrary).toMatchObject({ pageSearch: '', pageFilter: 'ALL' });
});

it('an item that another computer renames keeps its place', async () => {
  // `serve` reads this array at every request, so changing it in place changes the next answer.
  // The ids follow the positions: p0 is 'Bar' first and 'Yard' after the splice, while 'Coat
  // check' is the new p3.
  const names = ['Bar', 'Cellar', 'Door'];
  const serve = () => names.map((name, at) => ({ id: `p${at}`, name }));
  const lists = { ...zone, authorizedPlaylists: ['p0', 'p1', 'p2', 'p3'] };
  const { store } = draw(
    <LibraryPage />,
    { zones: { zones: [lists], currentZone: lists, loading: false } },
    { 'GET /playlists': serve, 'GET /playlists/shared': [], 'GET /stations': [], 'GET /calendars': [] },
    '/my-library?sort=name',
  );
  await waitFor(() => expect(readCards()).toEqual(['Bar', 'Cellar', 'Door']));
  names.splice(0, 3, 'Yard', 'Cellar', 'Door', 'Coat check');
  await act(() => store.dispatch(fetchMyPlaylists()));
  // 'Yard' stays first because p0 was there before. The new p3 is put in by name, between 'Cellar'
  // and 'Door'.
  expect(readCards()).toEqual(['Yard', 'Cellar', 'Coat check', 'Door']);
  // Another order is a new question, so the kept places are given up and 'Yard' moves to the end.
  act(() => void store.dispatch(yourLibraryActions.setPageOrderBy({ orderBy: 'type' })));
  expect(readCards()).toEqual(['Cellar', 'Coat check', 'Door', 'Yard']);
});
