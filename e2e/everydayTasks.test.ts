import { expect } from 'vitest';
import { testAlsoSparse, until, type App } from './harness';

const readNames = async ({ service }: App, collection: string) =>
  (await service.records<{ name: string }>(collection)).map(({ name }) => name);

testAlsoSparse('a liked track is still current and liked after a reload', async ({ app }) => {
  const page = await app.open('/', { user: 'location' });
  await page.getByRole('button', { name: 'Play Green Aisles' }).first().dispatchEvent('click');
  const player = page.locator('#playing-bar');
  await player.getByRole('button', { name: 'Pause', exact: true }).waitFor();
  const readTitle = async () => (await page.title()).split(' | ')[0] ?? '';
  const first = await readTitle();
  await player.getByRole('button', { name: 'Next' }).click();
  const title = await until('the next song', async () => (await readTitle()) !== first && readTitle());
  await player.getByRole('button', { name: 'Add to Liked Songs' }).click();
  await player.getByRole('button', { name: 'Remove from Liked Songs' }).waitFor();

  await page.waitForTimeout(1000); // for a second, the service may return the zone's previous track
  await page.reload();
  await player.getByText(title, { exact: true }).first().waitFor();
  await player.getByRole('button', { name: 'Remove from Liked Songs' }).waitFor();
});

testAlsoSparse('creates, fills, renames, shares and deletes a playlist', async ({ app }) => {
  const page = await app.open('/create?type=playlists', { user: 'brand-admin' });
  await page.getByRole('button', { name: 'Create a playlist' }).last().click();
  await page.waitForURL('**/playlist/*');
  const recommended = page.locator('.playlist-additions .song-row').first();
  const title = (await recommended.locator('.song-title').textContent()) ?? '';
  await recommended.getByRole('button', { name: 'Add', exact: true }).click();
  const song = page.locator('.playlist-tracks .song-title', { hasText: title });
  await song.waitFor();

  const choose = async (entry: string) => {
    await page
      .getByRole('button', { name: /^More options for/ })
      .first()
      .click();
    await page.getByRole('menuitem', { name: entry }).click();
  };
  await choose('Edit details');
  const details = page.getByRole('dialog', { name: 'Edit details' });
  await details.getByRole('textbox').first().fill('Rain on the Terrace');
  await details.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('heading', { name: 'Rain on the Terrace' }).waitFor();
  await choose('Share to locations');
  const harbour = page.getByRole('checkbox', { name: /^Velmira Harbour/ });
  await harbour.check();
  await page.getByRole('button', { name: 'Save' }).click();
  await harbour.waitFor({ state: 'detached' });

  await page.reload();
  await page.getByRole('heading', { name: 'Rain on the Terrace' }).waitFor();
  await song.waitFor();
  await choose('Share to locations');
  await until('the tick', () => harbour.isChecked());
  await page.getByRole('button', { name: 'Cancel' }).click();
  await choose('Delete playlist');
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await page.getByRole('heading', { name: 'Rain on the Terrace' }).waitFor({ state: 'detached' });
  expect(await readNames(app, 'playlists')).not.toContain('Rain on the Terrace');
});

testAlsoSparse('creates a schedule, adds a slot and deletes the schedule', async ({ app }) => {
  const page = await app.open('/create?type=schedule', { user: 'location' });
  await page.getByRole('button', { name: 'Create a schedule' }).last().click();
  await page.waitForURL('**/schedule/*');
  const wednesday = page.locator('.schedule-column').nth(2);
  await wednesday.click({ position: { x: 30, y: 980 } });
  await page.getByRole('combobox', { name: 'Music source' }).fill('Green Aisles');
  await page.keyboard.press('Enter');
  await page.getByRole('button', { name: 'Save' }).click();
  const slot = wednesday.locator('.schedule-tile', { hasText: 'Green Aisles10:00 - 10:30' });
  await slot.waitFor();
  await page.waitForTimeout(1000); // for a second, the service's responses may lack the new slot
  await page.reload();
  await slot.waitFor();
  await page
    .getByRole('button', { name: /^More options for/ })
    .first()
    .click();
  await page.getByRole('menuitem', { name: 'Delete schedule' }).click();
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await slot.waitFor({ state: 'detached' });
  expect(await readNames(app, 'schedules')).not.toContain('My Schedule');
});
