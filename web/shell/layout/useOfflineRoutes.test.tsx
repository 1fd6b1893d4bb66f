// @vitest-environment happy-dom
import { act, renderHook } from '@testing-library/react';
import type { ReactNode } from 'react';
import { MemoryRouter, useLocation, useNavigate } from 'react-router';
import { expect, it, vi } from 'vitest';
import { useOfflineRoutes } from './useOfflineRoutes';

function open(path: string, isOnline: boolean) {
  // Mocked before rendering, because the hook remembers the first network state and compares later
  // ones with it.
  const network = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(isOnline);
  const wrapper = ({ children }: { children: ReactNode }) => (
    <MemoryRouter initialEntries={[path]}>{children}</MemoryRouter>
  );
  const { result } = renderHook(
    () => {
      useOfflineRoutes();
      return { path: useLocation().pathname, navigate: useNavigate() };
    },
    { wrapper },
  );
  return {
    // A function, because each render replaces `result.current`; a path that was read once would
    // go stale.
    path: () => result.current.path,
    goTo: (next: string) => act(async () => result.current.navigate(next)),
    loseNetwork: () =>
      act(async () => {
        // Has to change before the event, so that code reading `navigator.onLine` in response
        // already gets false.
        network.mockReturnValue(false);
        dispatchEvent(new Event('offline'));
      }),
  };
}

it('redirects the offline desktop application from pages that need the service', async () => {
  vi.stubGlobal('IN_DESKTOP_ENV', true);
  expect(open('/search', false).path()).toBe('/');
  expect(open('/station/s1/edit', false).path()).toBe('/station/s1/edit');

  // Starts online, so that the loss itself is tested: it leads to the home page even from a
  // playlist, which may be opened again afterwards while still offline.
  const page = open('/playlist/p1', true);
  await page.loseNetwork();
  expect(page.path()).toBe('/');
  await page.goTo('/playlist/p1');
  expect(page.path()).toBe('/playlist/p1');
  // `/account` doesn't match `OFFLINE_PAGES`, so it is redirected without a new loss of the
  // network.
  await page.goTo('/account');
  expect(page.path()).toBe('/');
});

it('does not redirect browsers', async () => {
  const page = open('/search', true);
  await page.loseNetwork();
  expect(page.path()).toBe('/search');
});
