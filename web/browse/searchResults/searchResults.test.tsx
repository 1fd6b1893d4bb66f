// @vitest-environment happy-dom
import { act, cleanup, fireEvent, screen, waitFor } from '@testing-library/react';
import { useEffect } from 'react';
import { Route, Routes, useLocation, useNavigate } from 'react-router';
import { afterEach, expect, it, vi } from 'vitest';
import { refuse, type Answers, type FakeRequest } from '../../core/store/testStore';
import { anna, draw, readRows } from '../../library/rows/rowTesting';
import { startTexts } from '../../texts/language';
import { searchPath, type TypingState } from '../searchAddress';
import { SearchContainer } from './SearchContainer';
import { SearchStationsPage } from './SearchMediaPages';
import { SearchPage } from './SearchPage';

startTexts();
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

/**
 * A search answer without any results. Tests spread it and replace the lists that they need.
 */
const nothing = { titles: [], stations: [], preMadeStations: [], playlists: [], preMadePlaylists: [] };
/**
 * The id doubles as the name, so the rows that are read back show which records arrived.
 */
const named = (...ids: string[]) => ids.map(id => ({ _id: id, id, name: id }));

/**
 * `Pages` keeps these two up to date, so that a test can read and change the address from outside
 * the components.
 */
let path = '';
let goTo: (path: string, state?: TypingState) => void;
/**
 * Uses nested routes, so the result pages are drawn inside `SearchContainer` and share it when the
 * address changes between them.
 */
function Pages() {
  const navigate = useNavigate();
  const { pathname } = useLocation();
  useEffect(() => {
    goTo = (next, state) => void navigate(next, { state });
    path = pathname;
  }, [navigate, pathname]);
  return (
    <Routes>
      <Route path="/search/:search" element={<SearchContainer />}>
        <Route index element={<SearchPage />} />
        <Route path="stations" element={<SearchStationsPage />} />
      </Route>
    </Routes>
  );
}

/**
 * The user has the business type "hotel", which the related requests depend on. `answers` is
 * spread last, so a test can replace a default answer.
 */
const open = (answers: Answers, start = '/search/jazz') =>
  draw(
    <Pages />,
    {
      auth: { user: { ...anna, business_type: 'hotel' } },
      enums: { businessTypes: [{ name: 'hotel', image: '' }] },
    },
    {
      'GET /enums/mood': [],
      'GET /enums/genreV2': [],
      'POST /playlists/search': { titles: [] },
      ...answers,
    },
    start,
  );
const chip = (name: string) => screen.getByRole('button', { name });
const isOff = (name: string) => chip(name).getAttribute('aria-disabled') === 'true';

/**
 * Pop occurs five times, rock three times and jazz once, which fixes the order of the genres in
 * the related requests.
 */
const tags = ['pop', 'pop', 'rock', 'pop', 'jazz', 'rock', 'rock', 'pop', 'pop'];
const titles = tags.map((tag, at) => ({ _id: `t${at}`, title: `jazz ${at}`, genreTags: [tag] }));

it('shows related stations if the search finds only tracks, once these are loaded', async () => {
  let release = () => {};
  // Holds back the answer for the text "late" until `release` is called, so the test can look at
  // the time in between.
  const gate = new Promise<void>(done => (release = done));
  const answer = async ({ query }: FakeRequest) => {
    if (query.get('q') === 'late') await gate;
    // Requests with a text are the search itself and find only tracks. Those without one ask for
    // related stations, and the answer depends on whether a business type was sent.
    if (query.get('q')) return { ...nothing, titles };
    const made = query.get('businessType') ? ['m1', 'm2'] : ['m2', 'm3'];
    return { ...nothing, preMadeStations: named(...made) };
  };
  const { sentTo } = open({ 'GET /search': answer, 'GET /pre-mades/stations': named('m3', 'm4') });
  const readRelated = () =>
    sentTo('GET /search')
      .filter(({ query }) => query.get('filters') === 'preMadeStations')
      .map(({ query }) => `${query.getAll('genres[]').join()} ${query.get('businessType') ?? ''}`);
  // The early stations m1 and m2 are shuffled, so either may come first. m3 is from the wider
  // request and follows them.
  await waitFor(() => expect(readRows().join()).toMatch(/Stations for this vibe: m[12], m[12], m3/));
  // The request with the business type goes first. The space at the end of the second entry stands
  // before an empty business type.
  expect(readRelated()).toEqual(['pop,rock,jazz hotel', 'pop,rock,jazz ']);
  expect(isOff('Stations')).toBe(false);
  expect(isOff('Playlists')).toBe(true);

  act(() => goTo('/search/late'));
  // Gives a related request that starts too early the time to show up. While the search is
  // unanswered, the number must stay at two.
  await act(() => new Promise(done => setTimeout(done, 30)));
  expect(readRelated()).toHaveLength(2);
  release();
  // The new text adds its own pair of requests, one with the business type and one without.
  await waitFor(() => expect(readRelated()).toHaveLength(4));
});

