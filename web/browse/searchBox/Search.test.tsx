// @vitest-environment happy-dom
import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { useLocation } from 'react-router';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { refuse, type Answers, type FakeRequest } from '../../core/store/testStore';
import { fetchUserZones } from '../../core/zones/zonesOperations';
import { anna, draw, zone } from '../../library/rows/rowTesting';
import { startTexts } from '../../texts/language';
import { Search } from './Search';

// Loads the texts once for all tests, because the tests look elements up by their English labels,
// such as "Clear" and "Try again".
startTexts();
// The search is debounced and some answers come late, so the clock is faked and wait() moves it by
// exact amounts.
beforeEach(() => vi.useFakeTimers());
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/**
 * Makes numbered records: records('t', 2) gives t1 and t2. Each has both a title and a name, so
 * that one helper can serve tracks, stations and playlists.
 */
const records = (prefix: string, count: number) =>
  Array.from({ length: count }, (_, at) => ({
    _id: `${prefix}${at + 1}`,
    id: `${prefix}${at + 1}`,
    title: `${prefix}${at + 1}`,
    name: `${prefix}${at + 1}`,
  }));

/**
 * Most of these lists are longer than the dropdown's share for their kind, so the tests can see
 * where each one is cut.
 */
const found = {
  titles: records('t', 5),
  stations: records('s', 3),
  preMadeStations: records('m', 2),
  playlists: records('p', 3),
  preMadePlaylists: records('q', 2),
};
const nothing = { titles: [], stations: [], preMadeStations: [], playlists: [], preMadePlaylists: [] };

const Path = () => <output>{useLocation().pathname}</output>;
const readPath = () => document.querySelector('output')?.textContent;

/**
 * Draws the box beside an element that prints the current path. The given answers are spread last
 * and so replace the defaults for the same request. Despite its type, `field` is null when the box
 * isn't drawn, which the last test relies on.
 */
function open(answers: Answers = {}, path = '/', auth = {}) {
  const enums = { genres: ['jazz', 'pop'].map(id => ({ id, img: '', subLabel: '' })) };
  const content = (
    <>
      <Search />
      <Path />
    </>
  );
  const made = draw(
    content,
    { auth, enums, zones: { zones: [], currentZone: null, loading: false } },
    { 'GET /search': found, 'POST /playlists/search': { titles: [] }, ...answers },
    path,
  );
  return { ...made, field: screen.queryByRole<HTMLInputElement>('combobox') as HTMLInputElement };
}

/**
 * Moves the fake clock inside act(), so that timers, promises and the renders they cause are done
 * before the next line.
 */
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
const type = (field: HTMLElement, value: string) => fireEvent.change(field, { target: { value } });
const press = (field: HTMLElement, key: string, more = {}) => fireEvent.keyDown(field, { key, ...more });
/**
 * Rows of items give just their title, without the subtitle. The row that searches for the text
 * has no title element, so its whole text is read.
 */
const readOptions = () =>
  screen.queryAllByRole('option').map(row => (row.querySelector('.search-hit-title') ?? row).textContent);

it('searches when the user stops typing, and lists some results of each kind', async () => {
  const { field, sentTo } = open();
  act(() => field.focus());
  // The four texts come 50 ms apart, and each restarts the delay. The loop itself waits 50 ms
  // after "jazz", so 249 ms more make 299 without a request, and one more reaches 300.
  for (const text of ['j', 'ja', 'jaz', 'jazz']) {
    type(field, text);
    await wait(50);
  }
  await wait(249);
  expect(sentTo('GET /search')).toHaveLength(0);
  await wait(1);
  expect(sentTo('POST /playlists/search').map(({ body }) => body)).toEqual([{ title: 'jazz' }]);
  expect(sentTo('GET /search').map(({ query }) => Object.fromEntries(query))).toEqual([
    { q: 'jazz', filters: 'title,station,playlist,preMadeStations,preMadePlaylist', limit: '8' },
  ]);
  // Five tracks are cut to three. Stations and playlists give two of their own and one premade
  // each, which makes nine, and the limit of eight drops q1.
  const results = ['t1', 't2', 't3', 's1', 's2', 'm1', 'p1', 'p2'];
  expect(readOptions()).toEqual(['Search for “jazz”', 'Jazz', ...results]);

  // "jazzy" is replaced after 100 ms, before its delay has ended, and a blank text asks for
  // nothing. The count of requests therefore stays at one.
  type(field, 'jazzy');
  await wait(100);
  type(field, ' ');
  await wait(1000);
  expect(sentTo('GET /search')).toHaveLength(1);
  expect(screen.getByText('No recently played items')).toBeTruthy();
});

