// @vitest-environment happy-dom
import { act, cleanup, fireEvent, screen, waitFor } from '@testing-library/react';
import { Route, Routes } from 'react-router';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { refuse, type Answers, type FakeRequest } from '../../core/store/testStore';
import { anna, draw, readRows } from '../../library/rows/rowTesting';
import { startTexts } from '../../texts/language';
import { BusinessTypePage } from './BusinessTypePage';
import { GenrePage } from './GenrePage';
import { MoodPage } from './MoodPage';

// The tests find elements by their visible texts, so these have to be ready first.
startTexts();
// Fakes only the query for reduced motion: `windowWidth.ts` would cache fake results of other queries for later tests.
const askWindow = matchMedia;
beforeEach(() => {
  // An empty class, so creating an image starts no download.
  vi.stubGlobal('Image', class {});
  // An `EventTarget`, so that listeners can be added to the fake result. Other queries go to the
  // real function, which was saved before the stub replaced it.
  vi.stubGlobal('matchMedia', (query: string) =>
    query.includes('reduced-motion') ? Object.assign(new EventTarget(), { matches: true }) : askWindow(query),
  );
});
afterEach(() => {
  // Unmounts while the stubs still apply, so that cleanup code doesn't meet the real globals.
  cleanup();
  vi.unstubAllGlobals();
});

/**
 * An empty search answer. Tests spread it and fill in the lists they need.
 */
const nothing = { titles: [], stations: [], preMadeStations: [], playlists: [], preMadePlaylists: [] };
/**
 * The id is also the name, so expected rows can be written from the ids.
 */
const named = (...ids: string[]) => ids.map(id => ({ _id: id, id, name: id }));

/** One station and one playlist for every business type, named after it. */
const search = ({ query }: FakeRequest) => {
  // A request without a business type gets "all station" and "all playlist", which tells it apart
  // from those for a single type.
  const type = query.get('businessType') ?? 'all';
  const preMadeStations = named(`${type} station`);
  return { ...nothing, preMadeStations, preMadePlaylists: named(`${type} playlist`) };
};

const categories = {
  genres: ['pop', 'jazz'].map(id => ({ id, img: '', subLabel: '' })),
  businessTypes: ['hotel', 'bar'].map(name => ({ name, image: '', genres: ['pop'] })),
};

/**
 * Draws the three pages under their real kind of path. Any other address shows "nowhere", which is
 * how tests notice a redirect. `answers` and `auth` are spread last, so they replace the defaults.
 * Passing `{}` as `enums` leaves the lists out of the store, so that they have to be requested.
 */
const open = (
  path: string,
  answers: Answers = {},
  auth = {},
  enums: Partial<typeof categories> = categories,
) =>
  draw(
    <Routes>
      <Route path="/genre/:genreId" element={<GenrePage />} />
      <Route path="/mood/:moodId" element={<MoodPage />} />
      <Route path="/business/:businessId" element={<BusinessTypePage />} />
      <Route path="*" element="nowhere" />
    </Routes>,
    {
      auth: { user: { ...anna, business_type: 'hotel' }, ...auth },
      enums,
      seasons: { loaded: true },
    },
    {
      'GET /search': search,
      'GET /enums/seasons/current': [],
      'GET /sub-business-types': [],
      'GET /tracks': [],
      ...answers,
    },
    path,
  );

/**
 * Waits for the button, as chips appear only after their data has loaded.
 */
const chip = (name: string) => screen.findByRole('button', { name });
/**
 * Drops rows without a business title, such as the tracks.
 */
const readGroups = () => readRows().filter(row => row.includes('made for'));

it("selects the user's business type whenever no other one is selected", async () => {
  const { sentTo } = open('/genre/pop');
  const hotel = await chip('Hotel');
  await waitFor(() => expect(hotel.getAttribute('aria-pressed')).toBe('true'));
  const ofHotel = [
    'Stations made for Pop / Hotel: hotel station',
    'Playlists made for Pop / Hotel: hotel playlist',
  ];
  expect(readGroups()).toEqual(ofHotel);
  // Picks the requests for the hotel rows by type and limit. The exact list below also fails if
  // one of them is sent twice.
  const asked = sentTo('GET /search').filter(
    ({ query }) => query.get('businessType') === 'hotel' && query.get('limit') === '8',
  );
  expect(asked.map(({ query }) => query.get('filters'))).toEqual(['preMadeStations', 'preMadePlaylists']);

  // Hotel was selected automatically and stays selected. Bar is the later choice, so its two rows
  // come first.
  fireEvent.click(await chip('Bar'));
  await waitFor(() => expect(readGroups()[0]).toBe('Stations made for Pop / Bar: bar station'));
  expect(readGroups()).toEqual([
    'Stations made for Pop / Bar: bar station',
    'Playlists made for Pop / Bar: bar playlist',
    ...ofHotel,
  ]);
  // After both clicks nothing is selected by hand, so the user's own type has to become active
  // again.
  fireEvent.click(hotel);
  fireEvent.click(await chip('Bar'));
  await waitFor(() => expect(hotel.getAttribute('aria-pressed')).toBe('true'));
  await waitFor(() => expect(readGroups()).toEqual(ofHotel));
});

