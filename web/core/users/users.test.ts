/*
 * Runs the thunks for permissions and reseller clients, and one billing request, against a store
 * with faked service answers. The tests check both the resulting state and the requests that were
 * sent, since several rules are about a request that must not go out. Answers given as functions
 * change from call to call, which imitates other users and temporary failures.
 */
import { expect, it, vi } from 'vitest';
import { fetchHasSuperAdmin } from '../auth/authOperations';
import type { Permission, User } from '../auth/authTypes';
import { createTestStore, refuse, type FakeRequest } from '../store/testStore';
import { billingApi } from './billingApi';
import { changePermissions, fetchPermissions, updatePermissions } from './permissionsOperations';
import { fetchImpersonatableUsers } from './usersOperations';

// Only a 403 sets `readOnly`, and that cancels `updatePermissions` before its request. After a 500
// the update is still sent.
it.each([
  { status: 403, isLocked: true, sent: 0 },
  { status: 500, isLocked: false, sent: 1 },
])(
  "after a $status the user's own permissions are shown, locked: $isLocked",
  async ({ status, isLocked, sent }) => {
    const user: User = { _id: 'u', email: '', role: 'location-admin', permissions: ['track:like'] };
    const { store, sentTo } = createTestStore({
      state: { auth: { user } },
      answers: {
        'GET /locations/permissions': refuse(status),
        'PUT /locations/permissions/replace': {},
      },
    });
    await store.dispatch(fetchPermissions());
    expect(store.getState().permissions).toEqual({
      permissions: ['track:like'],
      loading: false,
      readOnly: isLocked,
    });
    await store.dispatch(updatePermissions(['track:ban']));
    expect(sentTo('PUT /locations/permissions/replace')).toHaveLength(sent);
  },
);

it('changes only the selected permissions, and keeps the changes of other users', async () => {
  let held = ['track:ban', 'genre:pop', 'zone:create'];
  const { store, sentTo } = createTestStore({
    answers: {
      'GET /locations/permissions': () => held,
      'PUT /locations/permissions/replace': ({ body }: FakeRequest) => {
        const { permissions } = body as { permissions: string[] };
        // The refusal leaves `held` as it was, like a save that failed.
        if (permissions.includes('zone:delete')) return refuse(500);
        held = permissions;
        return {};
      },
    },
  });
  const change = (...add: Permission[]) => store.dispatch(changePermissions({ add, remove: ['track:ban'] }));
  await change('track:like');
  // The list hasn't been loaded yet, so the condition of `changePermissions` cancels the change.
  expect(sentTo('PUT /locations/permissions/replace')).toHaveLength(0);

  await store.dispatch(fetchPermissions());
  // Another user has removed one permission and added another.
  held = ['track:ban', 'genre:pop', 'genre:jazz'];
  // The changes run in turn, and each reads the list anew. The first saves pop, jazz and
  // `track:like`; the second is refused; the third starts from the first one's result and adds
  // `track:search`. If they all read at the same time, the last save would drop `track:like`. The
  // failure in the middle must not hold up the third.
  await Promise.all([change('track:like'), change('zone:delete'), change('track:search')]);
  expect(held).toEqual(['genre:pop', 'genre:jazz', 'track:like', 'track:search']);
  expect(store.getState().permissions.permissions).toEqual(held);
});

it('does not save a change on top of a list that is empty by mistake', async () => {
  const held = ['track:like', 'zone:create'];
  // The first load gets the full list and the read within the change gets the empty one. Requests
  // after that get the full list again.
  const answers = [held, []];
  const { store, sentTo } = createTestStore({
    answers: { 'GET /locations/permissions': () => answers.shift() ?? held },
  });
  await store.dispatch(fetchPermissions());
  await store.dispatch(changePermissions({ add: ['track:ban'] }));
  expect(sentTo('PUT /locations/permissions/replace')).toEqual([]);
  // The change starts the reload without awaiting it, so the third request has to be waited for.
  await vi.waitFor(() => expect(sentTo('GET /locations/permissions')).toHaveLength(3));
  expect(store.getState().permissions.permissions).toEqual(held);
});

const CLIENT = { id: 'c1', email: 'c@x.test' };

// A 404 means that the user is no reseller: the clients are emptied, even those already held, and
// nothing is logged. After a 500 the held clients stay and the error is logged once, although the
// request is tried twice.
it.each([
  { status: 404, held: [], left: [], logged: 0 },
  { status: 404, held: [CLIENT], left: [], logged: 0 },
  { status: 500, held: [], left: [], logged: 1 },
  { status: 500, held: [CLIENT], left: [CLIENT], logged: 1 },
])('after a $status the clients $held become $left', async ({ status, held, left, logged }) => {
  // Keeps the expected errors out of the test output and counts them.
  const log = vi.spyOn(console, 'error').mockReset().mockReturnValue();
  const { store } = createTestStore({
    state: { users: { users: held } },
    answers: { 'GET /reseller/users': refuse(status) },
  });
  await store.dispatch(fetchImpersonatableUsers());
  expect(store.getState().users).toMatchObject({ users: left, loading: false });
  expect(log).toHaveBeenCalledTimes(logged);
});

it("after a 503 a reseller's clients and the super admin are loaded in a second attempt", async () => {
  // Each call creates its own list of answers, so the two requests below don't use up each other's
  // refusal.
  const afterRefusal = (answer: object) => {
    const served = [refuse(503), answer];
    return () => served.shift();
  };
  const { store } = createTestStore({
    answers: {
      'GET /reseller/users': afterRefusal([CLIENT]),
      'GET /has-super-admin': afterRefusal({ hasSuperAdmin: true }),
    },
  });
  await Promise.all([store.dispatch(fetchImpersonatableUsers()), store.dispatch(fetchHasSuperAdmin())]);
  expect(store.getState()).toMatchObject({ users: { users: [CLIENT] }, auth: { hasSuperAdmin: true } });
});

it('a subscription may have null instead of missing fields', async () => {
  const subscription = { id: 's1', coupons: null, due_since: null, total_dues: 0 };
  // The store itself isn't needed here, but creating it provides the answer that `billingApi`
  // receives.
  createTestStore({
    answers: {
      'GET /billing/subscriptions': { brandAdminSubscriptions: [subscription], locationSubscriptions: null },
    },
  });
  // Fields with null are gone at both levels, in the response and in the subscription within the
  // list, while the 0 in `total_dues` stays.
  expect(await billingApi.getSubscriptions()).toEqual({
    brandAdminSubscriptions: [{ id: 's1', total_dues: 0 }],
  });
});
