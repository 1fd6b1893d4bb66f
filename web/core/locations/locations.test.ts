/*
 * Runs the location thunks, reducers and selectors together against a test store whose answers are
 * keyed by method and path. A case puts the user and the zones into the initial state, dispatches
 * a load, and reads the outcome through the selectors or the slice state, so the way from a served
 * record to the visible list is tested as a whole. Locations have to be loaded before filters and
 * order show an effect. The last three tests do the same for the payment status and the
 * invitations, where the number of requests and the state between request and answer matter.
 */
import { describe, expect, it } from 'vitest';
import { createTestStore, refuse } from '../store/testStore';
import { updateZoneMediaToPlay } from '../zones/zonesActions';
import { nameZones } from '../zones/zoneNames';
import type { Zone } from '../zones/zoneTypes';
import { fetchLocationPaymentStatus, fetchLocations } from './locationsOperations';
import {
  selectFilteredLocations,
  selectLocationsCount,
  selectLocationsWithZones,
} from './locationsSelectors';
import { locationsActions } from './locationsSlice';

/**
 * Without a `locationId` the zone belongs to no location, as `z0` does below. `more` is spread
 * last, so it can replace a default such as `active: true`.
 */
const zone = (id: string, locationId?: string, more: Partial<Zone> = {}): Zone => ({
  _id: id,
  id,
  name: id,
  locationId,
  active: true,
  isStreaming: false,
  ...more,
});
const served = (id: string, is_default = false) => ({
  _id: id,
  location_name: `Shop ${id}`,
  email: `${id}@x.test`,
  is_default,
  permissions: [],
});
const owner = {
  id: 'u1',
  email: 'u@x.test',
  role: 'location',
  first_name: 'Ada',
  last_name: 'Lind',
} as const;
const admin = { ...owner, role: 'brand-admin', isBrandAdmin: true } as const;

/**
 * Gives each location as its id and its zone ids in the order shown, such as `c: c2,c1`. A
 * location without zones ends after the colon and space.
 */
const summarise = (store: ReturnType<typeof createTestStore>['store']) =>
  selectFilteredLocations(store.getState()).map(
    ({ id, zones }) => `${id}: ${zones.map(each => each.id).join()}`,
  );

