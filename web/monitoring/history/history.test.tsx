// @vitest-environment happy-dom
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { useLocation } from 'react-router';
import { expect, it } from 'vitest';
import type { Location } from '../../core/locations/locationTypes';
import { normalizePlaylist } from '../../core/playlists/playlistRecords';
import { contentCreated } from '../../core/store/serviceEvents';
import { refuse, type Answers, type FakeRequest } from '../../core/store/testStore';
import { registerItemMenus } from '../../kit/menus/registeredMenus';
import { resizeWindow } from '../../kit/screen/testWindow';
import { draw, press, rest, testZone } from '../../zones/zoneTesting';
import { LocationPlaybackHistoryPage } from './LocationPlaybackHistoryPage';

const place = (id: string) => ({ _id: id, id, location_name: id }) as Location;
/**
 * The page opens "bar" if the URL names nothing, and "shop" is the one zone in "town". "van" has
 * no location, which covers a zone selected without one.
 */
const ZONES = [
  testZone('bar', { locationId: 'harbour' }),
  testZone('lobby', { locationId: 'harbour' }),
  testZone('shop', { locationId: 'town' }),
  testZone('van'),
];

/**
 * Prints the router's query string into the document, where the tests can read what the page wrote
 * to the URL.
 */
const Query = () => <output data-testid="query">{useLocation().search}</output>;
/**
 * Turns "?zoneId=shop" into { zoneId: 'shop' }, and an empty query into {}.
 */
const query = () => Object.fromEntries(new URLSearchParams(screen.getByTestId('query').textContent ?? ''));

const LOCATIONS = [place('harbour'), place('town')];

/**
 * Draws the page with a signed-in user, zones and locations already in the store. The given
 * answers are spread last, so a test replaces just the requests it cares about. The locations
 * argument sets the initial store alone: GET /locations still answers with both places unless
 * overridden.
 */
function open(path: string, answers: Answers = {}, locations = LOCATIONS) {
  return draw(
    <>
      <LocationPlaybackHistoryPage />
      <Query />
    </>,
    {
      path,
      state: {
        auth: { user: { _id: 'anna', email: '', role: 'brand-admin', isBrandAdmin: true } },
        zones: { zones: ZONES },
        locations: { locations, loading: false },
      },
      answers: {
        'GET /locations': LOCATIONS,
        'GET /zones/:id': ({ path: asked }) => testZone(asked.split('/').at(-1) ?? ''),
        'GET /last_played': [],
        'GET /zone-events': [],
        ...answers,
      },
    },
  );
}

// An unknown zone id gives way to the zone of the given location, and it disappears from the URL
// together with the unknown section. A known zone outside the given location selects nothing, yet
// both parameters stay.
it.each([
  { path: '/', zone: 'bar' },
  { path: '/?zoneId=shop', zone: 'shop', kept: { zoneId: 'shop' } },
  { path: '/?zoneId=van', zone: 'van', kept: { zoneId: 'van' } },
  { path: '/?zoneId=gone&locationId=town&section=x', zone: 'shop', kept: { locationId: 'town' } },
  { path: '/?zoneId=bar&locationId=town', zone: undefined, kept: { zoneId: 'bar', locationId: 'town' } },
])('shows $zone for $path', async ({ path, zone, kept = {} }) => {
  const { sentTo, store } = open(path);
  // The URL is updated after a delay. It must not contain the default dates: a saved link would always show that week.
  await rest(350);
  expect(query()).toEqual(kept);
  expect(store.getState().playbackHistory.currentZone?.id).toBe(zone);
  // Repeated requests for one zone are fine, hence the Set. What matters is that no other zone was
  // asked for on the way, and none at all if no zone is shown.
  expect([...new Set(sentTo('GET /last_played').map(({ query: asked }) => asked.get('zoneId')))]).toEqual(
    zone ? [zone] : [],
  );
  const isEmptyCardShown = screen.queryByText('No zone selected') !== null;
  expect(isEmptyCardShown).toBe(!zone);
});

it('reads the dates from the URL, unless they are invalid', async () => {
  const good = { from: '2025-03-01T00:00:00.000Z', to: '2025-03-02T00:00:00.000Z' };
  const { store } = open(`/?${new URLSearchParams(good)}`);
  expect(store.getState().playbackHistory.dates).toEqual([good.from, good.to]);
  // The start lies after the end here, so the pair must be rejected as a whole.
  const turned = open(`/?${new URLSearchParams({ from: good.to, to: good.from })}`);
  const [from = ''] = turned.store.getState().playbackHistory.dates;
  // The rejected dates lie in 2025, whereas the default week is recent. The limit of 8 days leaves
  // room for a start at midnight seven days ago: at 15:00 that is 7 days and 15 hours.
  expect(Date.now() - Date.parse(from)).toBeLessThan(8 * 86_400_000);
});

it('accepts typed dates without leading zeros', async () => {
  const { store } = open('/');
  // Both ends are typed, because the filter ignores a range that lacks one.
  for (const [name, text] of [
    ['Start date', '1-3-2025'],
    ['End date', '12-3-2025'],
  ] as const) {
    const field = screen.getByPlaceholderText(name);
    // The picker reacts to these events with state updates of its own. Each async act lets them
    // finish before the next event.
    await act(async () => fireEvent.mouseDown(field));
    await act(async () => fireEvent.focus(field));
    fireEvent.change(field, { target: { value: text } });
    await act(async () => fireEvent.keyDown(field, { key: 'Enter' }));
  }
  // The store holds instants in UTC, so the days are compared in local time. One hour east of
  // Greenwich, the start of 1 March is stored as 28 February, 23:00.
  const days = store.getState().playbackHistory.dates.map(date => new Date(date).toDateString());
  expect(days).toEqual(['Sat Mar 01 2025', 'Wed Mar 12 2025']);
});

