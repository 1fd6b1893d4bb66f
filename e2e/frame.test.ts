/*
 * Drives the frame around the application's pages in a real browser: user menu, sidebar, right
 * panel, drawers, top bar and assistant, in windows from desktop to phone size. A test opens a
 * path through `app`, usually as a seeded user, acts through Playwright, and then compares texts,
 * widths or positions. Layout and data settle late, so most checks repeat through `until`,
 * `becomes` or `expect.poll`. A plain `expect` on a measured value reads it once, and therefore
 * has to follow a step that waits for the right state.
 */
import { createHash } from 'node:crypto';
import type { Locator, Page } from 'playwright-core';
import { describe, expect } from 'vitest';
import { test, until, type App } from './harness';

/** Opens the user menu. Returns its entries, with "|" for separators. */
async function openUserMenu({ page }: App) {
  await page.locator('#profile-button').click();
  // Takes direct children only, so the entries of a nested submenu don't get into the result.
  const entries = page.locator('#user-menu > li');
  // `evaluateAll` doesn't wait for elements. Without this line, a menu that is still being
  // rendered would give an empty string.
  await entries.first().waitFor();
  // An entry "Account", a separator and an entry "Log out" become "Account | Log out", which is
  // the format of the `menu` strings below.
  return entries.evaluateAll(all =>
    all.map(entry => (entry.getAttribute('role') === 'separator' ? '|' : entry.textContent)).join(' '),
  );
}

/**
 * Rounds, so that a layout width of 249.6 counts as 250. The element has to be in the document,
 * even if its width is 0, because `evaluate` waits for it.
 */
const widthOf = ({ page }: App, id: string) =>
  page.locator(`#${id}`).evaluate(element => Math.round(element.getBoundingClientRect().width));

/**
 * Ends at the first match, which can also be a moment within an animation. Tests that go on to
 * drag a panel therefore wait until `.is-toggling` is gone.
 */
const becomes = (app: App, id: string, width: number) =>
  until(`#${id} to be ${width} wide`, async () => (await widthOf(app, id)) === width);

/** Drags the edge between two panels. `index` counts from the left. */
async function dragEdge({ page }: App, index: number, distance: number) {
  // In these tests, index 0 is the edge of the sidebar and index 1 that of the right panel. The
  // box is null if the edge isn't visible.
  const edge = await page.locator('.resize-handler').nth(index).boundingBox();
  if (!edge) throw new Error('There is nothing to drag');
  // The height of 300 is fixed, so the window must be taller than that and the edge must reach
  // this point.
  await page.mouse.move(edge.x, 300);
  await page.mouse.down();
  // Sends five intermediate moves instead of one jump: a distance of -60 arrives as moves of 12
  // pixels each.
  await page.mouse.move(edge.x + distance, 300, { steps: 5 });
  await page.mouse.up();
}

/**
 * Ends with a separator, so a row that uses it continues directly with the group that follows.
 */
const MUSIC = 'Product Tour Getting started |';

