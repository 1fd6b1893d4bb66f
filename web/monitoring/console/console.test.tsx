// @vitest-environment happy-dom
import { act, cleanup, fireEvent, screen } from '@testing-library/react';
import { expect, it, onTestFinished, vi } from 'vitest';
import { fetchLocations } from '../../core/locations/locationsOperations';
import { setServiceUnreachable } from '../../core/service/network';
import type { RootState } from '../../core/store/rootState';
import { noAnswer, refuse } from '../../core/store/testStore';
import type { Zone } from '../../core/zones/zoneTypes';
import { draw, rest, testZone } from '../../zones/zoneTesting';
import { foldSmallShares, selectConsoleCounts, selectSourceShares } from './consoleCounts';
import { ConsolePage } from './ConsolePage';
import { getSummaryRange, SUMMARY_CACHE_TTL_MS, toPlayTimePoints, usePlaybackSummary } from './playSummary';

/**
 * Holds only the slices that the selectors read, hence the cast. The media lists cover the cases
 * of `tell`: stations have entries but no load, playlists are empty and answered, schedules are
 * empty and failed.
 */
const state = (zones: Partial<Zone>[]) =>
  ({
    zones: { zones: zones.map((zone, index) => testZone(`z${index}`, zone)) },
    locations: { locations: [{}, {}, {}], loads: {} },
    yourLibrary: {
      myStations: [{}, {}],
      myPlaylists: [],
      mySchedules: [],
      loads: { myPlaylists: { result: 'answered' }, mySchedules: { result: 'failed' } },
    },
    likedSongs: { total: 5, loads: {} },
    bannedSongs: { total: 0, loads: {} },
  }) as unknown as RootState;

it('counts zones and media of a location; zones without one only count for the media', () => {
  const held = state([
    { locationId: 'a', isStreaming: true, authorizedStations: ['s1', 's2'] },
    { locationId: 'a', isZoneNewlyInactive: true, authorizedStations: ['s2'] },
    { locationId: 'b', isStreaming: true, authorizedStations: ['s4'] },
    { authorizedStations: ['s3'] },
  ]);
  // Without a selected location, the stations are the two of the library; the stations authorized
  // in the zones don't matter.
  expect(selectConsoleCounts(held, undefined)).toMatchObject({
    locations: 3,
    zones: 4,
    streaming: 2,
    withIssues: 1,
    stations: 2,
  });
  // Location "a" has two zones of its own. Its stations are s1, s2 and s3: s2 counts once though
  // two zones have it, s3 comes from the zone without a location, and s4 belongs to "b".
  expect(selectConsoleCounts(held, 'a')).toMatchObject({
    locations: 1,
    zones: 2,
    streaming: 1,
    withIssues: 1,
    stations: 3,
  });
});

it('counts all locations if another user has deleted the selected one', async () => {
  const served = ['Harbour', 'Station', 'Old Town'].map(name => ({ _id: name, location_name: name }));
  // The locations are answered by a function that returns `served`, so that the test can change
  // the list between two requests.
  const { store } = draw(<ConsolePage />, {
    answers: { 'GET /locations': () => served, 'GET /zones': [], 'GET /last_played/summary': [] },
  });
  // Reads the text of the whole card, in which the number directly follows the title.
  const count = () => screen.getByText('Active locations').closest('.console-card')?.textContent;
  // The page itself loads no locations if another test has requested the zones in the last 20 s.
  await act(() => store.dispatch(fetchLocations()));
  const filter = screen.getByRole('combobox');
  await act(async () => fireEvent.mouseDown(filter));
  await act(async () => fireEvent.click(screen.getByTitle('Harbour')));
  expect(count()).toBe('Active locations1');
  // Removes "Harbour", the selected location. The page still holds its id, but no longer finds it
  // in the list, and so counts the remaining two.
  served.shift();
  await act(() => store.dispatch(fetchLocations()));
  expect(count()).toBe('Active locations2');
});

it('shows 0 only for lists that are loaded', () => {
  // Stations show 2 without any load, because a count above 0 is proof enough. Of the empty lists,
  // only the answered one may claim 0.
  expect(selectConsoleCounts(state([]), undefined)).toMatchObject({
    stations: 2,
    playlists: 0,
    schedules: '-',
    banned: '-',
  });
});

it('shows ten sources; if there are more, it sums up the smallest', () => {
  // Source 0 occurs once, source 1 twice, and so on up to source 11 with twelve zones. All counts
  // differ, so the sorted order is unambiguous.
  const zones = Array.from({ length: 12 }, (_, index) =>
    Array.from({ length: index + 1 }, () => ({ source: `source ${index}` })),
  ).flat();
  // The additional zone has no source and must not add a share.
  const shares = selectSourceShares(state([...zones, {}]), undefined);
  const folded = foldSmallShares(shares, 'Others');
  expect(folded).toHaveLength(10);
  expect(folded[0]).toEqual({ value: 'source 11', count: 12 });
  // The nine largest, with counts from 12 down to 4, stay as they are. The last place sums up the
  // counts 3, 2 and 1.
  expect(folded[9]).toEqual({ value: 'Others', count: 1 + 2 + 3 });
  // Ten shares are the limit and still fit, so nothing is folded.
  expect(foldSmallShares(shares.slice(0, 10), 'Others')).toEqual(shares.slice(0, 10));
});

