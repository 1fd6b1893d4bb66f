import { expect, it, vi } from 'vitest';
import { deleteAlert, fetchAlerts } from '../alerts/alertsOperations';
import { locationsApi } from '../locations/locationsApi';
import { fetchLocations, fetchPendingLocationInvitations } from '../locations/locationsOperations';
import type { AppStore } from '../store/storeTypes';
import { createTestStore } from '../store/testStore';
import { resellerApi } from '../users/resellerApi';
import { fetchImpersonatableUsers } from '../users/usersOperations';

type Case = {
  list: string;
  load: (store: AppStore) => Promise<unknown>;
  edit: (store: AppStore) => Promise<unknown>;
  read: (state: ReturnType<AppStore['getState']>) => readonly unknown[];
};

it.each<Case>([
  {
    list: '/alerts',
    load: store => store.dispatch(fetchAlerts()),
    edit: store => store.dispatch(deleteAlert('old')),
    read: ({ alerts }) => alerts.alerts,
  },
  {
    list: '/locations',
    load: store => store.dispatch(fetchLocations()),
    edit: () => locationsApi.deleteLocation('old'),
    read: ({ locations }) => locations.locations,
  },
  {
    list: '/locations/invitations',
    load: store => store.dispatch(fetchPendingLocationInvitations()),
    edit: () => locationsApi.cancelLocationInvitation('old'),
    read: ({ locations }) => locations.pendingInvitations,
  },
  {
    list: '/reseller/users',
    load: store => store.dispatch(fetchImpersonatableUsers()),
    edit: () =>
      resellerApi.updateResellerPricing('old', { resellerBillingPricePerZone: '9', currency: 'EUR' }),
    read: ({ users }) => users.users,
  },
])('a response of $list that is older than an edit does not undo it', async ({ list, load, edit, read }) => {
  let served = [{ _id: 'old', id: 'old' }];
  const held: (() => void)[] = [];
  const change = () => void (served = []);
  const wrap = () => (list === '/locations/invitations' ? { invitations: served } : served);
  const { store } = createTestStore({
    answers: {
      [`GET ${list}`]: () => {
        const answer = wrap();
        return held.length > 0 ? answer : new Promise(resolve => held.push(() => resolve(answer)));
      },
      'DELETE /alerts/old': change,
      'DELETE /locations/old': change,
      'DELETE /locations/invitations/old': change,
      'POST /reseller/pricing/old': change,
    },
    state: { auth: { user: { id: 'u1', email: '', role: 'brand-admin', isBrandAdmin: true } } },
  });
  const loaded = load(store);
  await vi.waitFor(() => expect(held).toHaveLength(1));
  await edit(store);
  held[0]?.();
  await loaded;
  expect(read(store.getState())).toEqual([]);
});