it.each([
  {
    own: 'hotel',
    shown: ['Stations made for Lounge / Hotel: pop', 'Playlists made for Lounge / Hotel: pop'],
  },
  { own: undefined, shown: [] },
])("selects the user's business type ($own) on mood pages", async ({ own, shown }) => {
  // Names the items after the requested genre. The expected "pop" therefore shows that they were
  // requested by genre and not by tempo.
  const byGenre = ({ query }: FakeRequest) => {
    const found = named(query.get('genres[]') ?? 'by tempo');
    return { ...nothing, preMadeStations: found, preMadePlaylists: found };
  };
  // The name is capitalised but the address isn't, so this also covers the lookup that ignores
  // case.
  const moods = [{ name: 'Lounge', bpmRange: [60, 90] }];
  const answers = { 'GET /enums/mood': moods, 'GET /search': byGenre };
  open('/mood/lounge', answers, { user: { ...anna, business_type: own } });
  // The attribute is text, so the boolean is compared as "true" or "false".
  expect((await chip('Hotel')).getAttribute('aria-pressed')).toBe(String(own === 'hotel'));
  await waitFor(() => expect(readGroups()).toEqual(shown));
});

it("shows stations for all business types if there are only playlists for the user's one", async () => {
  // Only answers for a business type lose their stations. The stations therefore fall back to the
  // section for all types, while the playlists stay with Hotel.
  open('/genre/pop', {
    'GET /search': (request: FakeRequest) =>
      request.query.has('businessType') ? { ...search(request), preMadeStations: [] } : search(request),
  });
  const hotel = await chip('Hotel');
  await waitFor(() => expect(hotel.getAttribute('aria-pressed')).toBe('true'));
  expect(readGroups()).toEqual([
    'Stations made for / Pop: all station',
    'Playlists made for Pop / Hotel: hotel playlist',
  ]);
});

it.each([
  { part: 'GET /tracks', answer: [{ id: 'h', title: 'Harbour' }], name: /Harbour/ },
  { part: 'GET /search', answer: { ...nothing, preMadeStations: named('Low Tide') }, name: /Low Tide/ },
])('offers a retry if $part fails', async ({ part, answer, name }) => {
  // Read on every request, so changing it before the click lets the retry succeed. Only the
  // request named in `part` is refused; the others are answered as usual.
  let isRefused = true;
  open('/genre/pop', { [part]: () => (isRefused ? refuse(503) : answer) });
  const again = await screen.findByRole('button', { name: 'Try again' });
  isRefused = false;
  fireEvent.click(again);
  await screen.findAllByText(name);
  // The button has to go once the missing part is there.
  expect(screen.queryByRole('button', { name: 'Try again' })).toBeNull();
});

// Ids in the wrong case and a genre without permission all end in the redirect.
it.each([
  { path: '/genre/Pop', auth: {} },
  {
    path: '/genre/jazz',
    auth: { user: { ...anna, role: 'location-admin', permissions: ['genre:pop' as const] } },
  },
  { path: '/business/Hotel', auth: {} },
])('shows "not found" at $path', async ({ path, auth }) => {
  open(path, {}, auth);
  expect(await screen.findByText('nowhere')).toBeTruthy();
});

it.each([
  { path: '/genre/pop', list: 'GET /enums/genreV2', served: [{ name: 'pop' }] },
  { path: '/business/hotel', list: 'GET /enums/businessTypesv2', served: categories.businessTypes },
])('offers a retry at $path if $list fails', async ({ path, list, served }) => {
  // The failure is intended, so its console output is silenced.
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(console, 'warn').mockReturnValue();
  // The fake service reads this variable when a request arrives, so assigning `served` later
  // changes the next answer.
  let answer: unknown = refuse(500);
  open(path, { [list]: () => answer }, {}, {});
  const retry = await screen.findByRole('button', { name: 'Try again' });
  answer = served;
  fireEvent.click(retry);
  // The level 1 heading belongs to the page itself, so it shows that the error has been replaced.
  expect(await screen.findByRole('heading', { level: 1 })).toBeTruthy();
});

it('filters by sub-business type, and shows stations for the others if one or two are selected', async () => {
  const keys = ['city', 'spa', 'ski'];
  // Each type returns the shared station "everywhere" and one of its own, which makes duplicates
  // between the rows visible.
  const { store } = open('/business/hotel', {
    'GET /sub-business-types': keys.map(key => ({ id: key, key, translations: { en: key } })),
    'GET /pre-mades/stations': ({ query }: FakeRequest) =>
      named('everywhere', `in ${query.get('subBusinessType')}`),
  });
  const all = await chip('All');
  expect(all.getAttribute('aria-pressed')).toBe('true');
  fireEvent.click(await chip('city'));
  // "everywhere" is also returned for spa and ski, but it is already in the city row and so is
  // missing from the second one.
  await waitFor(() =>
    expect(readRows().slice(0, 2)).toEqual([
      'Stations made for / city: everywhere, in city',
      'You may also like: in spa, in ski',
    ]),
  );
  // With all three selected, the limit of two is exceeded and no unselected type is left, so the
  // extra row disappears.
  for (const name of ['spa', 'ski']) fireEvent.click(await chip(name));
  await waitFor(() => expect(readRows().join()).not.toContain('You may also like'));
  // `act` applies the resulting updates before the store is read.
  act(() => all.click());
  expect(store.getState().genre.selectedSubBusinessTypeIds).toEqual([]);
});
