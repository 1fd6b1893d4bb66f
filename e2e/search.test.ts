/*
 * Tests searching by keyboard, on a narrow screen and through the browser history. Most steps are
 * checked by the address, since a search puts its text into the path, with spaces as %20. The
 * tests also go back or count history entries, because typing or repeating a search must not fill
 * up the history. The last one reads the request log to see what a double click starts.
 */
import { expect } from 'vitest';
import { test, testAlsoSparse, until } from './harness';

testAlsoSparse('a search works with the keyboard alone', async ({ app }) => {
  const page = await app.open('/', { user: 'location' });
  const field = page.getByRole('combobox');
  // The shortcut only works once the page has rendered, so the field has to exist before the keys
  // are pressed.
  await field.waitFor();
  await page.keyboard.press('Control+k');
  await page.keyboard.type('slow sun', { delay: 20 });
  // The arrow key needs a suggestion to go to, so the list has to be there first.
  await page.getByRole('option', { name: /^Slow Sunday/ }).waitFor();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await page.waitForURL('**/search/slow%20sun');
  await page.getByRole('heading', { name: 'Slow Sunday' }).first().waitFor();
  expect(await page.getByRole('listbox').count()).toBe(0);

  await page.goBack();
  await page.getByRole('heading', { name: 'Recently played' }).waitFor();
});

test('on phones the active chip is in view, and the search field keeps focus and text when the results open', async ({
  app,
}) => {
  const page = await app.open('/search?section=STATIONS', { user: 'location', width: 390 });
  const chip = await page.getByRole('button', { name: 'Stations', exact: true }).boundingBox();
  // The window is 390 pixels wide, so at least 70 pixels remain to the right of where the chip
  // starts.
  expect(chip?.x).toBeLessThan(320);
  const field = page.locator('.phone-search input');
  await field.click();
  // Taken before typing. The eleven typed characters may add one entry in total, not one each.
  const length = await page.evaluate(() => history.length);
  await page.keyboard.type('slow sunday', { delay: 30 });
  await page.waitForURL('**/search/slow%20sunday');
  // Opening the results while typing must neither clear the field nor lose keys, which would
  // happen if it were replaced or lost the focus.
  expect(await field.inputValue()).toBe('slow sunday');
  expect(await page.evaluate(() => history.length)).toBe(length + 1);
});

test('Back shows the previous page, and repeated searches add only one history entry', async ({ app }) => {
  const page = await app.open('/search', { user: 'location' });
  const readChip = () => page.locator('.chip.active').first().textContent();
  await page.getByRole('button', { name: 'Genres', exact: true }).click();
  await until('the genres', async () => (await readChip()) === 'Genres');
  await page.goBack();
  await until('all sections', async () => (await readChip()) === 'All');

  // Runs the same search three times. If each one added an entry, the single step back below would
  // still end at jazz.
  for (let time = 0; time < 3; time++) {
    await page.keyboard.press('Control+k');
    await page.keyboard.type('jazz');
    await page.keyboard.press('Enter');
    await page.waitForURL('**/search/jazz');
  }
  await page.goBack();
  await until('the page before', async () => page.url().endsWith('/search?section=ALL'));
});

test('a double click on the best result opens and plays it', async ({ app }) => {
  const page = await app.open('/search/slow%20sunday', { user: 'location' });
  await page.locator('.top-result').dblclick();
  await page.waitForURL('**/playlist/*');
  await page.getByRole('button', { name: 'Pause' }).first().waitFor();
  // If no such request was logged, `change` is undefined and the comparison fails.
  const [change] = await app.service.requests(/^PATCH \/zones/);
  // Takes the id from the address that the double click opened, so both clicks must have meant the
  // same playlist.
  expect(change?.body).toEqual({
    mediaToPlay: { type: 'playlist', id: new URL(page.url()).pathname.split('/').at(-1) },
  });
});
