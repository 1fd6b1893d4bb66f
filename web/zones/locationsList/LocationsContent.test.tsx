// @vitest-environment happy-dom
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, it, onTestFinished, vi } from 'vitest';
import type { User } from '../../core/auth/authTypes';
import { locationsActions } from '../../core/locations/locationsSlice';
import type { Location, PaymentStatus } from '../../core/locations/locationTypes';
import { updateZoneFromDeviceStatus } from '../../core/zones/zonesActions';
import type { Zone } from '../../core/zones/zoneTypes';
import { NetworkDiagramAction } from '../diagram/NetworkDiagram';
import { draw, press, rest, testZone } from '../zoneTesting';
import { LocationBillingChip } from './LocationBillingChip';
import { LocationsContent } from './LocationsContent';
import { ZoneGridItem } from './ZoneGridItem';

/**
 * `zones` stays empty, because the tests put their zones into a slice of their own, where
 * `locationId` ties them to a location. `_id` and `id` are equal, so these tests do not notice if
 * one is used for the other.
 */
const location = (id: string): Location => ({
  _id: id,
  id,
  location_name: `Shop ${id}`,
  email: `${id}@x.test`,
  is_default: false,
  permissions: [],
  zones: [],
  zonesUsed: 0,
});

const admin = { id: 'u1', email: '', role: 'brand-admin', isBrandAdmin: true } as const;

/**
 * Draws the content as it is after a completed load: with the result 'answered' it gets past the
 * skeleton and the load error. Callers use the returned store to change filters or zones
 * afterwards.
 */
function open(locations: Location[], zones: Zone[] = [], viewMode: 'list' | 'grid' = 'list') {
  return draw(<LocationsContent viewMode={viewMode} />, {
    state: {
      auth: { user: admin },
      locations: { locations, loading: false, loads: { locations: { result: 'answered' } } },
      zones: { zones, loading: false },
    },
  });
}

/**
 * Counts rows by `aria-expanded`. `queryAll` is needed because `getAll` throws if nothing matches,
 * and one test expects 0.
 */
const openRows = () => screen.queryAllByRole('button', { expanded: true }).length;

it('expands the first five rows, and again if none is expanded when the list changes', async () => {
  const { store } = open(['a', 'b', 'c', 'd', 'e', 'f'].map(location));
  expect(openRows()).toBe(5);
  // The rows are collected once, before the first click, so closing them does not disturb the
  // loop.
  for (const row of screen.getAllByRole('button', { expanded: true })) act(() => row.click());
  expect(openRows()).toBe(0);
  // The number of locations falls from 6 to 1 while no row is expanded, which makes `useOpenRows`
  // expand the first rows again, here only that of a.
  act(() => void store.dispatch(locationsActions.setSearch('shop a')));
  await rest();
  expect(openRows()).toBe(1);
});

it('ignores selected zones that the filters hide', async () => {
  const zones = ['Bar', 'Lobby', 'Pool'].map(id =>
    testZone(id, { locationId: 'a', isStreaming: id !== 'Pool' }),
  );
  const { store } = open([location('a')], zones);
  await press('Bar', 'checkbox');
  await press('Pool', 'checkbox');
  expect(screen.getByText('2 of 3 zones selected')).toBeTruthy();
  // Pool is the only zone that does not play, so the filter changes both numbers: Bar and Lobby
  // remain, and of these only Bar is selected.
  act(() => void store.dispatch(locationsActions.setStatus('streaming')));
  await rest();
  expect(screen.getByText('1 of 2 zones selected')).toBeTruthy();
});

