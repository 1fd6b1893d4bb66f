/*
 * Checks behaviour that concerns whole pages rather than single features: titles and meta tags,
 * loading and reloading of data, starting without a network, signing in and out across windows,
 * and the size of the sign-in form. The tests prepare records in the service first, then open the
 * page, and compare what it shows with the service's log of requests. Where a superfluous request
 * would be the failure, they let the page settle before they count.
 */
import { expect } from 'vitest';
import { test, until, type App } from './harness';

const NAME = 'Orvalia Web App';

/** Title and meta tags, for the browser's tab, search engines and shared links. */
const readHead = ({ page }: App) =>
  page.evaluate(() => {
    // A missing tag gives undefined, so it shows up as a difference in the comparison and doesn't
    // stop the evaluation.
    const content = (selector: string) => document.querySelector(selector)?.getAttribute('content');
    return {
      title: document.title,
      robots: content('[name=robots]'),
      shared: content('[property="og:title"]'),
    };
  });

test("every page has its title, with the account's own words", async ({ app }) => {
  const [admin] = await app.service
    .records<{ id: string; role: string }>('users')
    .then(users => users.filter(({ role }) => role === 'brand-admin'));
  // This account calls a location "user", which is why the table below expects "My users" for
  // /users. The change precedes the sign-in, so the page loads it with the account.
  await app.service.change('users', admin?.id ?? '', { labelPreferences: { location: 'user' } });
  await app.open('/login', { user: 'brand-admin' });

  // An empty title stands for the bare name of the application. The fourth value is only given
  // where the title for shared links matters.
  for (const [path, title, robots, shared] of [
    ['/login', 'Login', 'index, follow'],
    ['/get-app', '', 'index, follow'],
    ['/pricing', 'Pricing', 'index, follow'],
    ['/console', 'Console', 'noindex, nofollow'],
    ['/users', 'My users', 'noindex, nofollow'],
    ['/users/new', 'Create User', 'noindex, nofollow'],
    ['/search', 'Browse', 'index, follow'],
    ['/my-library', 'My Library', 'noindex, nofollow', 'My Library | Orvalia'],
    ['/nope', '', 'noindex, nofollow', 'Page Not Found | Orvalia'],
  ] as const) {
    await app.page.goto(app.service.origin + path);
    // For /pricing this gives "Pricing | Orvalia Web App". The key for the shared title is left
    // out if the row has none, and toMatchObject then ignores what the page has there.
    const expected = {
      title: title ? `${title} | ${NAME}` : NAME,
      robots,
      ...(shared && { shared }),
    };
    await expect.poll(() => readHead(app)).toMatchObject(expected);
    await app.checkAccessibility();
  }
});

test('requests the guide with each visit to the home page, and once on other pages', async ({ app }) => {
  app.expect(/\(no answer\)/);
  const page = await app.open('/', { user: 'location' });
  // Counts all requests since the start, not just the new ones. The first visit makes one, and an
  // outage on the page behind the Browse button adds none. Going back home makes it two, and an
  // outage there three.
  const asks = async (times: number) => {
    await page.waitForTimeout(200); // a superfluous request would arrive now
    await until(`${times} requests`, async () => {
      const all = await app.service.requests(/GET \/onboarding-guide$/);
      return all.length === times;
    });
  };
  const loseNetwork = async () => {
    await page.context().setOffline(true);
    // The label proves that the page has noticed the outage. Without this wait the network could
    // be back before the page reacts.
    await page.locator('.offline-label').waitFor();
    await page.context().setOffline(false);
  };
  await page.locator('#browse-button').click();
  await asks(1);
  await loseNetwork();
  await asks(1);
  await page.goBack();
  await asks(2);
  await loseNetwork();
  await asks(3);
});

