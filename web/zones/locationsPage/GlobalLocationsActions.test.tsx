// @vitest-environment happy-dom
import { act, fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { expect, it, vi } from 'vitest';
import { normalizeSchedule } from '../../core/schedules/scheduleRecords';
import * as toasts from '../../core/toasts';
import { draw, press, rest, testZone } from '../zoneTesting';
import { GlobalLocationsActions } from './GlobalLocationsActions';

/** A click on "Go" leaves the page, the next one comes back. */
function Pages() {
  // Toggling this really unmounts the component, so whatever is still shown after coming back
  // can't have been kept in its own state.
  const [isHere, setIsHere] = useState(true);
  return (
    <>
      <button onClick={() => setIsHere(!isHere)}>Go</button>
      {isHere && <GlobalLocationsActions />}
    </>
  );
}

// Assigns a schedule to all zones, holds back the answer for one of them, leaves the page and
// returns in between, and then expects the progress to be still there and a single message at the
// end.
it('shows the progress, also after the user has visited another page', async () => {
  const showSuccess = vi.spyOn(toasts, 'showSuccessToast').mockReturnValue();
  const zones = [
    testZone('office', { locationId: 'head' }),
    testZone('bar', { locationId: 'shop' }),
    testZone('terrace', { locationId: 'shop' }),
  ];
  // The fields that both locations have in common.
  const place = { email: '', permissions: [], zones: [], zonesUsed: 0 };
  // Replaced once the request for the terrace is sent. Until then, calling it does nothing, so it
  // must be called after the assignment has started.
  let release = () => {};
  const { sentTo } = draw(<Pages />, {
    answers: {
      'GET /zones/:id': ({ path }) => zones.find(({ id }) => path.endsWith(id)),
      'PATCH /zones/bar': {},
      'PATCH /zones/terrace': () => new Promise<object>(answer => (release = () => answer({}))),
    },
    state: {
      auth: { user: { id: 'u', email: '', role: 'brand-admin', isBrandAdmin: true } },
      zones: { zones },
      locations: {
        locations: [
          { ...place, _id: 'head', id: 'head', location_name: 'Head office', is_default: true },
          { ...place, _id: 'shop', id: 'shop', location_name: 'Shop', is_default: false },
        ],
      },
      yourLibrary: {
        mySchedules: [normalizeSchedule({ _id: 'week', id: 'week', name: 'Week' })],
      },
    },
  });
  await press('Global Actions');
  await act(async () => fireEvent.mouseEnter(screen.getByRole('menuitem', { name: /^Set default media/ })));
  // The submenu opens on hover with a delay, so its entries can't be pressed at once.
  await rest(200);
  await press('Week', 'menuitem');
  // Time for the answer for the bar to arrive, while the one for the terrace is still held back.
  await rest(10);
  await press('Go');
  await press('Go');
  const button = screen.getByRole('button', { name: /Global Actions/, busy: true });
  // One of two zones is done. The office belongs to the default location and isn't counted, and
  // there is no answer prepared for changing it.
  expect(button.textContent).toContain('1/2');
  release();
  await rest(10);
  // Comparing the whole list of calls also proves that the second mount didn't show the message
  // again.
  expect(showSuccess.mock.calls).toEqual([['"Week" assigned to 2 zones']]);
  expect(sentTo('PATCH /zones/:id')).toHaveLength(2);
  expect(screen.queryByRole('button', { busy: true })).toBeNull();
});
