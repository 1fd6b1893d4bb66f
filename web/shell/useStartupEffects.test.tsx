// @vitest-environment happy-dom
import { act, cleanup, render } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, expect, it, vi } from 'vitest';
import { userRecognized } from '../core/auth/authActions';
import type { User } from '../core/auth/authTypes';
import { languageActions } from '../core/auth/languageSlice';
import { createTestStore } from '../core/store/testStore';
import { uiActions } from '../core/ui/uiActions';
import type { Zone } from '../core/zones/zoneTypes';
import { resizeWindow } from '../kit/screen/testWindow';
import { startTexts } from '../texts/language';
import { followLanguage } from './startUp/pageLanguage';
import { useStartupEffects } from './useStartupEffects';

vi.mock('../texts/sv/swedishTexts', () => ({}));

startTexts();
afterEach(cleanup);

const clara: User = { id: 'u1', email: 'clara@velmira.example', role: 'location', language: 'fr-FR' };
const bar = { id: 'z1', name: 'Bar', active: true } as Zone;

function Effects() {
  useStartupEffects();
  return null;
}

function start(options: Parameters<typeof createTestStore>[0]) {
  const service = createTestStore(options);
  followLanguage(service.store);
  render(
    <Provider store={service.store}>
      <Effects />
    </Provider>,
  );
  return service;
}

it("uses the profile's language until another one is selected", async () => {
  const { store } = start({ state: { auth: { user: clara } } });
  const speaks = (language: string) => vi.waitFor(() => expect(document.documentElement.lang).toBe(language));
  await speaks('fr');
  store.dispatch(languageActions.setLanguage({ language: 'de' }));
  store.dispatch(userRecognized({ ...clara, first_name: 'Clara' }));
  await speaks('de');

  vi.spyOn(console, 'warn').mockImplementation(() => {});
  store.dispatch(languageActions.setLanguage({ language: 'sv' }));
  await speaks('en');
});

it.each([
  { level: 'location', zip: '', opens: true },
  { level: 'location', zip: '75001', opens: false },
  { level: 'brand-admin', zip: '', opens: false },
])('asks for a missing billing address: $level, "$zip"', async ({ level, zip, opens }) => {
  const { store, sentTo } = start({
    state: { auth: { user: { ...clara, role: 'location-admin' } } },
    answers: {
      'GET /billing/subscription-level': { level },
      'GET /billing/billing-address': { line1: 'Rue 1', city: 'Paris', zip, country: 'FR' },
    },
  });
  await vi.waitFor(() => expect(sentTo('GET /billing/subscription-level')).toHaveLength(1));
  await new Promise(resolve => setTimeout(resolve));
  expect(store.getState().ui.billingAddressModalOpen).toBe(opens);
});

it.each([
  { width: 1200, zones: [bar, { ...bar, id: 'z2' }], isOpen: true },
  { width: 900, zones: [bar, { ...bar, id: 'z2' }], isOpen: false },
  { width: 1200, zones: [bar], isOpen: false },
])('opens the panel for $zones.length zones at $width px: $isOpen', ({ width, zones, isOpen }) => {
  resizeWindow(width);
  const { store } = start({ state: { auth: { user: clara }, zones: { zones, loading: false } } });
  const isZonesOpen = () => !store.getState().ui.zonesCollapsed;
  expect(isZonesOpen()).toBe(isOpen);
  if (!isOpen) return;
  store.dispatch(uiActions.collapseZones());
  expect(isZonesOpen()).toBe(false);
});

it('closes a zones panel that was open before a reload at the first click', () => {
  vi.stubGlobal('innerWidth', 1200);
  const zones = { zones: [bar, { ...bar, id: 'z2' }], loading: false };
  const { store } = start({ state: { auth: { user: clara }, zones, ui: { zonesCollapsed: false } } });
  act(() => void store.dispatch(uiActions.collapseZones()));
  expect(store.getState().ui.zonesCollapsed).toBe(true);
});

it.each([
  { role: 'brand-admin', width: 950, isOpen: true },
  { role: 'brand-admin', width: 949, isOpen: false },
  { role: 'location', width: 950, isOpen: false },
] as const)('opens the library for a $role at a width of $width px: $isOpen', ({ role, width, isOpen }) => {
  resizeWindow(width);
  const user = { ...clara, role, isBrandAdmin: role === 'brand-admin' };
  const { store } = start({ state: { auth: { user }, ui: { libraryCollapsed: true } } });
  expect(!store.getState().ui.libraryCollapsed).toBe(isOpen);
});

it('reloads the user when the window is focused again, but at most every two minutes', async () => {
  const { sentTo } = start({ state: { auth: { user: clara } } });
  const clock = vi.spyOn(performance, 'now');
  for (const seconds of [0, 60, 130]) {
    clock.mockReturnValue(seconds * 1000);
    dispatchEvent(new Event('focus'));
  }
  clock.mockRestore();
  await new Promise(resolve => setTimeout(resolve, 20));
  expect(sentTo('GET /user/me')).toHaveLength(2);
});