it.each(['list', 'grid'] as const)(
  'keeps the order of the %s while the pointer is over it',
  async viewMode => {
    // Two locations are needed to cover both levels: the order of the zones within a, and the
    // order of a and b themselves.
    const zones = [
      testZone('Terrace', { locationId: 'a', isStreaming: true }),
      testZone('Bar', { locationId: 'a' }),
      testZone('Spa', { locationId: 'b', isStreaming: true }),
    ];
    const { store } = open([location('a'), location('b')], zones, viewMode);
    act(() => void store.dispatch(locationsActions.setOrderBy({ orderBy: 'status' })));
    await rest();
    const shownZones = () => screen.getAllByRole('group').map(zone => zone.getAttribute('aria-label'));
    expect(shownZones()).toEqual(['Terrace', 'Bar', 'Spa']);
    const terrace = screen.getByRole('group', { name: 'Terrace' });
    // The event bubbles, so one event on a zone reaches its own list as well as the list of
    // locations around it.
    fireEvent.mouseOver(terrace);
    // Going offline would put Bar before Terrace, and b with its playing Spa before a. Neither may
    // happen until the pointer leaves.
    act(
      () => void store.dispatch(updateZoneFromDeviceStatus({ zoneId: 'Terrace', status: { online: false } })),
    );
    expect(shownZones()).toEqual(['Terrace', 'Bar', 'Spa']);
    fireEvent.mouseOut(terrace);
    expect(shownZones()).toEqual(['Spa', 'Bar', 'Terrace']);

    fireEvent.mouseOver(terrace);
    // No mouse out follows here: a newly chosen sort order applies at once, although the pointer
    // is still over the list. `LocationsContent` passes the order to `useOrderOnHover` for this.
    act(() => void store.dispatch(locationsActions.setOrderBy({ orderBy: 'name' })));
    expect(shownZones()).toEqual(['Bar', 'Terrace', 'Spa']);
  },
);

it('sorts a list again although the pointer rests on it, but not while a menu is open', () => {
  const zones = ['Terrace', 'Bar'].map(id =>
    testZone(id, { locationId: 'a', isStreaming: id === 'Terrace' }),
  );
  const { store } = open([location('a')], zones);
  vi.useFakeTimers();
  // Runs even if an expectation fails, so that the fake clock does not leak into the tests that
  // follow.
  onTestFinished(() => void vi.useRealTimers());
  const names = () => screen.getAllByRole('group').map(zone => zone.getAttribute('aria-label'));
  const terrace = screen.getByRole('group', { name: 'Terrace' });
  fireEvent.mouseOver(terrace);
  act(
    () => void store.dispatch(updateZoneFromDeviceStatus({ zoneId: 'Terrace', status: { online: false } })),
  );
  // Opens the menu of the zone. The minute that passes next must not sort the list, or the zone
  // would move away from its open menu.
  fireEvent.contextMenu(terrace);
  act(() => void vi.advanceTimersByTime(60_000));
  expect(names()).toEqual(['Terrace', 'Bar']);
  // A click on the shade closes the menu. The fallback is there because `querySelector` may return
  // null, which `fireEvent` does not accept.
  fireEvent.click(document.querySelector('.menu-shade') ?? terrace);
  // No mouse out is fired, so the time alone has to release the order. The test shows that a
  // minute is enough, not how long the delay is.
  act(() => void vi.advanceTimersByTime(60_000));
  expect(names()).toEqual(['Bar', 'Terrace']);
});

it('shows a location as active if a filter hides the zone that plays', async () => {
  const zones = [
    testZone('Bar', { locationId: 'a', isStreaming: true }),
    testZone('Pool', { locationId: 'a' }),
  ];
  const { store } = open([location('a')], zones, 'grid');
  // Leaves Pool and hides Bar, the zone that plays. The card must still find Bar through the
  // store, since its `location` prop now lacks it.
  act(() => void store.dispatch(locationsActions.setStatus('offline')));
  await rest();
  // Makes sure that the filter has taken effect, without which the next expectation would prove
  // nothing.
  expect(screen.queryByText('Bar')).toBeNull();
  expect(screen.getByText('Active')).toBeTruthy();
});

