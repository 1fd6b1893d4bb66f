/*
 * Checks how the library behaves as a full page and as a panel on phones: its state in the URL,
 * and what single and double clicks on items do. The tests start from a URL that sets view and
 * sorting, act on a row or card, and then read the new URL or the playing bar. A visible Pause
 * button there serves as the sign that music is playing.
 */
import { expect } from 'vitest';
import { test } from './harness';

test('the library page keeps its state in the URL without adding history entries', async ({ app }) => {
  const page = await app.open('/my-library?tab=stations&view=list&sort=name&dir=desc', { user: 'location' });
  await page.getByRole('heading', { name: 'Stations created by you' }).waitFor();
  // Choosing All removes the tab from the URL, which is why the search string expected below has
  // no tab parameter.
  await page.getByRole('button', { name: 'All', exact: true }).click();
  const titles = page.locator('.library-row-title');
  await expect.poll(() => titles.first().textContent()).toBe('Terrace, Late');

  // Measured after the click on the tab, so the comparison covers just the typing. Four letters
  // would add up to four entries if each change were pushed instead of replaced.
  const length = await page.evaluate(() => history.length);
  await page.getByPlaceholder('Search in your library').pressSequentially('morn');
  await expect.poll(() => titles.allTextContents()).toEqual(['Morning Counter']);
  await expect.poll(() => new URL(page.url()).search).toBe('?view=list&sort=name&dir=desc&search=morn');
  expect(await page.evaluate(() => history.length)).toBe(length);
});

test('a double click in the table opens the item and plays it, without a click on the new page', async ({
  app,
}) => {
  const page = await app.open('/my-library?view=list&sort=name', { user: 'location' });
  const title = page.getByRole('button', { name: 'Fresh Produce', exact: true });
  await title.waitFor();
  // A double click normally sends two click events. The listener notes the path at each one that
  // reaches the body, so a second entry would mean that the new page was clicked as well. The list
  // lives on the window, so it would also be lost if the page were loaded anew.
  await page.evaluate(() => {
    const clicks: string[] = [];
    document.body.addEventListener('click', () => clicks.push(location.pathname));
    Object.assign(window, { clicks });
  });
  await title.dblclick();
  await page.waitForURL('**/station/*');
  await page.locator('#playing-bar').getByRole('button', { name: 'Pause', exact: true }).waitFor();
  expect(await page.evaluate(() => (window as unknown as { clicks: string[] }).clicks)).toHaveLength(1);
});

test('on phones the library closes when the user opens an item', async ({ app }) => {
  const page = await app.open('/', { user: 'location', width: 390 });
  await page.locator('.mobile-menu').getByRole('button', { name: 'Your Library' }).click();
  const panel = page.locator('#your-library-section');
  await panel.getByPlaceholder('Search in your library').fill('week');
  await panel.getByRole('button', { name: /^Shop Week/ }).click();
  await page.waitForURL('**/schedule/*');
  // The panel has to leave the document, not just be covered by the schedule's page.
  await panel.waitFor({ state: 'detached' });
});

test('after a click on Play, a click on the title of the card opens the item without stopping the music', async ({
  app,
}) => {
  const page = await app.open('/my-library?view=grid', { user: 'location' });
  const card = page.locator('.library-page-grid > div', { hasText: 'Fresh Produce' }).first();
  await card.hover();
  await card.getByRole('button', { name: 'Play Fresh Produce' }).click();
  // The click on the title must come after playback has started, or the test could not tell
  // whether opening the item stops it.
  await card.getByRole('button', { name: 'Pause Fresh Produce' }).waitFor();
  // Presses the mouse button on the title, because that could select text instead of opening the item.
  await card.getByText('Fresh Produce').hover();
  await page.mouse.down();
  await page.mouse.up();
  await page.waitForURL('**/station/*');
  await page.locator('#playing-bar').getByRole('button', { name: 'Pause', exact: true }).waitFor();
});
