// @vitest-environment happy-dom
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { Route, Routes, useLocation } from 'react-router';
import { expect, it, vi } from 'vitest';
import type { User } from '../../../core/auth/authTypes';
import { fetchMyStations } from '../../../core/library/libraryOperations';
import { normalizeStation, type ServedStation } from '../../../core/stations/stationRecords';
import { fetchAvailableTracksCount } from '../../../core/stations/stationOperations';
import { refuse, type Answers } from '../../../core/store/testStore';
import { anna, draw } from '../../../library/rows/rowTesting';
import { startTexts } from '../../../texts/language';
import { adjustPageColor } from './stationColor';
import { PremadeStationPage, StationPage } from './StationPage';
import { findTrackCountLevel } from './TrackCountIndicator';

// Runs before the tests are defined, since they look for translated texts on the page.
startTexts();

/**
 * Puts the current path into the document, so that a test can tell where a click has led.
 */
const Address = () => <output>{useLocation().pathname}</output>;

type Options = { path?: string; myStations?: ServedStation[]; answers?: Answers; user?: User };

/**
 * Draws both station routes with a filled library and fake answers. By default the user owns
 * station s1. `answers` is spread last, so a test replaces single endpoints and keeps the others.
 * The station's name contains the requested path, which shows which id was really loaded.
 */
function open({ path = '/station/s1', myStations = [{ _id: 's1' }], answers, user = anna }: Options = {}) {
  return draw(
    <>
      <Address />
      <Routes>
        <Route path="/station/:stationId" element={<StationPage />} />
        <Route path="/premade-station/:stationId" element={<PremadeStationPage />} />
      </Routes>
    </>,
    {
      auth: { user },
      browse: {
        moods: [
          { name: 'Calm', bpmRange: [45, 65] },
          { name: 'Chill', bpmRange: [65, 85] },
          { name: 'Happy', bpmRange: [85, 105] },
        ],
      },
      yourLibrary: {
        myStations: myStations.map(normalizeStation),
        myStationsLoading: false,
        loads: { myStations: { result: 'answered' } },
      },
    },
    {
      'GET /stations/:id': ({ path: asked }: { path: string }) => ({
        _id: asked.slice('/stations/'.length),
        name: `Slow Tide ${asked}`,
        genres: ['Explicit'],
        bpmRange: [65, 105],
      }),
      'GET /stations/:id/available-tracks-count': { availableTrackCount: 230 },
      'GET /tracks': [{ _id: 't1', title: 'Felt Hammers' }],
      ...answers,
    },
    path,
  );
}

const heading = () => document.querySelector('h1')?.textContent;
/**
 * Only the first colon of each row gets a space after it, to make label and value easy to read in
 * the expected list.
 */
const facts = () =>
  [...document.querySelectorAll('.station-fact')].map(fact => fact.textContent?.replace(':', ': '));

// The expected rows follow from the fake answers: 230 tracks reach the "Very Good" minimum of 225,
// and the range 65 to 105 covers Chill and Happy but not Calm. There is no genre row, because
// "Explicit" is the only genre and is filtered out.
it('shows the settings of the station', async () => {
  open();
  await screen.findByText('Felt Hammers');
  expect(facts()).toEqual([
    'Available tracks: Very Good',
    'Age group: 18+',
    'Gender: Mixed',
    'Vocals language: -',
    'Lifestyle: -',
    'Mood: ChillHappy',
  ]);
});

// A failed count must end the waiting as an answer would, or the skeleton would stay for good. The
// single request shows that the page doesn't retry by itself. The second dispatch then checks that
// a later request for the count doesn't bring the skeleton back.
it('shows the page even if the number of tracks fails to load', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const path = 'GET /stations/:id/available-tracks-count';
  const { store, sentTo } = open({ answers: { [path]: refuse(500) } });
  await screen.findByText('Felt Hammers');
  expect(facts()[0]).toBe('Available tracks: -');
  expect(sentTo(path)).toHaveLength(1);
  // The download button sends the request again.
  act(() => void store.dispatch(fetchAvailableTracksCount('s1')));
  screen.getByText('Felt Hammers');
});

// Without tracks, a failure has to look different from an empty station, so the retry must be
// there and the empty message must not.
it('does not show an empty station if the service fails', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const path = 'GET /stations/:id/available-tracks-count';
  open({ answers: { [path]: refuse(500), 'GET /tracks': refuse(500) } });
  await screen.findByText('Try again');
  expect(screen.queryByText('No songs available')).toBeNull();
});

it('keeps its tracks and shows an error if no others load', async () => {
  // The fake endpoint reads this variable on each request, so assigning to it changes the next
  // answer without drawing the page again.
  let answer: unknown = [{ _id: 't1', title: 'Felt Hammers' }];
  open({ answers: { 'GET /tracks': () => answer } });
  await screen.findByText('Felt Hammers');
  answer = refuse(500);
  fireEvent.click(screen.getByText('More recommendations'));
  await screen.findByText('Something went wrong, please try again later.');
  screen.getByText('Felt Hammers');
});