it('ignores a late response to an earlier text', async () => {
  // The request for "ja" leaves after 300 ms and takes 3000 more, while "jazz" is typed at 400 and
  // answered soon after 700. The last wait goes past the arrival of the old answer.
  const answer = ({ query }: FakeRequest) =>
    query.get('q') === 'ja'
      ? new Promise(done => setTimeout(done, 3000, { ...nothing, titles: records('old', 1) }))
      : { ...nothing, titles: records('new', 1) };
  const { field } = open({ 'GET /search': answer });
  act(() => field.focus());
  type(field, 'ja');
  await wait(400);
  type(field, 'jazz');
  await wait(300);
  expect(readOptions()).toContain('new1');
  await wait(4000);
  expect(readOptions()).toContain('new1');
  expect(readOptions()).not.toContain('old1');
});

it('works with the keyboard alone', async () => {
  const { field, store } = open();
  // With Shift held, the same keys must be left to the browser.
  press(document.body, 'k', { ctrlKey: true, shiftKey: true });
  expect(document.activeElement).not.toBe(field);
  press(document.body, 'k', { ctrlKey: true });
  expect(document.activeElement).toBe(field);
  type(field, 'jazz');
  const readActive = () => document.getElementById(field.getAttribute('aria-activedescendant') ?? '');
  // The service hasn't been asked yet, so there are two rows: the search row and the genre. Up
  // without an active row goes to the last one, Jazz.
  press(field, 'ArrowUp');
  expect(readActive()?.textContent).toContain('Jazz');
  await wait(300);
  // The genre stays active while results of the service are added below it.
  expect(readActive()?.textContent).toContain('Jazz');
  // Now there are ten rows, with Jazz at index 1. The first Up reaches the search row at 0, the
  // second wraps round to p2 at 9, and Down wraps back to 0.
  press(field, 'ArrowUp');
  press(field, 'ArrowUp');
  expect(readActive()?.textContent).toContain('p2');
  press(field, 'ArrowDown');
  expect(readActive()?.textContent).toContain('Search for');
  press(field, 'ArrowDown');
  press(field, 'Enter');
  expect(readPath()).toBe('/genre/jazz');
  // Opening a genre adds nothing to the search history, whereas the playlist below is added.
  expect(store.getState().searchHistory.items).toEqual([]);
  expect(document.activeElement).not.toBe(field);

  // The text is still "jazz" and its results were kept, so the list is back at once, without an
  // active row.
  act(() => field.focus());
  await wait(0);
  press(field, 'ArrowUp');
  press(field, 'Enter');
  expect(readPath()).toBe('/playlist/p2');
  expect(store.getState().searchHistory.items).toMatchObject([{ id: 'p2' }]);
});

// Each text has characters with a meaning in a URL. The path must still split into three parts,
// the first one empty; a bare slash in "AC/DC" would make it four. The blanks around the text are
// gone because the box then shows the text from the URL.
it.each(['AC/DC', '100%', 'a?b#c', 'a%2Fb', '..'])('opens the results for "%s"', async text => {
  const { field } = open();
  act(() => field.focus());
  type(field, `  ${text} `);
  press(field, 'Enter');
  expect(readPath()?.split('/')).toHaveLength(3);
  expect(field.value).toBe(text);
});

// The percent sign here begins no valid escape, and the text must still be read from the path.
it('opens the home page when it is cleared on a search page', () => {
  const { field } = open({}, '/search/ro%zck/tracks');
  expect(field.value).toBe('ro%zck');
  fireEvent.click(screen.getByRole('button', { name: 'Clear' }));
  expect(readPath()).toBe('/');
  expect(field.value).toBe('');
});

it('also retries the zones, if these have failed, to show what was played recently', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // The answer for the zones is a function that reads this variable, so assigning it later changes
  // what the next request gets.
  let zones: unknown = refuse(500);
  const { field, store } = open({ 'GET /zones': () => zones, 'GET /zone-events': [] });
  await act(async () => void (await store.dispatch(fetchUserZones())));
  act(() => field.focus());
  await wait(0);
  zones = [zone];
  fireEvent.click(screen.getByRole('button', { name: 'Try again' }));
  await wait(0);
  expect(screen.getByText('No recently played items')).toBeTruthy();
});

it('is missing for users who may not search', () => {
  expect(open({}, '/', { user: { ...anna, role: 'location-admin', permissions: [] } }).field).toBeNull();
});
