/*
 * Runs the alert operations against a test store with prepared answers, and checks how the list in
 * the state follows creates, edits, deletes and reloads.
 */
import { expect, it } from 'vitest';
import { createTestStore, refuse, type FakeRequest } from '../store/testStore';
import { createAlert, deleteAlert, editAlert, fetchAlerts } from './alertsOperations';
import type { AlertFields } from './alertTypes';

const fields: AlertFields = {
  type: 'stop-playing-zones',
  channels: ['email'],
  daysOfWeek: [1],
  slackHooks: [],
};

it('the list shows created and edited alerts, and only removes deleted ones', async () => {
  const { store } = createTestStore({
    answers: {
      'GET /alerts': [{ ...fields, id: 'a1' }],
      'POST /alerts': ({ body }: FakeRequest) => ({ ...Object(body), id: 'a2' }),
      'PUT /alerts/a1': ({ body }: FakeRequest) => ({ ...Object(body), id: 'a1' }),
      'DELETE /alerts/a1': refuse(500),
      'DELETE /alerts/a2': refuse(404), // already deleted by another user
    },
  });
  // Waits for an operation, then sums up the list as strings of id and days: alert a1 with the
  // days [0, 6] becomes 'a1 0,6'.
  const after = async (edit: Promise<unknown>) => {
    await edit;
    return store.getState().alerts.alerts.map(({ id, daysOfWeek }) => `${id} ${daysOfWeek.join()}`);
  };
  await store.dispatch(fetchAlerts());
  expect(await after(store.dispatch(createAlert(fields)))).toEqual(['a1 1', 'a2 1']);
  expect(
    await after(store.dispatch(editAlert({ id: 'a1', data: { ...fields, daysOfWeek: [0, 6] } }))),
  ).toEqual(['a1 0,6', 'a2 1']);
  // A delete refused with 500 leaves a1 in the list, while the 404 for a2 below counts as a
  // success, since that alert is gone either way.
  expect(await after(store.dispatch(deleteAlert('a1')))).toEqual(['a1 0,6', 'a2 1']);
  expect(await after(store.dispatch(deleteAlert('a2')))).toEqual(['a1 0,6']);
  // The refused delete of a1 must lower the flag too, not only the operations that succeeded.
  expect(store.getState().alerts.operationLoading).toBe(false);
});

it('if the list failed to load, a new alert is not shown as the whole list', async () => {
  const { store } = createTestStore({
    answers: { 'GET /alerts': refuse(500), 'POST /alerts': { ...fields, id: 'a2' } },
  });
  // This load is refused, so the status of the list is 'failed', and a2 stays out of the state
  // although its own request succeeds.
  await store.dispatch(fetchAlerts());
  await store.dispatch(createAlert(fields));
  expect(store.getState().alerts.alerts).toEqual([]);
});

it('a new alert is shown once, also if a reload brings it before the create request ends', async () => {
  const created = { ...fields, id: 'a1' };
  const { store } = createTestStore({
    answers: {
      'GET /alerts': [created],
      'POST /alerts': async () => {
        // The reload puts a1 in the list before createAlert is fulfilled, so the reducer has to
        // replace that entry instead of appending a second one.
        await store.dispatch(fetchAlerts());
        return created;
      },
    },
  });
  await store.dispatch(createAlert(fields));
  expect(store.getState().alerts.alerts).toEqual([created]);
});
