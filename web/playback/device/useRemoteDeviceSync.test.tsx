// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { expect, it } from 'vitest';
import { createTestStore } from '../../core/testStore';
import type { Zone } from '../../core/zones/zoneTypes';
import { currentZoneChosen } from '../../core/zones/zonesActions';
import { playerSlice } from '../state/playerSlice';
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

it('when the zone gets a device or loses it, the one who plays now takes over', async () => {
  const { store } = createTestStore({
    answers: { 'GET /next': [{ _id: 't2' }], 'GET /zones/:id': withDevice },
    state: { zones: { zones: [zone], currentZone: zone } },
    playerReducer: playerSlice.reducer,
  });
  const wrapper = ({ children }: { children: ReactNode }) => <Provider store={store}>{children}</Provider>;
  renderHook(useRemoteDeviceSync, { wrapper });
  const choose = async (current: Zone) => {
    await act(async () => {
      store.dispatch(currentZoneChosen(current));
      await new Promise(resolve => setTimeout(resolve, 20));
    });
    return store.getState().player;
  };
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
