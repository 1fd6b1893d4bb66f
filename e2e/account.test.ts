/*
 * Follows two signed-in journeys: buying and then cancelling a plan, and saving settings while
 * music plays. Each step acts on the page and then waits for a text or control that shows the step
 * has been done, so a wait must stay ahead of the action that follows it. Accessibility is checked
 * between the steps, on the state just reached.
 */
import { expect } from 'vitest';
import { testAlsoSparse } from './harness';

testAlsoSparse('buys the plan that was selected before the sign-in, and can cancel it', async ({ app }) => {
  const page = await app.open('/pricing?plan_id=summit-eur-1-year', { user: 'new' });
  const checkout = page.frameLocator('iframe[title=Checkout]');
  await checkout.getByRole('button', { name: 'Pay' }).click();
  await checkout.getByText('Your plan is active').waitFor();
  await app.checkAccessibility();
  // An empty query shows that plan_id has left the address once the plan is active.
  expect(new URL(page.url()).search).toBe('');
  await page.getByRole('button', { name: 'Close' }).click();
  await page.locator('#main-content').waitFor();

  await page.goto(`${app.service.origin}/account?tab=subscription`);
  await page.getByText('(Summit)').waitFor();
  await app.checkAccessibility();
  await page.getByRole('button', { name: 'Manage subscription' }).click();
  const portal = page.frameLocator('iframe[title="ChargeBee Portal"]');
  await portal.getByRole('button', { name: 'Cancel subscription' }).click();
  await portal.getByText('cancelled').waitFor();
});

testAlsoSparse('the music continues while the user saves account settings', async ({ app }) => {
  const page = await app.open('/', { user: 'location' });
  // A dispatched event skips Playwright's checks for visibility and position, so the button needs
  // no hover first.
  await page.getByRole('button', { name: 'Play Green Aisles' }).first().dispatchEvent('click');
  const pause = page.locator('#playing-bar').getByRole('button', { name: 'Pause' });
  await pause.waitFor();
  await page.getByRole('button', { name: 'Open account menu' }).click();
  await page.getByRole('menuitem', { name: 'Account' }).first().click();
  await page.getByLabel('Company name').fill('Velmira Quay');
  await page.getByRole('radio', { name: 'Hotel' }).click();
  await app.checkAccessibility();
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('heading', { name: 'Velmira Quay' }).waitFor();
  const stations = page.getByRole('dialog', { name: 'Recommendations for me' });
  await stations.getByRole('button', { name: 'Add to Your Library' }).first().click();
  await page.getByText('Added to Your Library').waitFor();
  await page.keyboard.press('Escape');
  await page.goBack();
  // The locator is looked up again after the way back, so it needs a Pause button that is in the
  // bar now.
  await pause.waitFor();
});
