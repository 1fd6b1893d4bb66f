// @vitest-environment happy-dom
import { act, fireEvent, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import type { Zone } from '../../core/zones/zoneTypes';
import { draw, press, rest, testZone } from '../zoneTesting';
import { ZoneActionsMenu } from './ZoneActionsMenu';

/**
 * Two zones share a location and Attic has one to itself, which is what the cases about deleting
 * depend on.
 */
const zones = [
  testZone('Lobby', { locationId: 'harbour' }),
  testZone('Bar', { locationId: 'harbour' }),
  testZone('Attic', { locationId: 'old town' }),
];

const player = (id: string) => ({ _id: id, id, name: `Player ${id}` });

type Opening = { name?: string; current?: string; devices?: string[]; getZone?: () => unknown };

/**
 * Opens by default for Bar while Lobby is current, so the menu belongs to another zone than the
 * one that plays. A name that isn't in the list gets a new test zone. Both triggers are set, so
 * tests can use a plain click or a right click.
 */
function open({ name = 'Bar', current = 'Lobby', devices = [], getZone }: Opening = {}) {
  const find = (id: string) => zones.find(zone => zone.id === id);
  return draw(
    <ZoneActionsMenu zone={find(name) ?? testZone(name)} trigger={['click', 'contextMenu']}>
      <button type="button">Open</button>
    </ZoneActionsMenu>,
    {
      answers: { 'GET /zones/:id': getZone ?? (() => find(name)) },
      state: {
        auth: { user: { id: 'u1', email: '', role: 'brand-admin', isBrandAdmin: true } },
        zones: {
          zones,
          currentZone: find(current) ?? null,
          streamingDevices: devices.map(player),
          streamingDevicesStatus: 'ready',
        },
      },
    },
  );
}

/**
 * Returns an empty list instead of throwing if no menu is open, which the offline test relies on.
 */
const entries = () => screen.queryAllByRole('menuitem').map(({ textContent }) => textContent);
/**
 * Throws if the entry is missing, so a disabled entry can't be confused with an absent one.
 */
const isOff = (name: string) =>
  screen.getByRole('menuitem', { name }).getAttribute('aria-disabled') === 'true';

it.each([
  { name: 'Bar', deletes: true, why: 'its location has another one' },
  { name: 'Lobby', deletes: false, why: 'it is the current zone' },
  { name: 'Attic', deletes: false, why: 'it is the only one of its location' },
])('offers to delete "$name": $deletes, because $why', async ({ name, deletes }) => {
  open({ name });
  await press('Open');
  // The entry for deleting is present in each case and merely disabled, whereas the one for
  // switching is left out for the current zone.
  expect(isOff('Delete zone')).toBe(!deletes);
  expect(entries().includes('Switch to this zone')).toBe(name !== 'Lobby');
});

it('ignores the response to a request of an earlier opening', async () => {
  // Collects one resolver per request, so the test can answer them in any order: index 0 belongs
  // to the first opening, index 1 to the second.
  const answers: ((zone: Zone) => void)[] = [];
  open({ devices: ['d1'], getZone: () => new Promise(resolve => answers.push(resolve)) });
  await press('Open');
  await act(async () => fireEvent.keyDown(screen.getByRole('menu'), { key: 'Escape' }));
  await press('Open');
  // The newer request is answered first, without a device. The older answer then arrives with
  // `d1`; if it were used, the menu would offer to unlink.
  await act(async () => answers[1]?.(testZone('Bar')));
  await act(async () => answers[0]?.(testZone('Bar', { streamingDevice: 'd1' })));
  // Leaves time for a late change, since the expected entries may already be there before the old
  // answer has any effect.
  await rest(10);
  expect(entries()).toContain('Assign streaming device');
  expect(entries()).not.toContain('Unlink streaming device');
});

it('does not open while offline', async () => {
  // Set before drawing, so the menu is offline from its first render.
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  open();
  fireEvent.contextMenu(screen.getByRole('button', { name: 'Open' }));
  expect(entries()).toEqual([]);
});
