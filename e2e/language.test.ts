/*
 * Checks how the application loads, switches and applies its languages. The tests choose a
 * language in the header of the login page, or change the user's language in the service behind
 * the open page's back. They then look at requests, warnings, the document's language and the
 * names that assistive technology gets.
 */
import { expect } from 'vitest';
import { test, until, type App } from './harness';

/**
 * Waits until the grid is gone, so that the next call opens it again instead of meeting the old
 * one.
 */
async function choose({ page }: App, name: string) {
  await page.locator('.login-header-language').click();
  await page.locator('.language-grid button', { hasText: name }).click();
  await page.locator('.language-grid').waitFor({ state: 'detached' });
}

test('loads the texts of a language only once, and retries after an error', async ({ app }) => {
  const page = await app.open('/login', { locale: 'en-US' });
  const files: string[] = [];
  const warnings: string[] = [];
  page.on('request', request => /swedishTexts/.test(request.url()) && files.push(request.url()));
  page.on('console', message => message.type() === 'warning' && warnings.push(message.text()));

  // Makes the first load fail. The page must report this once and must not remember the failure as
  // a finished load.
  await page.route(/swedishTexts/, route => route.abort());
  await choose(app, 'Svenska');
  await until('the warning', async () => warnings.length > 0);
  expect(warnings).toEqual([expect.stringMatching(/^Failed to load language resources for "sv":/)]);

  await page.unroute(/swedishTexts/);
  // The aborted request was counted too. After this reset, choosing Swedish twice with English in
  // between may add one request only.
  files.length = 0;
  for (const name of ['Svenska', 'English', 'Svenska']) await choose(app, name);
  await until('the texts', async () => files.length > 0);
  await until('the page in Swedish', () => page.evaluate(() => document.documentElement.lang === 'sv'));
  expect(files).toHaveLength(1);
  expect(warnings).toHaveLength(1);
});

test('shows the language that was selected on another computer, but keeps the names of playlists', async ({
  app,
}) => {
  const [playlist] = await app.service.records<{ id: string; name: string; ownerId: string }>('playlists');
  const page = await app.open(`/playlist/${playlist?.id}`, { user: 'location' });
  const title = `${playlist?.name} | Orvalia Web App`;
  await until('its title', async () => (await page.title()) === title);
  await app.service.change('users', playlist?.ownerId ?? '', { language: 'de' });
  // Nothing tells the open page about the change in the service. This event makes it look again,
  // as when the user returns to the tab.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await page.getByRole('button', { name: 'Lieblingssongs, Playlist' }).waitFor();
  // The German button shows that the interface has switched by now, so this would catch a playlist
  // name that was translated with it.
  expect(await page.title()).toBe(title);
});

test("screen readers don't announce the English names of Ant Design's icons", async ({ app }) => {
  const page = await app.open('/locations/history', { user: 'location' });
  // Finds the icon by its class first. Without this wait, the count of 0 would also hold on a page
  // that has not drawn its icons yet.
  await page.locator('.anticon-close-circle').first().waitFor();
  expect(await page.getByRole('img', { name: 'close-circle' }).count()).toBe(0);
});