describe('the user menu', () => {
  // `as const` keeps each `user` a literal, as `open` requires. What remains of a row after `user`
  // and `menu` goes to `open` as options. Rows without a size get the harness's default of 1300 x
  // 800.
  test.for([
    {
      user: 'location',
      menu: `Account Language Plan & Billing | ${MUSIC} Support Download | Admin mode | Log out`,
    },
    { user: 'location-admin', menu: `Account Language | ${MUSIC} Support Download | Log out` },
    { user: 'brand-admin', menu: `Account Language Plan & Billing | ${MUSIC} Log out` },
    { user: 'reseller', menu: 'Account Language Plan & Billing | Product Tour | Log out' },
    // On a phone, the menu also contains the sidebar's entries that aren't in the bottom bar.
    {
      user: 'location-admin',
      width: 390,
      menu: 'Import from Spotify My Location Playback history | Account Language | Getting started | Support Download | Log out',
    },
    {
      user: 'brand-admin',
      width: 360,
      height: 640,
      hasTouch: true,
      menu: 'Import from Spotify My Music library Playback history Reporting & Alerts Permissions | Account Language Plan & Billing | Getting started | Support Download | Log out',
    },
  ] as const)('has these entries for a $user', async ({ user, menu, ...size }, { app }) => {
    await app.open('/account', { user, ...size });
    // `openUserMenu` reads the entries only once, so the reseller's page must have got this far
    // before the menu is opened.
    if (user === 'reseller') await app.page.locator('#home-button').waitFor();
    expect(await openUserMenu(app)).toBe(menu);
    // The menu must not scroll, or users wouldn't find "Log out".
    const hidden = ({ scrollHeight, clientHeight }: Element) => scrollHeight - clientHeight;
    // The difference is the height that doesn't fit: content of 640 pixels in a box of 600 would
    // give 40.
    expect(await app.page.locator('#user-menu').evaluate(hidden)).toBe(0);
  });

  test('lets a super admin who impersonates a reseller switch to a customer and return', async ({ app }) => {
    // The admin's session is stored beside the reseller's, under a key of its own. The application
    // takes the presence of both as impersonation.
    const admin = JSON.stringify(await app.service.session('super-admin'));
    await app.open('/', { user: 'reseller' });
    await app.page.evaluate(session => localStorage.setItem('admin_token', session), admin);
    // The application has to start again to notice the added session. The reload doesn't sign the
    // user in anew, because the harness does that only once per tab.
    await app.page.reload();
    await app.page.locator('.acting-tag').waitFor();
    expect(await openUserMenu(app)).toMatch(/^Return to Super-Admin \| Users Management Account /);

    const customer = await app.service.session('location');
    // Must be in place before the customer is clicked, since that click sends the request.
    await app.rule({ method: 'POST', path: '/impersonate', body: customer });
    await app.page.getByText('Users Management').hover();
    await app.page.getByText('Salt & Lantern').click();
    // This name belongs to the session in the rule above, not to the entry that was clicked. It
    // shows that the application uses the session from the response.
    await app.page.locator('.user-name-text', { hasText: 'Café Velmira' }).waitFor();
    expect(await openUserMenu(app)).toMatch(/^Return to Super-Admin \| Account /);
    await app.page.getByText('Return to Super-Admin').click();
    // `count` answers at once, so it is repeated until the mark of the impersonation has gone.
    await until('the own account', async () => !(await app.page.locator('.acting-tag').count()));
  });

  test("hides entries that don't work offline, and returns the focus when it closes", async ({ app }) => {
    await app.open('/account', { user: 'location' });
    await app.page.locator('#zones-section').waitFor();
    // The code of the language dialog must have arrived before the network is cut, or the dialog
    // couldn't open below. The resource timings list a file once its request has ended.
    await until('what the menu leads to', () =>
      app.page.evaluate(() =>
        performance.getEntriesByType('resource').some(({ name }) => name.includes('/LanguageModal')),
      ),
    );
    // Some of the first requests are still pending, and fail.
    app.expect(/The service gave no answer/);
    await app.page.context().setOffline(true);
    await app.page.locator('.offline-label').waitFor();
    // Compared with the first row of the table above, Account, Plan & Billing, Getting started,
    // Download and Admin mode are gone. The separators of groups that became empty are gone with
    // them.
    expect(await openUserMenu(app)).toBe('Language | Product Tour | Support Log out');
    await app.page.keyboard.press('Escape');
    // The key press below goes to whatever has the focus. It reopens the menu only if the focus is
    // back on this button.
    await app.page.locator('#profile-button:focus').waitFor();
    await app.page.keyboard.press('Enter');
    await app.page.locator('#user-menu').getByText('Language', { exact: true }).click();
    await app.page.getByRole('heading', { name: 'Choose a language' }).waitFor();
    await app.page.context().setOffline(false);
  });
});