it('sends one search for a typed text, and keeps the old results until then', async () => {
  const { sentTo } = open({ 'GET /search': { ...nothing, stations: named('s1') } }, '/search/j');
  await waitFor(() => expect(readRows().join()).toContain('s1'));
  // A set, because the same text may be sent in several requests and just the different texts
  // matter here.
  const readTexts = () => new Set(sentTo('GET /search').map(({ query }) => query.get('q')));
  for (const text of ['ja', 'jaz', 'jazz']) {
    act(() => goTo(`/search/${text}`, { typed: text, isContinued: true }));
    // Checked right after each change without waiting, so the old results must not disappear even
    // briefly.
    expect(readRows().join()).toContain('s1');
  }
  // The texts in between, "ja" and "jaz", must not have been sent.
  await waitFor(() => expect([...readTexts()]).toEqual(['j', 'jazz']));
});

// An unescaped slash would split the text into two path segments, and browsers treat a backslash
// in a web address like a slash.
it.each(['AC/DC', '\\'])(
  'keeps "%s" in a single path segment, and opens pre-made playlists on their own page',
  async text => {
    const { store } = open(
      { 'GET /search': { ...nothing, preMadePlaylists: named('made'), stations: named('s1') } },
      searchPath(text),
    );
    await waitFor(() => expect(readRows().join()).toContain('s1'));
    fireEvent.click(chip('Stations'));
    await waitFor(() => expect(chip('Stations').getAttribute('aria-pressed')).toBe('true'));
    // The address holds the escaped text, while the store must have the text as it was typed.
    expect(path).toBe(searchPath(text, 'stations'));
    expect(store.getState().search.query).toBe(text);

    fireEvent.click(chip('All'));
    fireEvent.click(await screen.findByRole('button', { name: 'made' }));
    expect(path).toBe('/premade-playlist/made');
  },
);

it('offers a retry after a failed search, and retries another search for the same text', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // The answer is a function that reads this at each request, so changing it affects the next
  // request without drawing the page again.
  let isDown = false;
  open({ 'GET /search': () => (isDown ? refuse(503) : { ...nothing, stations: named('before') }) });
  await waitFor(() => expect(readRows().join()).toContain('before'));
  isDown = true;
  act(() => goTo('/search/other'));
  const retry = await screen.findByRole('button', { name: 'Try again' });
  // Results of the previous text must not remain beside the error of the new one.
  expect(readRows().join()).not.toContain('before');
  fireEvent.click(retry);
  await screen.findByRole('button', { name: 'Try again' });
  isDown = false;
  // The path is the same as before, but each navigation gets a new location key, and
  // `useSearchLoad` loads again when the key changes.
  act(() => goTo('/search/other'));
  await waitFor(() => expect(readRows().join()).toContain('before'));
});

it.each([
  { pointer: 'a finger', isTouched: true, played: 'jazz' },
  { pointer: 'a mouse', isTouched: false, played: undefined },
])('plays $played after a single click with $pointer on the best result', async ({ isTouched, played }) => {
  const { store } = open({ 'GET /search': { ...nothing, titles: [{ _id: 't1', title: 'jazz' }] } });
  const card = await screen.findByRole('heading', { name: 'jazz', level: 3 });
  // Kept before the stub replaces it, because the stub passes on the queries that aren't about a
  // coarse pointer.
  const askWindow = matchMedia;
  vi.stubGlobal('matchMedia', (query: string) =>
    query.includes('coarse') ? { matches: isTouched } : askWindow(query),
  );
  // `detail` is the click count, so 1 means a single click. The async `act` lets pending promises
  // and updates run before the store is read.
  await act(async () => fireEvent.click(card, { detail: 1 }));
  expect(store.getState().player.currentTrack?.title).toBe(played);
});