it('groups linked players by brand, not by serial number', () => {
  // The source equals the serial number of the device, which makes the selector read the brand
  // from `playing` instead.
  const player = (serialNumber: string, source: string) => ({
    source: serialNumber,
    playing: { source },
    device: { _id: serialNumber, id: serialNumber, name: 'Counter', serialNumber, brand: source },
  });
  const zones = [player('DZ-1', 'dudezid'), player('DZ-2', 'dudezid'), { source: 'web' }];
  expect(selectSourceShares(state(zones), undefined)).toEqual([
    { value: 'dudezid', count: 2 },
    { value: 'web', count: 1 },
  ]);
});

it('sorts the days, and converts hours to minutes', () => {
  const day = (date: string, hours: number) => ({ date, playCount: 1, timePlayed: { hours, minutes: 5 } });
  // The later day comes first in the input. Its 2 hours and 5 minutes give 2 * 60 + 5 = 125.
  expect(toPlayTimePoints([day('2025-03-10', 2), day('2025-03-09', 0)])).toMatchObject([
    { date: '2025-03-09', totalMinutes: 5 },
    { date: '2025-03-10', totalMinutes: 125 },
  ]);
});

it.each([
  { at: '2025-03-03T12:00:00Z', from: '2025-02-25', to: '2025-03-03' },
  // Clocks in Berlin change on 30 March and on 26 October.
  { at: '2025-04-01T23:30:00Z', from: '2025-03-26', to: '2025-04-01' },
  { at: '2025-10-27T00:00:00Z', from: '2025-10-21', to: '2025-10-27' },
])('returns a range of seven days at $at, including today', ({ at, ...range }) => {
  // In a UTC environment, local and UTC arithmetic would give the same days. In Berlin, the second
  // case is already 2 April, 01:30; going back six local days across the clock change would start
  // the range on 27 March instead of 26 March.
  vi.stubEnv('TZ', 'Europe/Berlin');
  onTestFinished(() => void vi.unstubAllEnvs());
  expect(getSummaryRange(new Date(at))).toEqual(range);
});

const DAYS = [{ date: '2025-03-10', playCount: 7, timePlayed: { hours: 1, minutes: 0 } }];

/**
 * A minimal user of the hook. The cache lives in the module and outlasts a test, so each test
 * passes a `from` of its own to get a separate entry.
 */
const Plays = ({ from }: { from: string }) => {
  const { data, loading } = usePlaybackSummary(from, 'today');
  return <p>{loading ? 'loading' : `${data.length} days`}</p>;
};

it.each([
  { name: 'full', answer: DAYS, shown: '1 days' },
  { name: 'failed', answer: refuse(500), shown: '0 days' },
])('caches a $name response for each user for five minutes', async ({ name, answer, shown }) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // Only `Date` is faked, since the age of an entry is measured with it. Timeouts keep running as
  // usual.
  vi.useFakeTimers({ toFake: ['Date'] });
  const visit = async (_id: string) => {
    // Two components mount together with the same key and must share one request.
    const page = [1, 2].map(key => <Plays key={key} from={name} />);
    const { sentTo } = draw(page, {
      state: { auth: { user: { _id, email: '', role: 'brand-admin' } } },
      answers: { 'GET /last_played/summary': answer },
    });
    await rest();
    expect(screen.getAllByText(shown)).toHaveLength(2);
    // Unmounts the page, so the next visit can be served only from the cache of the module and not
    // from component state.
    cleanup();
    return sentTo('GET /last_played/summary').map(({ query }) => query.toString());
  };
  // One request for both components, with `from` as its only parameter: `to` is just part of the
  // cache key.
  expect(await visit('anna')).toEqual([`from=${name}`]);
  expect(await visit('anna')).toEqual([]);
  // The user id is part of the key, so another user doesn't get the entry of the first.
  expect(await visit('ben')).toHaveLength(1);
  // The age now equals the limit exactly. An entry must be younger than that, so it has expired.
  vi.setSystemTime(Date.now() + SUMMARY_CACHE_TTL_MS);
  expect(await visit('anna')).toHaveLength(1);
  vi.useRealTimers();
});

it('retries when the network is back', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // Starts without any answer. Such an error has no status, so its entry is deleted from the
  // cache, unlike that of the 500 response above.
  let answer: () => unknown = noAnswer;
  draw(<Plays from="outage" />, {
    state: { auth: { user: { _id: 'anna', email: '', role: 'brand-admin' } } },
    answers: { 'GET /last_played/summary': () => answer() },
  });
  await screen.findByText('0 days');
  answer = () => DAYS;
  // Going offline and back must be two separate `act` calls. The hook loads again when its offline
  // flag changes, and within one call React could render just the final value, which equals the
  // first.
  act(() => setServiceUnreachable(true));
  act(() => setServiceUnreachable(false));
  await screen.findByText('1 days');
});
