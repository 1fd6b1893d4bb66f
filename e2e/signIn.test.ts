/*
 * Drives a real browser through signing in and out, switching accounts, and the cases in which a
 * script, frame or service fails. The sign-in form lives in an iframe and answers the page with
 * messages, while the session ends up under `token` in localStorage. So a test typically acts in
 * the frame, waits until the page has reached a path or shows an element, and only then reads the
 * storage or the requests that the service has recorded. Rules and routes that cause a failure are
 * set before the step that they shall affect.
 */
import type { Request } from 'playwright-core';
import { describe, expect } from 'vitest';
import { test, testAlsoSparse, until, type App } from './harness';

/**
 * A frame locator finds the iframe anew for each action, so it still works after the form has been
 * reloaded, for example in another language.
 */
const signInFrame = ({ page }: App) => page.frameLocator('iframe.sign-in-frame');

/** Sends a message to the page, as the sign-in form's script would. */
const sendAsSignInForm = (app: App, message: object) =>
  signInFrame(app)
    .locator('body')
    .evaluate((_, content) => {
      // This runs inside the iframe, so `location` is the address of the form. Its `redirectId` is
      // added last and so replaces one in `content`. The message travels as a JSON string, not as
      // an object.
      const redirectId = new URLSearchParams(location.search).get('redirectId');
      parent.postMessage(JSON.stringify({ ...content, redirectId }), '*');
    }, message);

/**
 * The key is passed as an argument because the function runs in the page and can't see variables
 * of the test. A missing entry gives null, which the tests use to check that something was
 * removed.
 */
const readStorage = ({ page }: App, key: string) => page.evaluate(name => localStorage.getItem(name), key);

const pathOf = ({ page }: App) => page.url().replace(/^https?:\/\/[^/]+/, '');

/**
 * Compares the whole path with its query, so a parameter that is lost or left over lets the wait
 * time out.
 */
const arriveAt = (app: App, path: string) => until(`the page at ${path}`, async () => pathOf(app) === path);