// Covers three outcomes: an owner with permission reaches the editor, an owner without it gets the
// permissions modal, and a user who doesn't own the station has no button to click at all.
it('only lets users edit stations in their library, and only with permission', async () => {
  const admin: User = { ...anna, role: 'location-admin', permissions: [] };
  const canEdit = async (options: Options) => {
    const { unmount, store } = open(options);
    await screen.findByText('Felt Hammers');
    const name = document.querySelector('h1 button');
    // The name is a button only if it can be edited. Without one nothing is clicked, and both
    // results stay false.
    if (name) fireEvent.click(name);
    const answer = {
      leadsToEditor: document.querySelector('output')?.textContent === '/station/s1/edit',
      isRefused: store.getState().ui.permissionsModalOpen,
    };
    // The helper runs three times in one test, so each page must go before the next is drawn, or
    // the queries would find elements of both.
    unmount();
    return answer;
  };
  expect(await canEdit({})).toEqual({ leadsToEditor: true, isRefused: false });
  expect(await canEdit({ user: admin })).toEqual({ leadsToEditor: false, isRefused: true });
  expect(await canEdit({ myStations: [] })).toEqual({ leadsToEditor: false, isRefused: false });
});

// With a count of 0 the button beside the facts is not drawn, so the one expected for the owner
// comes from another part of the page.
it.each([
  { owner: 'the user', myStations: [{ _id: 's1' }], buttons: 1 },
  { owner: 'another user', myStations: [], buttons: 0 },
])('shows $buttons edit buttons for an empty station of $owner', async ({ myStations, buttons }) => {
  const none = { 'GET /tracks': [], 'GET /stations/:id/available-tracks-count': { availableTrackCount: 0 } };
  const { unmount } = open({ myStations, answers: none });
  await screen.findByText('No songs available');
  expect(screen.queryAllByText('Edit Station')).toHaveLength(buttons);
  unmount();
});

// The library starts empty, so the original is loaded first. Fetching the library then adds a copy
// whose `preMadeOriginId` is the id in the address, and the page must switch to it without
// navigation. "Available in" is absent for the pre-made station and appears with the copy.
it('replaces a pre-made station by its copy once the library has one', async () => {
  const copy = { _id: 'copy', preMadeOriginId: 'pre' };
  const { store } = open({
    path: '/premade-station/pre',
    myStations: [],
    answers: { 'GET /stations': [copy] },
  });
  await waitFor(() => expect(heading()).toBe('Slow Tide /stations/pre'));
  expect(screen.queryByText(/Available in/)).toBeNull();
  await act(async () => void (await store.dispatch(fetchMyStations())));
  await waitFor(() => expect(heading()).toBe('Slow Tide /stations/copy'));
  screen.getByText(/Available in/);
});

// A 404 and a 503 both fail the same request, but only the first means that the station no longer
// exists. The second page is drawn after the first is removed, and its retry succeeds because the
// answer is changed before the click.
it('says that a station is gone, and offers a retry after any other error', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const gone = open({ answers: { 'GET /stations/s1': refuse(404) } });
  await screen.findByText('Nothing to hear here. Go back home to find your sound.');
  gone.unmount();

  let answer: unknown = refuse(503);
  open({ answers: { 'GET /stations/s1': () => answer } });
  const retry = await screen.findByText('Try again');
  answer = { _id: 's1', name: 'Slow Tide' };
  await act(async () => fireEvent.click(retry));
  await waitFor(() => expect(heading()).toBe('Slow Tide'));
});

// The counts sit on the edges of the levels: 300 just reaches "Excellent", while 299 falls to the
// next one. 0 must still find a level.
it.each([
  [300, 'Excellent'],
  [299, 'Very Good'],
  [224, 'Good'],
  [149, 'Acceptable'],
  [49, 'Low'],
  [0, 'Low'],
])('%i tracks are %s', (count, label) => expect(findTrackCountLevel(count)?.label).toBe(label));

it.each([
  { cover: '#f0e0d0', page: 'darker' },
  { cover: '#101010', page: 'lighter' },
])('makes the page $page than a cover of $cover, for white text', ({ cover }) => {
  // Reads the three hex pairs and weighs them, with weights that add up to 1000, so the result
  // lies between 0 and 255. The cover #f0e0d0 has about 227 and #101010 has 16, so both start
  // outside the limits checked below.
  const brightness = (color: string) => {
    const [r = 0, g = 0, b = 0] = [1, 3, 5].map(at => Number.parseInt(color.slice(at, at + 2), 16));
    return (299 * r + 587 * g + 114 * b) / 1000;
  };
  const page = brightness(adjustPageColor(cover));
  expect(page).toBeGreaterThan(80);
  expect(page).toBeLessThan(128);
});