describe('the sidebar', () => {
  test('can be collapsed and resized, and keeps its width when the window changes', async ({ app }) => {
    await app.open('/locations', { user: 'brand-admin', width: 1280 });
    const { page } = app;
    await becomes(app, 'left', 250);
    // `page.mouse` doesn't check what is under the pointer, as a locator's `click` does. While
    // this overlay is there, it could receive the drag instead of the edge.
    await page.locator('.spinner-overlay').waitFor({ state: 'detached' });
    const drag = (distance: number) => dragEdge(app, 0, distance);

    // 250 + 70 = 320. The sidebar must come back to this width after it was collapsed and the
    // window was resized.
    await drag(70);
    await becomes(app, 'left', 320);
    await page.locator('#expand').click();
    await becomes(app, 'left', 85);
    // At 850 pixels, the window is in the range in which the sidebar starts collapsed, as the
    // table of the next test shows.
    await page.setViewportSize({ width: 850, height: 800 });
    // Waits for the narrow layout. Otherwise, the window could be wide again before the page has
    // reacted to the first change.
    await page.locator('#library-button').waitFor();
    await page.setViewportSize({ width: 1500, height: 800 });
    await page.locator('#expand').click();
    await becomes(app, 'left', 320);

    // The width is also saved when it is changed by dragging.
    await drag(-70);
    await becomes(app, 'left', 250);
    // 250 - 170 = 80, which is less than the collapsed width of 85, so this drag collapses the
    // sidebar.
    await drag(-170);
    await becomes(app, 'left', 85);
    await page.getByRole('button', { name: 'Expand' }).click();
    // Expanding restores the width from before the collapsing drag, not a width that was passed on
    // the way.
    await becomes(app, 'left', 250);

    const edge = page.getByRole('separator', { name: 'Width of the library' });
    // The order matters, as each key starts from the width that the previous one left: 250 to 325,
    // then to 400, then collapsed to 85. Enter expands the sidebar again.
    for (const [key, width] of [
      ['ArrowRight', 325],
      ['End', 400],
      ['Home', 85],
      ['Enter', 250],
    ] as const) {
      await edge.press(key);
      await becomes(app, 'left', width);
    }
  });

  // The widths lie on both sides of each limit: 768 is the last with the bottom menu, 769 the
  // first with a collapsed sidebar, and 950 the first with an expanded one.
  test.for([
    { width: 375, sidebar: 0, hasMenu: true },
    { width: 768, sidebar: 0, hasMenu: true },
    { width: 769, sidebar: 85, hasMenu: false },
    { width: 949, sidebar: 85, hasMenu: false },
    { width: 950, sidebar: 250, hasMenu: false },
  ])('has the right width in a window of $width px', async ({ width, sidebar, hasMenu }, { app }) => {
    await app.open('/', { user: 'brand-admin', width });
    await app.page.locator('#profile-button').waitFor();
    // Without a sidebar, the element isn't in the document at all. `widthOf` would wait for it in
    // vain, so its absence is counted instead.
    if (sidebar) await becomes(app, 'left', sidebar);
    else await expect.poll(() => app.page.locator('#left').count()).toBe(0);
    await expect.poll(() => app.page.locator('.mobile-menu').isVisible()).toBe(hasMenu);
    await expect.poll(() => app.page.locator('.ant-drawer-open').count()).toBe(0);
  });
});

test('the zones panel opens at its full width, also if it is closed and reopened quickly', async ({
  app,
}) => {
  // Overrides the harness's default of reduced motion. The test is about what happens during the
  // animation, so it needs one.
  const page = await app.open('/', { user: 'location-admin', reducedMotion: 'no-preference' });
  await becomes(app, 'details-section', 292);
  // Closes the panel, and opens it again while it is still closing.
  await page.evaluate(async () => {
    // Clicks within the page, because Playwright's own clicks wait until an element is stable and
    // take time for each round trip. The second click has to come 250 ms after the first, in the
    // middle of the closing.
    const button = document.querySelector<HTMLElement>('#zones-button');
    button?.click();
    await new Promise(resolve => setTimeout(resolve, 250));
    button?.click();
  });
  await page.locator('.is-toggling').waitFor({ state: 'detached' });
  await becomes(app, 'details-section', 292);
});