describe('a signed-out user', () => {
  testAlsoSparse('signs in with the mouse, and then sees the page that they had opened', async ({ app }) => {
    await app.open('/console?plan_id=p1&x=2');
    await arriveAt(app, '/login?plan_id=p1&x=2');
    expect(await readStorage(app, 'redirectAfterLogin')).toBe('/console?plan_id=p1&x=2');
    await signInFrame(app).getByRole('button', { name: 'Brand admin' }).waitFor();
    // The pattern matches a recorded request whose path doesn't start with `/account`: `GET
    // /user/me` would match, `POST /account/sessions` doesn't. The empty list shows that the page
    // asks for no user data before the sign-in.
    expect(await app.service.requests(/ \/(?!account)/)).toEqual([]);

    await signInFrame(app).getByRole('button', { name: 'Brand admin' }).click();
    await arriveAt(app, '/console?plan_id=p1&x=2');
    await app.page.locator('#main-content').waitFor();
    expect(await readStorage(app, 'redirectAfterLogin')).toBeNull();
    // The user is loaded once, not by each part of the page that reacts to the new session.
    expect(await app.service.requests(/GET \/user\/me$/)).toHaveLength(1);
  });

  test('signs in with the keyboard', async ({ app }) => {
    await app.open('/login');
    const user = signInFrame(app).getByRole('button', { name: 'One location' });
    await user.waitFor();
    // Presses Tab until the button has the focus, as the number of elements before it isn't fixed.
    // The limit of 20 ends the loop if the button can't be reached; Enter then misses it, and the
    // wait for `/` fails.
    for (let presses = 0; presses < 20; presses++) {
      await app.page.keyboard.press('Tab');
      if (await user.evaluate(button => button === document.activeElement)) break;
    }
    await app.page.keyboard.press('Enter');
    await arriveAt(app, '/');
    await app.page.locator('#main-content').waitFor();
  });

  test('gets the complete session that the sign-in form has sent', async ({ app }) => {
    await app.open('/login');
    await signInFrame(app).getByRole('button', { name: 'One location' }).waitFor();
    // `foo` is a field that the page can't know. Finding it in the stored token shows that the
    // session was kept whole and not copied field by field.
    const session = { ...(await app.service.session('location')), foo: 'kept' };
    await sendAsSignInForm(app, session);
    await arriveAt(app, '/');
    expect(JSON.parse((await readStorage(app, 'token')) ?? '')).toMatchObject(session);
  });

  // A browser takes a path that starts with two slashes for the address of another host. In the
  // first case only the plan survives, and the user lands on `/pricing?plan_id=1`. In the others
  // the stored path is dropped in favour of `/`, also when it is the sign-up page.
  test.for([
    { opened: '//evil.example/?plan_id=1', stored: null, lands: '/pricing?plan_id=1' },
    { opened: '/login', stored: '//evil.example/', lands: '/' },
    { opened: '/login', stored: '/signup?a=1', lands: '/' },
  ])(
    'who opens $opened, with "$stored" stored, gets to $lands after signing in',
    async ({ opened, stored, lands }, { app }) => {
      // The plan doesn't exist, and the page may report that before the test ends.
      app.expect(/checkout/);
      // localStorage belongs to an origin, so a page of the service must be open before `stored`
      // can be written. The second navigation puts the origin before `opened`, so that even
      // `//evil.example/` is requested from the service, as a path.
      await app.open('/login');
      await app.page.evaluate(path => path && localStorage.setItem('redirectAfterLogin', path), stored);
      await app.page.goto(app.service.origin + opened);
      await signInFrame(app).getByRole('button', { name: 'One location' }).click();
      await arriveAt(app, lands);
      expect(await readStorage(app, 'redirectAfterLogin')).toBeNull();
    },
  );

  test('signs in through an organisation', async ({ app }) => {
    await app.open('/login');
    await signInFrame(app)
      .getByRole('button', { name: /single sign-on/ })
      .click();
    // Without this wait, `last()` in the next step could pick a button of the sign-in page, which
    // is still open until the navigation.
    await app.page.waitForURL(/\/auth\/sso\//);
    await app.page.getByRole('button').last().click();
    await arriveAt(app, '/');
    await app.page.locator('#main-content').waitFor();
  });

  test('has to confirm a single sign-on if another account is signed in', async ({ app }) => {
    await app.open('/', { user: 'location' });
    // Kept as the raw string, so that the last check notices any change to the stored session
    // after "Stay".
    const own = await readStorage(app, 'token');
    await app.page.goto(`${app.service.origin}/sso/velmira-group`);
    await app.page.getByRole('button').last().click();
    // The dialog shows the e-mail address, because anybody can choose any name.
    await app.page.getByText('the account of anna@velmira.example').waitFor();
    await app.page.getByRole('dialog').getByRole('button', { name: 'Stay' }).click();
    await arriveAt(app, '/');
    expect(await readStorage(app, 'token')).toBe(own);
  });
});

test('the sign-in form follows the selected language, except during the onboarding', async ({ app }) => {
  const loads: string[] = [];
  await app.open('/login', { locale: 'en-US' });
  // The event also fires for the main frame, which has no parent and is skipped. The listener
  // starts after the page was opened, so the list may lack the first load; the checks below
  // therefore count German addresses or compare lengths.
  app.page.on('framenavigated', frame => frame.parentFrame() && loads.push(frame.url()));
  await signInFrame(app).getByRole('button', { name: 'One location' }).waitFor();
  const choose = async (language: string) => {
    await app.page.locator('.login-header-language').click();
    await app.page.getByRole('button', { name: language }).click();
  };

  await choose('Deutsch');
  await until('the German form', async () => loads.some(url => url.includes('language=de')));
  await signInFrame(app).getByRole('button', { name: 'One location' }).waitFor();
  // Gives a superfluous second load the time to show up before the loads are counted.
  await app.page.waitForLoadState('networkidle');
  expect(loads.filter(url => url.includes('language=de'))).toHaveLength(1);
  await sendAsSignInForm(app, { type: 'account-layout', layout: 'onboarding' });
  await app.page.locator('[data-layout=onboarding]').waitFor();
  await expect.poll(() => app.page.locator('footer').count()).toBe(0);

  // Not awaited yet: the listener has to be in the frame before the language changes, or the
  // message would be missed. A reload of the frame would destroy the promise and fail the test.
  const heard = signInFrame(app)
    .locator('body')
    .evaluate(() => new Promise(resolve => addEventListener('message', event => resolve(event.data))));
  const before = loads.length;
  await choose('Français');
  // During the onboarding the form is told the language by a message, and the unchanged number of
  // loads shows that its frame, with whatever the user has entered, stays.
  expect(await heard).toMatch(/^\{"type":"host-language","language":"fr","redirectId":"[a-z][a-z0-9]+"\}$/);
  expect(loads).toHaveLength(before);
});

test("shows an error if the sign-in form can't be loaded, and retries", async ({ app }) => {
  // Another page comes first, so that the route is in place before the sign-in page requests its
  // form. Once the route is removed, "Try again" gets the real one.
  const page = await app.open('/get-app');
  await page.route(/\/signin\?/, route => route.abort());
  await page.goto(`${app.service.origin}/login`);
  await page.getByText('Page not available').waitFor();
  await page.unroute(/\/signin\?/);
  await page.getByRole('button', { name: 'Try again' }).click();
  await signInFrame(app).getByRole('button', { name: 'One location' }).waitFor();
});

test('Android shows the form even if its frame fires no "load" event', async ({ app }) => {
  const page = await app.open('/favicon.ico', { userAgent: 'Android' });
  // The route for `/never` neither answers nor aborts. As a document's "load" event waits for its
  // images, it doesn't fire, although the text is already visible.
  const body = 'The form<img src="/never" alt="">';
  await page.route(/\/signin\?/, route => route.fulfill({ contentType: 'text/html', body }));
  await page.route(/\/never$/, () => {});
  await page.goto(`${app.service.origin}/login?openApp=0`);
  await signInFrame(app).getByText('The form').waitFor();
  await page.getByText('Preparing your account').waitFor({ state: 'detached' });
});

test('the user can retry a sign-in that has failed with the response of a proxy', async ({ app }) => {
  app.expect(/502/);
  const page = await app.open('/login');
  // Only the first attempt gets this answer, which is HTML instead of JSON. The second click
  // reaches the service.
  await page.route(/\/account\/sessions$/, route => route.fulfill({ status: 502, body: '<html>' }), {
    times: 1,
  });
  const user = signInFrame(app).getByRole('button', { name: 'One location' });
  await user.click();
  await signInFrame(app).getByText('The service does not answer. Try again.').waitFor();
  await user.click();
  await arriveAt(app, '/');
});

test('shows a signed-out user the language of the browser', async ({ app }) => {
  // The region is dropped on the way: `de-AT` has to arrive in the frame's address as
  // `language=de`.
  await app.open('/login', { locale: 'de-AT' });
  await app.page.getByRole('button', { name: 'Deutsch' }).waitFor();
  const address = await app.page.locator('iframe').getAttribute('src');
  expect(address).toContain('language=de');
});

test("a super admin who impersonates a customer's location still does so after a reload", async ({ app }) => {
  await app.open('/login');
  const [admin, brand, location] = await Promise.all(
    (['super-admin', 'brand-admin', 'location-admin'] as const).map(user => app.service.session(user)),
  );
  // Writes the entries of a nested impersonation: the admin acts as the brand, and the brand as
  // the location. The brand's session is stored under two keys, and `token` holds the one in
  // effect.
  await app.page.evaluate(
    sessions => {
      for (const [key, session] of Object.entries(sessions))
        localStorage.setItem(key, JSON.stringify(session));
    },
    { admin_token: admin, impersonation_token: brand, brand_admin_token: brand, token: location },
  );
  await app.page.goto(app.service.origin);
  await app.page.locator('#main-content').waitFor();
  const [request] = await app.service.requests(/GET \/user\/me$/);
  // The first request after the reload must already carry the location's token, not that of the
  // admin or the brand.
  expect(request?.headers.authorization).toBe(`Bearer ${location?.token}`);
  expect(JSON.parse((await readStorage(app, 'token')) ?? '')).toEqual(location);
});

test('an impersonation link opens the page in its URL, as the customer', async ({ app }) => {
  const session = await app.service.session('brand-admin');
  await app.open('/favicon.ico');
  const requests: Request[] = [];
  // The address opened next contains a whole session, so the test collects the requests to see
  // whether it leaks through their `referer` header.
  app.page.on('requestfinished', request => requests.push(request));
  await app.page.goto(
    `${app.service.origin}/impersonate/${encodeURIComponent(JSON.stringify(session))}?redirect=/locations`,
  );
  await arriveAt(app, '/locations');
  await app.page.locator('#main-content').waitFor();
  expect(JSON.parse((await readStorage(app, 'token')) ?? '')).toEqual(session);
  const addresses = await Promise.all(requests.map(request => request.headerValue('referer')));
  // Shows that some requests do send a referrer. Without this, the next check would also pass if
  // the header were missing everywhere.
  expect(addresses).toContain(`${app.service.origin}/`);
  expect(addresses.filter(address => address?.includes('impersonate'))).toEqual([]);
});

describe("opening the mobile app, which reloads the page on Android if the app isn't installed,", () => {
  const openOnAndroid = async (app: App, path: string) => {
    const page = await app.open('/favicon.ico', { userAgent: 'Android' });
    // The session has an access time of one second, so that the page soon needs the refresh that
    // the first test below delays.
    const session = await app.service.session('location', { accessSeconds: 1 });
    await page.evaluate(token => localStorage.setItem('token', token), JSON.stringify(session));
    await page.addInitScript(() =>
      addEventListener('click', event => {
        const { target } = event;
        const fallback = target instanceof HTMLAnchorElement && /fallback_url=([^;]+)/.exec(target.href)?.[1];
        if (!fallback) return;
        event.preventDefault();
        location.assign(decodeURIComponent(fallback));
      }),
    );
    await page.goto(app.service.origin + path);
    return page;
  };

  test('waits for a token refresh', async ({ app }) => {
    await app.rule({ path: '/v1/token', delayMs: 500 });
    const page = await openOnAndroid(app, '/');
    // `openApp=0` shows that the fallback was followed. The name below then shows that the user is
    // still signed in after this reload.
    await arriveAt(app, '/?openApp=0');
    await page.locator('.user-name-text', { hasText: 'Café Velmira' }).waitFor();
  });

  test('does not interrupt the question whether to switch accounts', async ({ app }) => {
    // The delay leaves time for the attempt to open the app while the accounts are still being
    // compared. A reload at that moment would take the question away.
    await app.rule({ path: '/user/me', delayMs: 500 });
    const session = await app.service.session('brand-admin');
    const page = await openOnAndroid(app, `/impersonate/${encodeURIComponent(JSON.stringify(session))}`);
    await page.getByRole('button', { name: 'Stay' }).click();
    await page.locator('.user-name-text', { hasText: 'Café Velmira' }).waitFor();
  });
});

test('no data of the user are left after the sign-out', async ({ app }) => {
  await app.open('/', { user: 'location' });
  await app.page.goto(`${app.service.origin}/search`);
  await app.page.locator('#profile-button').click();
  await app.page.getByText('Log out').last().click();
  await arriveAt(app, '/login');
  // The previous entry in the history is a page of the signed-in user. Going back to it must lead
  // to the sign-in form again.
  await app.page.goBack();
  await app.page.waitForURL(/\/login/);
  await signInFrame(app).getByRole('button', { name: 'One location' }).waitFor();
  expect(await readStorage(app, 'token')).toBeNull();
  await app.page.goto(`${app.service.origin}/get-app`);
  await app.page.getByRole('button', { name: 'Try for free' }).waitFor();
});

test('a page from the back/forward cache shows the user who is signed in now', async ({ app }) => {
  const page = await app.open('/search', { user: 'location' });
  await page.locator('.user-name-text', { hasText: 'Café Velmira' }).waitFor();
  const session = JSON.stringify(await app.service.session('brand-admin'));
  // A tab gets no `storage` event for its own changes, so the page learns of the new token only
  // through `pageshow`. `persisted: true` is what a browser reports for a page restored from its
  // cache.
  await page.evaluate(token => {
    localStorage.setItem('token', token);
    dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
  }, session);
  await page.locator('.user-name-text', { hasText: 'Velmira Group' }).waitFor();
});

test('does not ask about unsaved input if another user has signed in in another tab', async ({ app }) => {
  const page = await app.open('/account?tab=business', { user: 'location' });
  const questions: string[] = [];
  // Once a listener exists, it has to answer each dialog, or the page would hang. A question about
  // leaving the page would be recorded here as `beforeunload`.
  page.on('dialog', question => {
    questions.push(question.type());
    void question.dismiss();
  });
  await page.getByLabel('First name').fill('Never saved');
  const session = JSON.stringify(await app.service.session('brand-admin'));
  // A tab of the same context shares localStorage, so its change reaches the first page as a
  // `storage` event. The icon has the right origin without starting the application a second time.
  const otherTab = await page.context().newPage();
  await otherTab.goto(`${app.service.origin}/favicon.ico`);
  await otherTab.evaluate(token => localStorage.setItem('token', token), session);
  await page.locator('.user-name-text', { hasText: 'Velmira Group' }).waitFor();
  expect(questions).toEqual([]);
});

test('a request of the previous user does not delay the next one in the desktop application', async ({
  app,
}) => {
  const page = await app.open('/login');
  // An init script only affects documents that load later, hence the reload.
  await page.addInitScript(() => Object.assign(window, { IN_DESKTOP_ENV: true }));
  await page.reload();
  await signInFrame(app).getByRole('button', { name: 'Brand admin' }).click();
  await page.locator('.user-name-text', { hasText: 'Velmira Group' }).waitFor();

  app.expect(/^401 GET \/user\/me$/); // The desktop application checks with it whether the service works.
  // Holds back one request until `release` is called with the same name. Because of `times: 1`,
  // the same request of the next user is answered at once.
  await app.rule({ path: '/user/me', hold: 'former user', times: 1 });
  // Remembers the number of the latest request, so that the wait below only accepts a `/user/me`
  // that was sent after it, not the one from the sign-in.
  const { n = 0 } = (await app.service.requests()).at(-1) ?? {};
  // Moves the page's clock 200 seconds ahead and reports a focus, which makes the page load the
  // user again without a real wait.
  await page.evaluate(() => {
    const later = Date.now() + 200_000;
    Date.now = () => later;
    dispatchEvent(new Event('focus'));
  });
  await until('the request', async () => (await app.service.requests(/GET \/user\/me$/, n)).length > 0);
  await page.locator('#logout-button').click();
  await signInFrame(app).getByRole('button', { name: 'One location' }).click();
  const name = page.locator('.user-name-text', { hasText: 'Café Velmira' });
  await name.waitFor({ timeout: 15_000 }); // less than the 20 s by which Chromium can delay an identical request
  // The answer for the former user arrives only now, when the next one is already shown, and must
  // not replace the name.
  await app.service.release('former user');
  await page.waitForLoadState('networkidle');
  expect(await name.count()).toBe(1);
});

test('loads the signed-in frame again if its chunk could not be loaded', async ({ app }) => {
  app.expect(/could not be loaded/);
  // Opens another page first, because the sign-in page would preload the chunk.
  await app.open('/get-app');
  await app.page.route(/\/frame-/, route => route.abort());
  await app.page.goto(`${app.service.origin}/login`);
  await signInFrame(app).getByRole('button', { name: 'One location' }).click();
  await app.page.getByRole('button', { name: 'Try again' }).waitFor();
  await app.page.unroute(/\/frame-/);
  // Nobody clicks "Try again" here: as soon as the route is gone, the page has to load the chunk
  // by itself.
  await app.page.getByRole('heading', { name: 'Playlists created by you' }).waitFor();
});

test('reloads the page if its first scripts could not be loaded', async ({ app }) => {
  app.expect(/page error|ERR_FAILED|^502 GET \/login$/);
  const page = await app.open('/login');
  await page.route(/\/assets\/.*\.js$/, route => route.abort());
  await page.reload();
  await page.unroute(/\/assets\/.*\.js$/);
  expect(await page.locator('#root').innerHTML()).toBe('');
  // If the page reloaded itself now, the server's error page would replace it for good.
  await page.route(/\/login$/, route => route.fulfill({ status: 502 }), { times: 2 });
  // No step of the test reloads the page after the failure, so the form can only appear if the
  // page recovers on its own.
  await signInFrame(app).getByRole('button', { name: 'One location' }).waitFor();
});

describe('if the service', () => {
  test('fails, the sign-in page and an error message are shown', async ({ app }) => {
    await app.rule({ path: '/user/me', status: 500 });
    app.expect(/user\/me/);
    await app.open('/', { user: 'location' });
    await arriveAt(app, '/login');
    await signInFrame(app).getByRole('button', { name: 'One location' }).waitFor();
    await until('the cover to be gone', async () => !(await app.page.locator('.spinner-overlay').count()));
    await app.page.getByText('Something went wrong, please try again later.').waitFor();
  });

  test('is slow, a loading screen is shown until it responds', async ({ app }) => {
    // A held response, unlike a delayed one, lets the test look at the loading screen without a
    // race. It has to wait for the request first, and then releases it.
    await app.rule({ path: '/zones', hold: 'zones' });
    await app.open('/', { user: 'location' });
    await until('the request', async () => (await app.service.requests(/GET \/zones$/)).length > 0);
    await app.page.locator('.spinner-overlay').waitFor();
    await app.service.release('zones');
    await until('the cover to be gone', async () => !(await app.page.locator('.spinner-overlay').count()));
    await app.page.locator('#main-content').waitFor();
  });
});