it('offers a retry if the tracks fail to load', async () => {
  // The fake service reads this variable at each request, so assigning a new value before the
  // button is pressed makes the retry succeed.
  let answer: unknown = refuse(500);
  open('/', { 'GET /last_played': () => answer });
  await screen.findByText('Something went wrong. Please try again.');
  answer = [];
  await press('Try again');
  await screen.findByText('No playback recorded during this period');
});

it('offers a retry if the locations fail to load', async () => {
  let answer: unknown = refuse(500);
  // The store starts without locations, so no zone gets selected and the failed request for
  // locations decides what is shown. The retry then reloads zones and locations rather than
  // tracks.
  const { store } = open('/', { 'GET /locations': () => answer }, []);
  await screen.findByText('Something went wrong. Please try again.');
  answer = LOCATIONS;
  await press('Try again');
  // The zone comes last in a chain: the locations arrive, the page selects a zone, and that zone
  // is loaded.
  await waitFor(() => expect(store.getState().playbackHistory.currentZone?.id).toBe('bar'));
});

it('explains that a player does not report its tracks, also during a search', async () => {
  // The brand is in lower case here, as the check ignores its case. The default answer for the
  // tracks is empty, which this explanation requires, and the search in the URL must not replace
  // it with the card for no hits.
  open('/?search=x', {
    'GET /zones/:id': testZone('bar', { device: { brand: 'devodozu' } }),
  });
  await screen.findByText("Playback history isn't available for this zone");
});

it('sends the search to the service, and clears it in the field and the URL', async () => {
  const event = (_id: string, type: string, name: string) => ({
    _id,
    type,
    name,
    media: _id,
    coverImage: '',
    date: '2025-03-01T10:00:00Z',
  });
  const events = [event('e1', 'station', 'Second Pour'), event('e2', 'playlist', 'House')];
  // The fake service filters by name as the real request asks it to. A request without a search
  // matches both events, since every name includes the empty string.
  const { sentTo } = open('/?section=objects&search=Pour', {
    'GET /zone-events': ({ query }: FakeRequest) =>
      events.filter(({ name }) => name.includes(query.get('search') ?? '')),
  });
  await screen.findByText('Second Pour');
  expect(screen.queryByText('House')).toBeNull();
  // No name contains this text, so the list empties and the card with the button to clear the
  // search appears.
  await act(async () => {
    fireEvent.change(screen.getByLabelText(/Search a station/), { target: { value: 'nothing' } });
  });
  await press('Clear search');
  await screen.findByText('House');
  const asked = sentTo('GET /zone-events').map(({ query }) => [query.get('search'), query.get('limit')]);
  // There is one request per search text. The last entry is null because an empty search is left
  // out of the request instead of being sent as an empty string.
  expect(asked).toEqual(['Pour', 'nothing', null].map(search => [search, '50']));
  // The URL follows the store after a delay, so it has to be awaited.
  await waitFor(() => expect(query().search).toBeUndefined());
});

it('shows on phones, too, when something was played', async () => {
  resizeWindow(390);
  const event = { _id: 'e', type: 'station', name: 'Second Pour', media: 's', coverImage: '' };
  open('/?section=objects', { 'GET /zone-events': [{ ...event, date: '2025-03-01T12:00:00Z' }] });
  // The dots match any separator. The time is left out because it depends on the time zone, and
  // noon in UTC is still 1 March in zones less than twelve hours ahead.
  expect(await screen.findByText(/^01.03.2025/)).toBeTruthy();
});

it("the menu of a playlist gets the library's record, because its editor shows all fields", async () => {
  // The registered menu prints the description, a field that the event lacks. Seeing it proves
  // that the menu got the library's record and not the substitute built from the event.
  registerItemMenus({
    PLAYLIST:
      async () =>
      ({ item }) => <i>{item.description}</i>,
  });
  const item = normalizePlaylist({ _id: 'p', name: 'House', description: 'Once a day' });
  const event = { _id: 'e', type: 'playlist', name: 'House', media: 'p', coverImage: '', date: '2025-03-01' };
  const { store } = open('/?section=objects', { 'GET /zone-events': [event] });
  // The record enters the store after the page is drawn, so the row must pick it up from there.
  store.dispatch(contentCreated({ type: 'playlist', id: 'p', item, isAllowed: true }));
  fireEvent.contextMenu(await screen.findByText('House'));
  await screen.findByText('Once a day');
});

it('keeps the rows while a search is pending', async () => {
  let isSlow = false;
  // Once isSlow is set, the answer is a promise that never settles, which holds the list in its
  // loading state for the rest of the test.
  open('/?section=objects', {
    'GET /zone-events': () =>
      isSlow
        ? new Promise(() => {})
        : [
            {
              _id: 'e',
              type: 'station',
              name: 'Second Pour',
              media: 's',
              coverImage: '',
              date: '2025-03-01',
            },
          ],
  });
  await screen.findByRole('button', { name: 'Name' });
  isSlow = true;
  await act(async () => {
    // The text "pour" matches "Second Pour" regardless of case, so the filter in the browser keeps
    // the row.
    fireEvent.change(screen.getByLabelText(/Search a station/), { target: { value: 'pour' } });
  });
  expect(screen.getByText('Second Pour')).toBeTruthy();
  // The header is shown only while there are rows, so its button confirms that the table wasn't
  // emptied.
  expect(screen.getByRole('button', { name: 'Name' })).toBeTruthy();
});