test('the desktop application starts offline, and reloads its data when the network is back', async ({
  app,
}) => {
  const page = await app.open('/login');
  // The script runs before the page's own code at each navigation, so the application sees these
  // values from its start. The getter reads the flag anew each time, and sessionStorage keeps it
  // while the tab passes through about:blank.
  await page.addInitScript(() => {
    Object.assign(window, { IN_DESKTOP_ENV: true });
    Object.defineProperty(navigator, 'onLine', { get: () => !sessionStorage.getItem('offline') });
  });
  const session = JSON.stringify(await app.service.session('location'));
  // Storage belongs to an origin, so the session is written while a page of the service is open,
  // and the next navigation starts signed in.
  await page.evaluate(token => localStorage.setItem('token', token), session);
  await page.goto(app.service.origin);
  await page.locator('.zone-name').waitFor();
  await page.waitForLoadState('networkidle');
  // Waits until the page has persisted its state: a busy browser may not save it when the page is left.
  await until('the state to be kept', () =>
    page.evaluate(() => (localStorage.getItem('root') ?? '').length > 10_000),
  );

  await page.evaluate(() => sessionStorage.setItem('offline', 'yes'));
  await page.goto('about:blank'); // aborts the page's pending requests
  // The number of the last request so far marks where the offline phase begins. Later queries pass
  // it to leave out everything before.
  const { n = 0 } = (await app.service.requests()).at(-1) ?? {};
  await page.goto(app.service.origin);
  await page.locator('.offline-label').waitFor();
  await page.locator('.zone-name').waitFor();
  for (const path of ['/search', '/account']) {
    await page.evaluate(hash => location.assign(hash), `#${path}`);
    await until(`${path} to lead home`, async () => page.url().endsWith('#/'));
  }
  // The pattern passes over covers and audio: " /covers/1" doesn't match, but " /zones" does and
  // would fail the test.
  expect(await app.service.requests(/ \/(?!covers|audio)/, n)).toEqual([]);
  expect(await page.locator('.ant-message-notice').count()).toBe(0);

  await page.evaluate(() => {
    // The flag goes first, because a listener of the event may read navigator.onLine at once.
    sessionStorage.removeItem('offline');
    dispatchEvent(new Event('online'));
  });
  const loads = () => app.service.requests(/GET \/(zones|stations|user\/me)$/, n);
  await until('zones, library and user', async () => (await loads()).length === 3);
  await page.waitForLoadState('networkidle');
  // The wait above is already content with three requests. Counting again when the network is idle
  // reveals a list that was loaded twice.
  expect(await loads()).toHaveLength(3);
});

test('sign-out and sign-in affect all windows of the browser', async ({ app }) => {
  const first = await app.open('/', { user: 'location' });
  const second = await first.context().newPage();
  await second.goto(`${app.service.origin}/get-app`);
  app.expect(/^401 GET /); // the first window's pending requests fail
  await second.getByRole('button', { name: 'Log out' }).click();
  await first.waitForURL(/\/login$/);
  await second.frameLocator('iframe').getByRole('button', { name: 'Brand admin' }).dblclick();
  for (const page of [first, second]) {
    await page.locator('.user-name-text', { hasText: 'Velmira Group' }).waitFor();
    expect(new URL(page.url()).pathname).toBe('/');
  }
});

test.for([
  { width: 1280, height: 720 },
  { width: 375, height: 667 },
])('the whole sign-in form is visible in a window of $width × $height', async (size, { app }) => {
  const page = await app.open('/login', size);
  const form = page.frameLocator('iframe').locator('html');
  await page.frameLocator('iframe').getByRole('button', { name: 'Sign up' }).waitFor();
  // The difference is the height that one would have to scroll: content of 700 pixels in a frame
  // of 667 would give 33. The next line checks the same for the page around the frame.
  expect(await form.evaluate(element => element.scrollHeight - element.clientHeight)).toBe(0);
  expect(await page.evaluate(() => document.documentElement.scrollHeight - innerHeight)).toBe(0);
});
