// @vitest-environment happy-dom
import { act, cleanup, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { Provider } from 'react-redux';
import { afterEach, expect, it, vi } from 'vitest';
import { createTestStore } from '../core/store/testStore';
import { uiActions } from '../core/ui/uiActions';
import { startTexts } from '../texts/language';
import { GlobalUserModals, LayoutModals } from './ModalHosts';

const { load, reportCrash } = vi.hoisted(() => ({ load: vi.fn(), reportCrash: vi.fn() }));

vi.mock('../core/config', async original => {
  const config = await original<typeof import('../core/config')>();
  return { ...config, AppConfig: { ...config.AppConfig, CRASH_DSN: 'https://reports.example/1' } };
});
vi.mock('./startUp/crashReports', () => ({ reportCrash }));

vi.mock('./pageModules', async original => ({
  ...(await original<typeof import('./pageModules')>()),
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
])('shows "$shows" when a dialog is opened again', async ({ open: openModal, close, shows }) => {
  load.mockResolvedValue(Counter);
  const store = await open(openModal());
  await act(async () => screen.getByRole('button').click());
  await act(async () => store.dispatch(close()));
  await act(async () => store.dispatch(openModal()));
  expect(screen.getByRole('button').textContent).toBe(shows);
});

it('reports a dialog that fails to load, and loads it again with the next click', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const failure = new Error('gone');
  load.mockReset().mockRejectedValueOnce(failure).mockResolvedValue(Counter);
  Object.assign(load, { arrived: undefined });
  const store = await open(uiActions.openPermissionsModal());
  expect(store.getState().ui.permissionsModalOpen).toBe(false);
  await vi.waitFor(() => expect(reportCrash.mock.calls).toEqual([[failure, undefined]]));
  await act(async () => store.dispatch(uiActions.openPermissionsModal()));
  expect(screen.getByRole('button')).toBeTruthy();
});
