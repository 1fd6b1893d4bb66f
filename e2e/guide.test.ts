/*
 * Checks how new users are led through the application: the product tour, the guide with its
 * steps, and the tours for zones and devices. The tests work through the keyboard and visible
 * texts, and control the order of events, since tours must neither repeat nor get in the way of
 * dialogs. Where a tour is wanted, `hasTours` keeps the harness from marking it as finished.
 */
import { expect } from 'vitest';
import { test, until } from './harness';

test('the tour opens once for a new user, and then the guide shows the next step', async ({ app }) => {
  const page = await app.open('/', { user: 'new', hasTours: true });
  const tour = page.locator('.product-tour .ant-tour-section');
  await tour.getByText('Welcome to Orvalia!').waitFor();
  await page.keyboard.press('Enter');
  await tour.locator(':focus[aria-description^="Navigate with ease"]').waitFor();
  await app.checkAccessibility();
  await page.keyboard.press('Escape');
  // The reload below could cancel a request that is still running. The tour would then open again,
  // so a successful response has to be on record first.
  await until('the stored end of the tour', async () =>
    (await app.service.requests(/POST \/user\/settings/)).some(({ status }) => status < 300),
  );
  await page.reload();
  await page.getByRole('button', { name: 'Continue' }).click();
  await page.getByRole('button', { name: 'Options for Set up your account' }).press('Enter');
  await page.getByRole('menuitem', { name: 'Skip this step' }).press('Enter');
  await page
    .getByRole('listitem')
    .filter({ hasText: 'Next step' })
    .getByText('Play your first music')
    .waitFor();
  // After a step was skipped, the focus is on the next one, because the user may want to skip that, too.
  await page.locator(':focus[aria-label="Options for Play your first music"]').waitFor();
  // Checked only after the guide has been used, when a repeated tour would have had time to open.
  expect(await tour.count()).toBe(0);
});

test('music that was started in the guide can be paused there', async ({ app }) => {
  const page = await app.open('/guide', { user: 'new' });
  await page.getByRole('button', { name: 'Create with AI' }).click();
  await page.getByPlaceholder('What is your station about?').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Getting started' }).click();
  const pause = page.getByRole('button', { name: 'Pause', exact: true });
  await page.getByRole('button', { name: 'Play now' }).click();
  await pause.click();
  // The button is found by its name, so it counts as gone once it no longer says "Pause".
  await pause.waitFor({ state: 'detached' });
  await app.checkAccessibility();
});

test('the tours for zones and devices open one after another', async ({ app }) => {
  const page = await app.open('/', { user: 'location', hasTours: true });
  const zonesTour = page.getByText('Want to play somewhere else?');
  await zonesTour.waitFor();
  await app.checkAccessibility();
  await page.locator('#zones-button').click();
  await zonesTour.waitFor({ state: 'detached' });
  await page.locator('#zones-button').click();
  await page.locator('#zones-list-container').getByRole('button', { name: 'Terrace' }).click();
  // The next tour waits until the dialog is closed. Without the dialog, it would appear within the 700 ms below.
  await page.locator('#spotify-import-nav-button').dispatchEvent('click');
  await page.getByRole('dialog').waitFor();
  await page.waitForTimeout(700);
  expect(await page.locator('.remote-device-tour').count()).toBe(0);
  await page.keyboard.press('Escape');
  await page.getByText('Playing on a streaming device').waitFor();
  // Other buttons may have the same name, such as the player's. The tour's comes last in the
  // document.
  await page.getByRole('button', { name: 'Next', exact: true }).last().click();
  await page.getByRole('button', { name: 'Got it' }).click();
  await until('the end of the tour', async () => (await page.locator('.remote-device-tour').count()) === 0);
});

test('the zones tour closes when the user is asked for a billing address', async ({ app }) => {
  // `hold` keeps back the response until it is released under the same name. The tour can thus
  // open before the page learns that a billing address is needed.
  await app.rule({ path: '/billing/subscription-level', body: { level: 'location' }, hold: 'level' });
  await app.rule({ path: '/billing/billing-address', body: {} });
  const page = await app.open('/', { user: 'location-admin', hasTours: true });
  const tour = page.getByText('Want to play somewhere else?');
  await tour.waitFor();
  // Comes after the tour is visible, so the request for the address meets an open tour.
  await app.service.control('POST', '/release', { hold: 'level' });
  await page.getByRole('button', { name: 'Update billing address' }).waitFor();
  await tour.waitFor({ state: 'detached' });
});