test('the right panel keeps the width that the user has set, and can be closed by dragging', async ({
  app,
}) => {
  const page = await app.open('/', { user: 'location', reducedMotion: 'no-preference' });
  const button = page.locator('#playback-queue-button');
  await button.click();
  await becomes(app, 'details-section', 292);
  await page.locator('.is-toggling').waitFor({ state: 'detached' });
  // The panel lies to the right of its edge, so moving the edge to the left widens it: 292 + 60 =
  // 352.
  await dragEdge(app, 1, -60);
  await becomes(app, 'details-section', 352);
  await button.click();
  // A closed panel stays in the document with a width of 0 here, which is why it can still be
  // measured.
  await becomes(app, 'details-section', 0);
  await button.click();
  await becomes(app, 'details-section', 352);
  await page.locator('.is-toggling').waitFor({ state: 'detached' });
  // Leaves 352 - 340 = 12 pixels. The panel must close then, instead of staying open as a narrow
  // strip.
  await dragEdge(app, 1, 340);
  await until('the queue to be closed', async () => (await button.getAttribute('aria-pressed')) === 'false');
  expect(await widthOf(app, 'details-section')).toBe(0);

  // A narrow window closes the panel. It stays closed when the window is wide again.
  await button.click();
  // The panel has to be open before the window shrinks, or the test wouldn't show that the narrow
  // window closes it.
  await page.locator('#queue-section').waitFor();
  await page.setViewportSize({ width: 700, height: 800 });
  // The narrow layout takes the panel out of the document. Waiting for that ensures that the page
  // has handled the first size before it gets the next.
  await page.locator('#details-section').waitFor({ state: 'detached' });
  await page.setViewportSize({ width: 1300, height: 800 });
  await becomes(app, 'details-section', 0);
});

test('the arrow below the plans only scrolls the plans', async ({ app }) => {
  const page = await app.open('/plans', { user: 'brand-admin', width: 1000 });
  await page.getByRole('button', { name: 'Next plan' }).click();
  // At the first plan, there is nothing to go back to. Once this button is enabled, the plans have
  // scrolled, and the layout around them can be checked.
  await expect.poll(() => page.getByRole('button', { name: 'Previous plan' }).isEnabled()).toBe(true);
  expect(await page.locator('.app-layout-panels').evaluate(panels => panels.scrollLeft)).toBe(0);
});

test('Escape closes a tooltip first, and then the drawer around it', async ({ app }) => {
  // At this width, the queue opens as a drawer instead of a panel beside the page.
  const page = await app.open('/', { user: 'location', width: 850 });
  await page.getByRole('button', { name: 'Queue' }).click();
  const drawer = page.locator('.ant-drawer-open');
  const tooltip = page.getByRole('tooltip', { name: 'Close' });
  await drawer.getByRole('button', { name: 'Close' }).hover();
  await tooltip.waitFor();
  await page.keyboard.press('Escape');
  // The second Escape must not come before the tooltip is gone, or it might not reach the drawer.
  await tooltip.waitFor({ state: 'detached' });
  expect(await drawer.count()).toBe(1);
  await page.keyboard.press('Escape');
  await drawer.waitFor({ state: 'detached' });
});

/** Scrolling in a menu or drawer must not hide the top bar. */
async function staysWhileScrolling(page: Page, part: Locator) {
  await part.evaluate(element => element.scrollBy(0, 20));
  // Proves that the part has really scrolled. If its content fitted, `scrollTop` would stay 0 and
  // the check of the bar would say nothing.
  expect(await part.evaluate(element => element.scrollTop)).toBe(20);
  // A fixed pause, because the expected result is that nothing changes, and there is no event to
  // wait for.
  await page.waitForTimeout(100);
  // Reads the inline style, so the page has to set the opacity of the bar there, also when the bar
  // is fully visible.
  expect(await page.locator('.top-bar').evaluate(({ style }) => style.opacity)).toBe('1');
}

