// @vitest-environment happy-dom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { MemoryRouter, useLocation } from 'react-router';
import { afterEach, beforeAll, expect, it, onTestFinished, vi } from 'vitest';
import type { User } from '../../core/auth/authTypes';
import { setLeaveQuestion, useUnsavedWork } from '../../core/pages/unsavedWork';
import { createTestStore } from '../../core/store/testStore';
import { LibrarySignInCard } from '../../library/LibrarySignInCard';
import { buildAdminTour } from '../../monitoring/tours/adminTour';
import { startTexts } from '../../texts/language';
import { UserSection } from '../topBar/UserSection';
import { BrandAdminNavigation, ResellerNavigation } from './AdminNavigation';
import { MainNavigation } from './MainNavigation';

beforeAll(() => startTexts());
afterEach(cleanup);

const Address = () => {
  const { pathname, search } = useLocation();
  return <output>{pathname + search}</output>;
};

function show(piece: React.ReactNode, user: Partial<User> | null, path = '/', ui = {}) {
  const signedIn = user && { id: 'u1', email: '', role: 'location' as const, ...user };
  const { store } = createTestStore({ state: { auth: { user: signedIn }, ui } });
  render(
    <Provider store={store}>
      <MemoryRouter initialEntries={[path]}>
        {piece}
        <Address />
      </MemoryRouter>
    </Provider>,
  );
  return store;
}

const OPTIONAL = ['browse-button', 'create-button', 'spotify-import-nav-button'];

it.each([
  { permissions: ['schedule:create'], shown: ['create-button'] },
  { permissions: ['playlist:create'], shown: ['create-button', 'spotify-import-nav-button'] },
  { permissions: ['track:search'], shown: ['browse-button'] },
  { permissions: [], shown: [] },
] satisfies { permissions: User['permissions']; shown: string[] }[])(
  'shows location admins with $permissions the entries $shown',
  ({ permissions, shown }) => {
    show(<MainNavigation />, { role: 'location-admin', permissions });
    expect(OPTIONAL.filter(id => document.getElementById(id))).toEqual(shown);
  },
);

it("uses the account's own word for locations", () => {
  show(<MainNavigation />, { labelPreferences: { location: 'user' } });
  fireEvent.click(screen.getByRole('button', { name: 'My User' }));
  expect(screen.getByRole('status').textContent).toBe('/users');
  expect(document.querySelector('[aria-current]')?.id).toBe('my-locations-button');
  fireEvent.click(screen.getByRole('button', { name: 'Playback history' }));
  expect(screen.getByRole('status').textContent).toBe('/users/history');
});

it('highlights the console also at its own URL', () => {
  show(<MainNavigation />, { role: 'brand-admin', isBrandAdmin: true }, '/console');
  expect(document.querySelector('[aria-current]')?.id).toBe('home');
});

it.each([
  { who: 'brand admins', isReseller: false, navigation: [MainNavigation, BrandAdminNavigation] },
  { who: 'resellers', isReseller: true, navigation: [ResellerNavigation] },
])('has all elements that the tour of $who points at', ({ isReseller, navigation }) => {
  const admin = { role: 'brand-admin', isBrandAdmin: true } as const;
  show(
    navigation.map((Navigation, index) => <Navigation key={index} />),
    admin,
  );
  const [, ...steps] = buildAdminTour(key => key, isReseller);
  // The last step points at a button in the top bar.
  const missing = steps.slice(0, -1).filter(({ anchors = [] }) => !document.querySelector(anchors.join()));
  expect(missing.map(({ title }) => title)).toEqual([]);
});

it('asks about unsaved changes before it opens the tour', async () => {
  let leave = () => {};
  setLeaveQuestion(answer => void (leave = answer));
  onTestFinished(() => setLeaveQuestion(answer => answer()));
  const BegunForm = () => {
    useUnsavedWork(() => true);
    return null;
  };
  const store = show([<UserSection key="user" />, <BegunForm key="form" />], {});
  fireEvent.click(await screen.findByRole('button', { name: 'Open account menu' }));
  fireEvent.click(await screen.findByRole('menuitem', { name: 'Product Tour' }));
  expect(store.getState().ui.tourOpen).toBe(false);
  leave();
  expect(store.getState().ui.tourOpen).toBe(true);
});

it('has only the home page when offline', () => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  show(<MainNavigation />, {});
  expect(screen.getAllByRole('button').map(({ id }) => id)).toEqual(['home']);
});

it('opens the sign-in page with the plan that the user has selected', async () => {
  const store = show(<UserSection />, null, '/search?plan_id=a%26b&x=1', { loginButtonOpen: true });
  expect(await screen.findByText('Log in to add this to your Liked Songs.')).toBeTruthy();
  fireEvent.click(screen.getByRole('button', { name: 'Close' }));
  expect(store.getState().ui.loginButtonOpen).toBe(false);
  fireEvent.click(screen.getByRole('button', { name: 'Log in' }));
  expect(screen.getByRole('status').textContent).toBe('/login?plan_id=a%26b');
});

it('closes the popover of the sign-in card together with the card', () => {
  const store = show(<LibrarySignInCard />, null, '/', { loginTooltipOpen: true });
  expect(screen.getByText('Log in to create and share playlists.')).toBeTruthy();
  cleanup();
  expect(store.getState().ui.loginTooltipOpen).toBe(false);
});
