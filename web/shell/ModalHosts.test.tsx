// @vitest-environment happy-dom
import { act, cleanup, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { Provider } from 'react-redux';
import { afterEach, expect, it, vi } from 'vitest';
import { createTestStore } from '../core/testStore';
import { uiActions } from '../core/ui/uiActions';
import { startTexts } from '../texts/language';
import { GlobalUserModals, LayoutModals } from './ModalHosts';

const load = vi.hoisted(() => vi.fn());

vi.mock('./modules', async original => ({
  ...(await original<typeof import('./modules')>()),
  modals: { PermissionsModal: load, DemoteModal: load },
}));

startTexts();
afterEach(cleanup);

function Counter() {
  const [count, setCount] = useState(0);
  return <button onClick={() => setCount(count + 1)}>pressed {count}</button>;
}

const open = async (action: Parameters<ReturnType<typeof createTestStore>['store']['dispatch']>[0]) => {
  const { store } = createTestStore();
  render(
    <Provider store={store}>
      <LayoutModals />
      <GlobalUserModals />
    </Provider>,
  );
  await act(async () => store.dispatch(action));
  return store;
};

it.each([
  { open: uiActions.openPermissionsModal, close: uiActions.closePermissionsModal, shows: 'pressed 0' },
  { open: uiActions.openDemoteModal, close: uiActions.closeDemoteModal, shows: 'pressed 1' },
])('a modal opened again shows "$shows"', async ({ open: openModal, close, shows }) => {
  load.mockResolvedValue(Counter);
  const store = await open(openModal());
  await act(async () => screen.getByRole('button').click());
  await act(async () => store.dispatch(close()));
  await act(async () => store.dispatch(openModal()));
  expect(screen.getByRole('button').textContent).toBe(shows);
});

it('a modal that does not load can be asked for again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  load.mockReset().mockRejectedValueOnce(new Error('gone')).mockResolvedValue(Counter);
  Object.assign(load, { arrived: undefined });
  const store = await open(uiActions.openPermissionsModal());
  expect(store.getState().ui.permissionsModalOpen).toBe(false);
  await act(async () => store.dispatch(uiActions.openPermissionsModal()));
  expect(screen.getByRole('button')).toBeTruthy();
});