describe('on a phone', () => {
  test('the menu still works if the parts around the page fail to load', async ({ app }) => {
    app.expect(/could not be loaded/);
    const page = await app.open('/get-app', { width: 375, height: 700 });
    // Set after the first page has loaded and before `goto`, so the scripts fail in the second
    // load. The pattern matches the part of their URL that contains "around".
    await page.route(/around.*\.js/, route => route.abort());
    await page.goto(`${app.service.origin}/login`);
    await page.frameLocator('iframe').getByRole('button', { name: 'One location' }).click();
    await page.getByRole('button', { name: 'Explore' }).click();
    await page.waitForURL(/\/search$/);
  });

  test('the list of customers is fully visible beside the user menu', async ({ app }) => {
    const admin = JSON.stringify(await app.service.session('super-admin'));
    // Storage belongs to an origin, so a page of the application must be open before the admin's
    // session can be stored. The later `goto` starts the application with both sessions.
    const page = await app.open('/login', { user: 'reseller', width: 375, height: 500 });
    await page.evaluate(session => localStorage.setItem('admin_token', session), admin);
    await page.goto(app.service.origin);
    await page.locator('#profile-button').click();
    // The low window of 500 pixels makes the menu overflow, which the helper needs.
    await staysWhileScrolling(page, page.getByRole('menu').filter({ hasText: 'Users Management' }));
    const entry = page.getByText('Users Management');
    await entry.hover();
    await page.waitForTimeout(300); // if a submenu opened on hover, it would get the click
    await entry.click();
    const customer = page.locator('.customer').first();
    // A missing box counts as -1, so the check goes on until the customer is visible. From 0 on,
    // the entry isn't cut off at the left edge of the window.
    await until('a place on the screen', async () => ((await customer.boundingBox())?.x ?? -1) >= 0);
  });

  test("the library opens as a drawer that doesn't cover the menu", async ({ app }) => {
    const page = await app.open('/', { user: 'location', width: 375, height: 812 });
    const drawer = page.locator('.ant-drawer-open');
    await page.getByRole('button', { name: 'Your Library' }).click();
    await drawer.waitFor();
    await app.checkAccessibility();
    await staysWhileScrolling(page, drawer.locator('.library-panel-rows'));
    // Playwright clicks only where the button itself would receive the click. If the drawer
    // covered the menu, this step would time out.
    await page.getByRole('button', { name: 'Explore' }).click();
    await drawer.waitFor({ state: 'detached' });
    expect(page.url()).toMatch(/\/search$/);
  });

  test('Back closes menus, dialogs and drawers one after another, and then leaves the page', async ({
    app,
  }) => {
    const page = await app.open('/', { user: 'location', width: 375, height: 812 });
    const drawer = page.locator('.ant-drawer-open');
    const menu = page.getByRole('menu');
    const question = page.getByRole('dialog', { name: 'Delete' });
    // Adds `/search` to the history, so that the last Back has a page of the application to return
    // to.
    await page.getByRole('button', { name: 'Explore' }).click();
    await page.getByRole('button', { name: 'Your Library' }).click();
    const item = drawer.getByText('Slow Sunday');
    await item.click({ button: 'right' });
    await menu.waitFor();
    await page.goBack();
    await menu.waitFor({ state: 'detached' });
    await item.click({ button: 'right' });
    await menu.getByText('Delete').click();
    await question.waitFor();
    await page.goBack();
    await question.waitFor({ state: 'detached' });
    // This Back may close only the dialog. The drawer below it has to wait for the next one.
    expect(await drawer.isVisible()).toBe(true);
    await page.goBack();
    await drawer.waitFor({ state: 'detached' });
    // The drawer has used up a Back without a change of page. Only the next one leads to the start
    // page.
    expect(page.url()).toMatch(/\/search/);
    await page.goBack();
    await page.waitForURL(`${app.service.origin}/`);
  });

  // `places` lists the paths that Back passes, beginning with the one where the user is after
  // `leave`.
  test.for<{ what: string; leave: (page: Page) => Promise<unknown>; places: string[] }>([
    { what: 'was closed with Back', leave: page => page.goBack(), places: ['/'] },
    { what: 'was closed with Escape', leave: page => page.keyboard.press('Escape'), places: ['/'] },
    {
      what: 'has opened another page',
      leave: page => page.getByRole('menuitem', { name: 'Account', exact: true }).click(),
      places: ['/account', '/'],
    },
  ])('Back leaves the first page after a menu that $what', async ({ leave, places }, { app }) => {
    const page = await app.open('/', { user: 'location', width: 375, height: 812 });
    await page.locator('#profile-button').click();
    await page.getByRole('menu').waitFor();
    await leave(page);
    await page.getByRole('menu').waitFor({ state: 'detached' });
    for (const place of places) {
      // Waits for each place before it goes back. With `/account` and `/`, the steps are: at
      // `/account`, back, at `/`, back, and then the blank page with which a tab starts. A history
      // entry left over from the menu would make the last Back end at `/` again.
      await until(place, async () => new URL(page.url()).pathname === place);
      await page.goBack();
    }
    await page.waitForURL('about:blank');
    await page.goForward();
  });

  test("a message doesn't cover the player, and disappears in time even if it is clicked", async ({
    app,
  }) => {
    const [list] = await app.service.records<{ _id: string }>('playlists');
    const page = await app.open(`/playlist/${list?._id}`, { user: 'location', width: 360, height: 640 });
    await page.locator('.song-row').first().click({ button: 'right' });
    await page.getByRole('menu').getByText('Remove from').click();
    const message = page.locator('.ant-message-notice');
    // Both boxes are measured together and kept, because the message disappears by itself.
    const [box, next] = await Promise.all([
      message.boundingBox(),
      page.getByRole('button', { name: 'Next' }).boundingBox(),
    ]);
    expect((box?.y ?? 0) + (box?.height ?? 0)).toBeLessThan(next?.y ?? 0);
    const press = () => page.mouse.click((box?.x ?? 0) + 9, (box?.y ?? 0) + 9);
    // Each attempt clicks the message before it counts, so it is clicked again and again during
    // its lifetime. These clicks must not prolong it.
    await until('its end', async () => press().then(async () => (await message.count()) === 0), 6_000);
  });

  test('the user can switch zones in the top bar', async ({ app }) => {
    const page = await app.open('/', { user: 'location-admin', width: 375, height: 700 });
    await page.getByRole('button', { name: 'Shop floor' }).click();
    await page.getByRole('dialog').getByText('Terrace', { exact: true }).click();
    await page.locator('#navbar-container').getByRole('button', { name: 'Terrace' }).waitFor();
  });

  test('at 400 % zoom, player and menu share one line, and the large player fits into the window', async ({
    app,
  }) => {
    // A window of 1280 x 1024 at 400 % zoom has 1280 / 4 = 320 by 1024 / 4 = 256 CSS pixels.
    const page = await app.open('/', { user: 'location', width: 320, height: 256 });
    for (const name of ['Next', 'Explore']) {
      const box = await page.getByRole('button', { name, exact: true }).boundingBox();
      // Both buttons start within the lowest 56 of 256 pixels, which leaves no room for two bars
      // above each other.
      expect(box?.y).toBeGreaterThan(200);
    }
    await page.getByRole('button', { name: 'Explore' }).click();
    await page.waitForURL(/\/search$/);
    await page.getByRole('button', { name: 'Now playing view' }).press('Enter');
    const queue = page.getByRole('dialog').getByRole('button', { name: 'Queue' });
    expect((await queue.boundingBox())?.x).toBeLessThan(280);
  });

  test('at 400 % zoom, the page can still be scrolled below the banners', async ({ app }) => {
    const users = await app.service.records<{ id: string; company_name: string }>('users');
    const id = users.find(user => user.company_name === 'Café Velmira')?.id ?? '';
    // Changed before the page is opened, so that the banner with "Pay Now" is there from the start
    // and takes some of the height.
    await app.service.change('users', id, { subscriptionDueSince: '2026-01-01T00:00:00.000Z' });
    const page = await app.open('/', { user: 'location', width: 320, height: 225 });
    await page.getByRole('button', { name: 'Pay Now' }).waitFor();
    // The wheel acts on what is under the pointer. This point is in the middle of the width, and
    // low enough to be below the banners.
    await page.mouse.move(160, 165);
    await until('a page that scrolls', async () => {
      // Repeated, since `wheel` doesn't wait for the scrolling, and the page may still be too
      // short to scroll at first.
      await page.mouse.wheel(0, 40);
      return page.locator('#main-scroll-container').evaluate(element => element.scrollTop > 0);
    });
  });

  test('at 400 % zoom, the user can select another month in the calendar', async ({ app }) => {
    const page = await app.open('/locations/history', { user: 'location', width: 320, height: 256 });
    await page.locator('.ant-picker').click();
    // The click is the check: it fails if the button can't be scrolled into the window or
    // something else lies above it.
    await page.locator('.ant-picker-header-prev-btn').first().click();
    await page.keyboard.press('Escape');
    await page.locator('.ant-picker-dropdown').waitFor({ state: 'hidden' });
  });

  test("at 400 % zoom, a list of options doesn't cover its field", async ({ app }) => {
    const page = await app.open('/account', { user: 'location', width: 320, height: 225 });
    const field = page.getByRole('combobox', { name: 'Timezone' });
    await field.press('ArrowDown');
    await page.locator('.ant-select-item-option-active').waitFor();
    // With `trial`, Playwright makes all checks of a click but doesn't click. It fails if the list
    // lies over the middle of the field.
    await field.click({ trial: true, timeout: 5_000 });
  });

  test('in landscape, two tracks are visible between the bars', async ({ app }) => {
    const [list] = await app.service.records<{ _id: string }>('playlists');
    const page = await app.open(`/playlist/${list?._id}`, { user: 'location', width: 800, height: 360 });
    const songs = page.locator('.song-row');
    // Puts the tenth song at the lower end of the visible area. The ninth is then the one that the
    // top bar could cover.
    await songs.nth(9).evaluate(row => row.scrollIntoView({ block: 'end' }));
    await until('the song above the last one', () =>
      songs.nth(8).evaluate(row => {
        const { left, top } = row.getBoundingClientRect();
        // `elementFromPoint` returns the topmost element. If that is within the row, nothing
        // covers this corner of it.
        return row.contains(document.elementFromPoint(left + 9, top + 9));
      }),
    );
  });

  test('the top bar scrolls out of view with the page, and returns when the user scrolls up', async ({
    app,
  }) => {
    const page = await app.open('/', { user: 'location', width: 375, height: 600 });
    const scroll = page.locator('#main-scroll-container');
    // The content arrives after the page. Until it is long enough, there is nothing to scroll.
    await until('a page to scroll', () =>
      scroll.evaluate(element => element.scrollHeight > element.clientHeight + 100),
    );
    const bar = page.locator('.top-bar');
    const topAfter = async (offset: number, top: number) => {
      await until(`the bar at ${top}`, async () => {
        // Repeated, because a page that has just been opened scrolls to its top.
        await scroll.evaluate((element, y) => element.scrollTo(0, y), offset);
        return (await bar.boundingBox())?.y === top;
      });
    };
    const height = (await bar.boundingBox())?.height ?? 0;
    // The bar moves along with the page: 30 pixels down put it at -30. At 150 it is fully hidden,
    // at -height, and going back by 20 to 130 shows its lowest 20 pixels.
    await topAfter(30, -30);
    await topAfter(150, -height);
    await topAfter(130, 20 - height);
    const row = await page.locator('.horizontal-scroll-grid__viewport').nth(1).boundingBox();
    await page.mouse.move(100, (row?.y ?? 0) + 10);
    await page.mouse.wheel(80, 0);
    await page.waitForTimeout(100); // scrolling a row sideways must not move the bar
    expect((await bar.boundingBox())?.y).toBe(20 - height);
    await page.keyboard.press('Shift'); // a key press makes the browser show the focus
    await bar.getByRole('button').first().focus();
    // The focus brings the whole bar back while the page is at 130. Scrolling on to 160 therefore
    // moves it by 30, to -30.
    await until('the bar with the focus', async () => (await bar.boundingBox())?.y === 0);
    // The focused bar scrolls with the page. If it were fixed, the page would jump when a tap removes the focus.
    await topAfter(160, -30);
    await topAfter(0, 0);
  });
});