describe('locations and their zones', () => {
  // For the owner, the unassigned `z0` appears under an extra location `0`, a default location
  // holds every zone, and without records one location with the user's id takes all zones. The
  // brand admin sees neither the extra nor the default location.
  it.each([
    { user: owner, records: [served('l1'), served('l2')], expected: ['0: z0', 'l1: z1', 'l2: '] },
    { user: owner, records: [], expected: ['u1: z0,z1'] },
    { user: owner, records: [served('d', true), served('l1')], expected: ['0: z0', 'd: z0,z1', 'l1: z1'] },
    { user: admin, records: [served('d', true), served('l1')], expected: ['l1: z1'] },
    { user: admin, records: [], expected: [] },
  ])('$user.role with $records.length locations sees $expected', async ({ user, records, expected }) => {
    const { store } = createTestStore({
      answers: { 'GET /locations': records },
      state: { auth: { user }, zones: { zones: [zone('z0'), zone('z1', 'l1')] } },
    });
    await store.dispatch(fetchLocations());
    expect(summarise(store)).toEqual(expected);
    // No filter is set here, so the count, which ignores filters, has to equal the length of the
    // filtered list.
    expect(selectLocationsCount(store.getState())).toBe(expected.length);
  });

  it('accept records without names, and leave out those without an id', async () => {
    // The three records have only `_id`, only `id`, and neither. The first two must end up with
    // both ids, and the third must vanish.
    const { store } = createTestStore({
      answers: {
        'GET /locations': [{ _id: 'l1', location_name: null }, { id: 'l2' }, { location_name: 'Lost' }],
      },
      state: { auth: { user: owner }, zones: { zones: [zone('Bar', 'l1'), zone('Pool', 'l2')] } },
    });
    await store.dispatch(fetchLocations());
    store.dispatch(locationsActions.setOrderBy({ orderBy: 'name' }));
    // Both names have become empty strings by now, so sorting by name must cope with equal, empty
    // names.
    expect(summarise(store)).toEqual(['l1: Bar', 'l2: Pool']);
    expect(nameZones(store.getState(), store.getState().zones.zones)).toBe('Bar, Pool');
  });

  it('keep their objects if a reload brings no changes, and send one request at a time', async () => {
    const { store, sentTo } = createTestStore({
      answers: { 'GET /locations': [served('l1')] },
      state: { auth: { user: owner }, zones: { zones: [zone('z1', 'l1')] } },
    });
    // The second dispatch happens before the first is answered, so the condition of
    // `fetchLocations` has to stop it.
    await Promise.all([store.dispatch(fetchLocations()), store.dispatch(fetchLocations())]);
    expect(sentTo('GET /locations')).toHaveLength(1);
    const before = selectLocationsWithZones(store.getState());
    await store.dispatch(fetchLocations());
    // `toBe` compares identity: the reload sends a request and gets equal records, yet the
    // selector must return the very same array.
    expect(selectLocationsWithZones(store.getState())).toBe(before);
  });

  it('keep the objects of unchanged locations, also in a filtered list', async () => {
    const { store } = createTestStore({
      answers: { 'GET /locations': [served('l1'), served('l2')] },
      state: { auth: { user: owner }, zones: { zones: [zone('z1', 'l1'), zone('z2', 'l2')] } },
    });
    await store.dispatch(fetchLocations());
    // Neither zone is streaming, so this filter keeps both locations while making the list pass
    // through `filterLocations`.
    store.dispatch(locationsActions.setStatus('offline'));
    const [first, second] = selectFilteredLocations(store.getState());
    // Changes only `z2`. Location `l2` therefore needs a new object, while `l1` must remain the
    // one held before.
    store.dispatch(updateZoneMediaToPlay({ id: 'z2', context: { type: 'station', id: 's1' } }));
    const [sameFirst, otherSecond] = selectFilteredLocations(store.getState());
    expect(sameFirst).toBe(first);
    expect(otherSecond).not.toBe(second);
  });

  it('are filtered and sorted', async () => {
    // Location `a` has no zones and two cancelled subscriptions, `b` has one newly inactive zone,
    // and `c` has an inactive zone next to a streaming one. Each filter below can thus tell them
    // apart.
    const { store } = createTestStore({
      answers: {
        'GET /locations': ['a', 'b', 'c'].map(id => served(id)),
        'GET /billing/subscriptions': {
          locationSubscriptions: [
            {
              email: 'a@x.test',
              subscriptions: [
                { status: 'CANCELLED', due_invoices_count: 2 },
                { status: 'cancelled', due_invoices_count: 3 },
              ],
            },
            { email: 'b@x.test', subscriptions: [{ status: 'active' }] },
          ],
        },
      },
      state: {
        auth: { user: owner },
        zones: {
          zones: [
            zone('b1', 'b', { isZoneNewlyInactive: true }),
            zone('c1', 'c', { active: false }),
            zone('c2', 'c', { isStreaming: true, playing: { source: 'sonos' } }),
          ],
        },
      },
    });
    await store.dispatch(fetchLocations());
    await store.dispatch(fetchLocationPaymentStatus());
    // The due invoices add up, 2 + 3 = 5, and the status counts as cancelled in upper and lower
    // case. `b` is active and owes nothing, so it gets no entry.
    expect(store.getState().locations.paymentStatus).toEqual({
      'a@x.test': { hasUnpaidInvoices: true, dueInvoicesCount: 5, isCancelled: true },
    });

    const { setSubscription, setStatus, setSource, setPaymentDue, setSearch } = locationsActions;
    // Filters narrow the zones as well as the locations: `subscribed` leaves `c` with `c2` only,
    // and `unsubscribed` leaves it with `c1`. The search for `B1` shows that case is ignored.
    const cases = [
      { action: setSubscription, value: 'subscribed', expected: ['b: b1', 'c: c2'] },
      { action: setSubscription, value: 'unsubscribed', expected: ['a: ', 'c: c1'] },
      { action: setStatus, value: 'issues', expected: ['b: b1'] },
      { action: setStatus, value: 'idle', expected: ['b: b1', 'c: c1'] },
      { action: setSource, value: 'sonos', expected: ['c: c2'] },
      { action: setPaymentDue, value: 'due', expected: ['a: '] },
      { action: setSearch, value: 'B1', expected: ['b: b1'] },
    ];
    for (const { action, value, expected } of cases) {
      store.dispatch(action(value));
      // The second argument of `expect` names the filter value if a case fails, as the loop has no
      // test titles of its own.
      expect(summarise(store), value).toEqual(expected);
      // The reducers turn `undefined` into an empty string. Without this step the filters of
      // earlier cases would still apply in the next one.
      store.dispatch(action(undefined));
    }

    store.dispatch(locationsActions.setOrderBy({ orderBy: 'status' }));
    // The streaming location comes first, the one with an issue next and the one without zones
    // last. Inside `c` the streaming `c2` also precedes `c1`.
    expect(summarise(store)).toEqual(['c: c2,c1', 'b: b1', 'a: ']);
    store.dispatch(locationsActions.setOrderBy({ orderBy: 'zones' }));
    store.dispatch(locationsActions.setOrderDirection({ orderDirection: 'desc' }));
    // `c` has two zones, `b` one and `a` none, so descending order gives the same list as the
    // order by status.
    expect(summarise(store)).toEqual(['c: c2,c1', 'b: b1', 'a: ']);
  });
});

