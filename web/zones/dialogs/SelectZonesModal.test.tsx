// @vitest-environment happy-dom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, expect, it, vi } from 'vitest';
import type { User } from '../../core/auth/authTypes';
import { selectZonesModalActions } from '../../core/modals/selectZonesModalSlice';
import { hasRunningJobs } from '../../core/requests/progress';
import { createTestStore, refuse, type Answers } from '../../core/store/testStore';
import type { Zone } from '../../core/zones/zoneTypes';
import { startTexts } from '../../texts/language';
import { SelectZonesModal } from './SelectZonesModal';

startTexts();
afterEach(cleanup);

/**
 * Without a serial number nothing is spread in, so the zone has no device and can't be offered.
 */
const zone = (id: string, serialNumber?: string): Zone => ({
  _id: id,
  id,
  name: id,
  active: true,
  isStreaming: false,
  ...(serialNumber && { streamingDevice: serialNumber, device: { brand: 'dudezid', serialNumber } }),
});

/**
 * Sorted neither by zone name nor by serial number, so the displayed order can't be right by
 * accident.
 */
const zones = [zone('Shop'), zone('Terrace', 'DZ-0002'), zone('Bar', 'DZ-0001'), zone('Cellar', 'DZ-0003')];
const lateRoom = { id: 's1', type: 'station', name: 'Late Room' } as const;

/**
 * Each test can replace single answers or parts of the user, as both are spread after the
 * defaults. `isOpen` reads the store anew at each call, so it also sees changes made after
 * opening.
 */
async function open(answers: Answers = {}, user: Partial<User> = {}) {
  const test = createTestStore({
    answers: {
      'GET /zones': zones,
      'GET /zones/:id': ({ path }) => zones.find(({ id }) => path === `/zones/${id}`),
      'PATCH /zones/:id': { hasStreamingDevice: true },
      'POST /zones/:id/command': { success: true },
      ...answers,
    },
    state: { zones: { zones }, auth: { user: { id: 'u1', email: '', role: 'location', ...user } } },
  });
  render(
    <Provider store={test.store}>
      <SelectZonesModal />
    </Provider>,
  );
  await act(async () => test.store.dispatch(selectZonesModalActions.open(lateRoom)));
  return { ...test, isOpen: () => test.store.getState().selectZonesModal.open };
}

const press = (name: RegExp | string, role = 'button') =>
  act(async () => fireEvent.click(screen.getByRole(role, { name })));

it('offers zones with a device, and assigns the item to the selected ones', async () => {
  const { sentTo, isOpen } = await open();
  // Shop is absent because it has no device. The rest are sorted by device label, not by zone
  // name, or Cellar would precede Terrace.
  expect(screen.getAllByRole('checkbox').map(({ textContent }) => textContent)).toEqual([
    'Select All',
    'Tessiv (0001)Bar',
    'Tessiv (0002)Terrace',
    'Tessiv (0003)Cellar',
  ]);
  await press('Select All', 'checkbox');
  // The second click unticks Cellar, which leaves two of the three.
  await press(/Cellar/, 'checkbox');
  await press('Play now');
  // Requests follow the order of the zones in the store, where Terrace precedes Bar, and not the
  // order on the screen.
  expect(sentTo('PATCH /zones/:id').map(({ path }) => path)).toEqual(['/zones/Terrace', '/zones/Bar']);
  expect(isOpen()).toBe(false);
});

it('stays open with the same selection after an error', async () => {
  // The refused request is expected here, so its console output is silenced.
  vi.spyOn(console, 'error').mockReturnValue();
  const { isOpen } = await open({ 'PATCH /zones/:id': refuse(500) });
  await press(/Bar/, 'checkbox');
  await press('Play now');
  expect(isOpen()).toBe(true);
  expect(screen.getByRole('checkbox', { name: /Bar/ }).getAttribute('aria-checked')).toBe('true');
});

it('sends nothing without the permission to edit zones', async () => {
  const { store, requests } = await open({}, { role: 'location-admin', permissions: [] });
  await press(/Bar/, 'checkbox');
  await press('Play now');
  // The permission is asked for before any work begins, so not even a read of the zone may have
  // been sent.
  expect(requests).toEqual([]);
  expect(store.getState().ui.permissionsModalOpen).toBe(true);
});

it('a late response does not close the dialog of the next item', async () => {
  // Holds the response back until the dialog shows another item.
  let answer = (_reply: object) => {};
  const { store, isOpen } = await open({
    'PATCH /zones/:id': () => new Promise(resolve => (answer = resolve)),
  });
  await press(/Bar/, 'checkbox');
  await press('Play now');
  // The assignment counts as a running job while its response is pending.
  expect(hasRunningJobs()).toBe(true);
  // Another id gives the picker another key, so React unmounts the one that is still waiting.
  await act(async () => store.dispatch(selectZonesModalActions.open({ ...lateRoom, id: 's2' })));
  // The old picker's `play` now continues, finds itself unmounted and must leave the dialog alone.
  await act(async () => answer({ hasStreamingDevice: false }));
  expect(isOpen()).toBe(true);
});