test('neither the player nor the sticky header covers the focused element', async ({ app }) => {
  const stations = await app.service.records<{ _id: string; name: string }>('stations');
  const own = stations.find(({ name }) => name === 'Aperitivo Hour');
  const page = await app.open(`/station/${own?._id}/edit`, { user: 'brand-admin' });
  await page.getByLabel('Title').focus();
  // Goes forward and then back, because elements enter from below with Tab, where the player is,
  // and from above with Shift+Tab, where the header is.
  for (const key of [...Array<string>(30).fill('Tab'), ...Array<string>(20).fill('Shift+Tab')]) {
    await page.keyboard.press(key);
    const covering = await page.evaluate(() => {
      const focused = document.activeElement as HTMLElement;
      const { x, y, width, height } = focused.getBoundingClientRect();
      const top = document.elementFromPoint(x + width / 2, y + height / 2);
      // Gives the class of the covering bar, so that a failure names it. A focused element inside
      // one of the bars would be reported as well, so the 50 key presses must stay outside them.
      return top?.closest('.admin-player, .page-header-bar')?.className ?? '';
    });
    expect(covering).toBe('');
  }
});

describe('the assistant', () => {
  // Defines the element that the assistant's panel contains. Its shadow root is open, so
  // Playwright's locators can find the greeting and the text field in it.
  const WIDGET = `customElements.define('elevenlabs-convai', class extends HTMLElement {
    connectedCallback() {
      this.attachShadow({ mode: 'open' }).innerHTML = '<div class="overlay"><div class="sheet">Hello <textarea aria-label="Message"></textarea></div></div>';
    }
  })`;
  const settings = JSON.stringify({
    ELEVENLABS_AGENT_ID: 'agent_of_the_test',
    ASSISTANT_SCRIPT_URL: 'https://widget.example/embed.js',
    ASSISTANT_SCRIPT_HASH: `sha256-${createHash('sha256').update(WIDGET).digest('base64')}`,
  });

  test('is loaded only if its script has the expected hash, and only once', async ({ app }) => {
    // The build's Content-Security-Policy doesn't allow the widget, whose URL is only set in this test.
    const page = await app.open('/login', { bypassCSP: true });
    // The route reads this variable at each request. Its first value doesn't match the hash, and
    // the test assigns the matching script later.
    let script = 'alert("another script")';
    let loads = 0;
    await page.route('https://widget.example/**', route => {
      loads += 1;
      // A browser can check the integrity of a script from another origin only if the response
      // allows the access with this CORS header.
      return route.fulfill({
        body: script,
        headers: { 'Content-Type': 'text/javascript', 'Access-Control-Allow-Origin': '*' },
      });
    });
    await page.addInitScript(text => {
      // Runs before the page's own scripts, when the settings block isn't parsed yet. The observer
      // waits for the block and adds the test's values, which win over equal keys.
      new MutationObserver((_, observer) => {
        const block = document.getElementById('settings');
        if (!block) return;
        observer.disconnect();
        block.textContent = JSON.stringify({ ...JSON.parse(block.textContent ?? ''), ...JSON.parse(text) });
      }).observe(document, { childList: true, subtree: true });
    }, settings);
    const session = JSON.stringify(await app.service.session('location'));
    await page.evaluate(token => localStorage.setItem('token', token), session);
    // Starts the application anew. Only now do the init script and the stored session take effect,
    // as both were added after the first page had loaded.
    await page.goto(app.service.origin);

    const section = page.locator('#ai-assistant-section');
    const open = async () => {
      await openUserMenu(app);
      await page.getByRole('menuitem', { name: 'Support' }).press('ArrowRight');
      await page.getByRole('menuitem', { name: 'AI Assistant' }).press('Enter');
      await section.waitFor();
      // The submenu must be gone before the panel is used, or it could still lie over it.
      await page.getByText('Help Center').waitFor({ state: 'hidden', timeout: 5_000 });
    };
    const close = async () => {
      await section.getByRole('button', { name: 'Close' }).click();
      await becomes(app, 'details-section', 0);
    };

    // The browser logs the refused script as an error, which is expected here.
    app.expect(/integrity/);
    await open();
    await section.getByRole('alert').waitFor();
    await close();

    script = WIDGET;
    // After a refused script, opening the assistant again requests it again, and now gets the one
    // with the expected hash.
    await open();
    await section.getByText('Hello').waitFor();
    await section.getByRole('status').waitFor({ state: 'detached' });
    const variables = await section.locator('elevenlabs-convai').getAttribute('dynamic-variables');
    expect(JSON.parse(variables ?? '')).toMatchObject({ role: 'location', company_name: 'Café Velmira' });
    // None of these keys may control the player.
    const field = section.getByRole('textbox');
    // Sends real key events one by one, which `fill` wouldn't do. Outside the shadow root, their
    // target appears to be the custom element, not a text field, so a shortcut could mistake the
    // spaces and letters for its own.
    await field.pressSequentially('Some more music');
    expect(await field.inputValue()).toBe('Some more music');
    await close();
    await open();
    await section.getByText('Hello').waitFor();
    // One request for the refused script and one for the right one. The third opening uses what is
    // already loaded.
    expect(loads).toBe(2);
  });
});