it('the payment status is loaded once per user, and again after a reset', async () => {
  const { store, sentTo } = createTestStore({
    answers: { 'GET /billing/subscriptions': {} },
    state: { auth: { user: owner } },
  });
  const load = () => store.dispatch(fetchLocationPaymentStatus());
  await load();
  await load();
  // The empty answer counts as a successful load too: the user's id is stored, and the second call
  // ends at the condition.
  expect(sentTo('GET /billing/subscriptions')).toHaveLength(1);
  // `clear` sets `paymentStatusUserId` to null, so the condition lets the same user load again.
  store.dispatch(locationsActions.clear());
  await load();
  expect(sentTo('GET /billing/subscriptions')).toHaveLength(2);
});

it('after a 503 the invitations are loaded in a second attempt', async () => {
  // Each request takes the next answer from this array, first the 503 and then the list. The local
  // name hides the `served` helper above.
  const served = [refuse(503), { invitations: [{ _id: 'i1' }] }];
  const { store } = createTestStore({ answers: { 'GET /locations/invitations': () => served.shift() } });
  await store.dispatch(locationsActions.fetchPendingLocationInvitations());
  expect(store.getState().locations.pendingInvitations).toMatchObject([{ _id: 'i1' }]);
});

it('an invitation stays in the list until the service has cancelled it', async () => {
  const { store } = createTestStore({
    answers: {
      'GET /locations/invitations': { invitations: [{ _id: 'i1' }, { _id: 'i2' }] },
      'DELETE /locations/invitations/i1': {},
      'DELETE /locations/invitations/i2': refuse(409),
    },
  });
  await store.dispatch(locationsActions.fetchPendingLocationInvitations());
  // The two thunks are started but not awaited, so that the state between request and answer can
  // be checked.
  const cancellations = ['i1', 'i2'].map(id =>
    store.dispatch(locationsActions.cancelPendingLocationInvitation(id)),
  );
  // `toMatchObject` compares array lengths, so the two empty objects mean that both invitations
  // are still listed.
  expect(store.getState().locations).toMatchObject({
    pendingInvitationsActionById: { i1: 'cancel', i2: 'cancel' },
    pendingInvitations: [{}, {}],
  });
  await Promise.all(cancellations);
  // The refused `i2` stays, because an invitation is removed only when its cancellation is
  // fulfilled.
  expect(store.getState().locations).toMatchObject({
    pendingInvitationsActionById: {},
    pendingInvitations: [{ _id: 'i2' }],
  });
});
