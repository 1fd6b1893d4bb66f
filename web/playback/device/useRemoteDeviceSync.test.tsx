// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, it } from 'vitest';
import { createTestStore } from '../../core/store/testStore';
import type { Zone } from '../../core/zones/zoneTypes';
import { currentZoneChosen } from '../../core/zones/zonesActions';
import { lookAtZone } from '../start/zoneContext';
import { playerSlice } from '../state/playerSlice';
import { refreshRemoteZonePlayback } from './remoteCommands';
import { useRemoteDeviceSync } from './useRemoteDeviceSync';

const zone: Zone = {
  _id: 'z1',
  id: 'z1',
  name: 'Bar',
  active: true,
  isStreaming: true,
  mediaToPlay: { type: 'station', id: 's1' },
  playing: { metadata: { id: 't1', title: 'Tide' } },
};
const withDevice = { ...zone, device: { brand: 'devodozu' } };

function open() {
  const service: { zone: Zone } = { zone: withDevice };
  const { store } = createTestStore({
    answers: { 'GET /next': [{ _id: 't2' }], 'GET /zones/:id': () => service.zone },
    state: { zones: { zones: [zone], currentZone: zone } },
    playerReducer: playerSlice.reducer,
  });
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  renderHook(useRemoteDeviceSync, { wrapper });
  const after = async (change: () => unknown) => {
    await act(async () => {
      await change();
      await new Promise(resolve => setTimeout(resolve, 20));
    });
    return store.getState().player;
  };
  return { service, store, after };
}

it('when the zone gets a device or loses it, the one who plays now takes over', async () => {
  const { store, after } = open();
  const choose = (current: Zone) => after(() => store.dispatch(currentZoneChosen(current)));
  expect(await choose(withDevice)).toMatchObject({ remoteDeviceMode: true, queue: [] });
  const other = { type: 'playlist', id: 'p1' } as const;
  expect(await choose({ ...withDevice, mediaToPlay: other })).toMatchObject({ mediaToPlay: other });
  expect(await choose(zone)).toMatchObject({
    remoteDeviceMode: false,
    playing: false,
    currentTrack: { id: 't1' },
    queue: [{ id: 't2' }],
  });
});

it('a device that others give to the zone, or take from it, is noticed; the page begins nothing by itself', async () => {
  const { service, store, after } = open();
  expect(await after(() => store.dispatch(lookAtZone(zone.id)))).toMatchObject({ remoteDeviceMode: true });
  service.zone = zone;
  const player = await after(() => store.dispatch(refreshRemoteZonePlayback(zone.id)));
  expect(player).toMatchObject({ remoteDeviceMode: false, playing: false });
});