it('does not offer a demotion if filters hide all locations', async () => {
  const { store } = open([location('a')]);
  act(() => void store.dispatch(locationsActions.setSearch('zzz')));
  await rest();
  // Checked first, because the missing button below would also be missing if nothing were drawn at
  // all.
  expect(screen.getByText('No locations match your filters')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Demote to simple user' })).toBeNull();
});

it('asks who pays before the first location is invited', async () => {
  // Not drawn with `open`, since this test needs an answer for the subscription level and a state
  // without any locations.
  const { store } = draw(<LocationsContent />, {
    answers: { 'GET /billing/subscription-level': { level: 'none' } },
    state: {
      auth: { user: admin },
      locations: { loading: false, loads: { locations: { result: 'answered' } } },
    },
  });
  await press('Invite your first location');
  await rest(10);
  const { subscriptionPreferenceTarget, inviteLocationModalOpen } = store.getState().ui;
  // With the level 'none', the question who pays comes first and remembers 'invite' as its target,
  // while the invite modal stays closed.
  expect([subscriptionPreferenceTarget, inviteLocationModalOpen]).toEqual(['invite', false]);
});

it.each([
  { what: 'locations', where: 'list', part: <LocationsContent />, result: 'failed', hasFailed: false },
  { what: 'locations', where: 'diagram', part: <NetworkDiagramAction />, result: 'failed', hasFailed: false },
  { what: 'zones', where: 'list', part: <LocationsContent />, result: 'answered', hasFailed: true },
] as const)('offers a retry in the $where if the $what fail to load', ({ part, result, hasFailed }) => {
  // In the third case the locations have arrived and only the zones have failed, which must lead
  // to the same button as failed locations.
  draw(part, {
    state: {
      auth: { user: admin },
      locations: { locations: hasFailed ? [location('a')] : [], loads: { locations: { result } } },
      zones: { loading: false, hasFailed },
    },
  });
  expect(screen.getByRole('button', { name: 'Try again' })).toBeTruthy();
});

it('updates how long ago a zone has last played', () => {
  vi.useFakeTimers({ now: Date.parse('2026-03-02T20:05:00Z') });
  onTestFinished(() => void vi.useRealTimers());
  draw(<ZoneGridItem zone={testZone('Bar', { playing: { started: '2026-03-02T20:00:00Z' } })} />);
  expect(screen.getByText('Last played: 5 minutes ago')).toBeTruthy();
  // Moves the fake date along with the timers, from 20:05 to 23:05, which is 3 hours and 5 minutes
  // after the start. No prop changes, so the item has to update by itself.
  act(() => void vi.advanceTimersByTime(3 * 3_600_000));
  expect(screen.getByText('Last played: 3 hours ago')).toBeTruthy();
});

/**
 * Both unpaid and cancelled, to show that the unpaid invoices win: the test expects 'Payment due'
 * and no second chip.
 */
const owes: PaymentStatus = { hasUnpaidInvoices: true, dueInvoicesCount: 1, isCancelled: true };
const cancelled: PaymentStatus = { hasUnpaidInvoices: false, dueInvoicesCount: 0, isCancelled: true };
/**
 * This user's overdue payment is part of the user record, so the chip has to appear without any
 * `paymentStatus`.
 */
const late: User = {
  id: 'u2',
  email: '',
  role: 'location',
  subscriptionState: 'SUBSCRIBED',
  subscriptionDueSince: '2026-01-01',
};

it.each([
  { who: 'a location with unpaid invoices', user: admin, status: owes, text: 'Payment due', isOff: true },
  { who: 'a cancelled location', user: admin, status: cancelled, text: 'Cancelled', isOff: false },
  { who: 'a user with an overdue payment', user: late, status: undefined, text: 'Payment due', isOff: false },
])('shows "$text" for $who', ({ user, status, text, isOff }) => {
  draw(<LocationBillingChip paymentStatus={status} />, { state: { auth: { user } } });
  const chips = screen.getAllByRole('button');
  // Comparing the whole list also proves that there is exactly one chip. `isOff` stands for the
  // presence of `aria-disabled`, whatever its value.
  expect(chips.map(chip => [chip.textContent, chip.hasAttribute('aria-disabled')])).toEqual([[text, isOff]]);
});
