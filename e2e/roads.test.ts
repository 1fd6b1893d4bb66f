/*
 * Follows two longer paths through the app, where a user changes something, reloads the page and
 * has to find the change again. After the reload, the page has to get its state anew, so a change
 * that was only shown but not kept fails here. Locators are looked up again at each use and
 * therefore also work on the reloaded page.
 */
import { testRoad, until } from './harness';

testRoad('a song that was skipped to and liked is still liked later', async ({ app }) => {
  const page = await app.open('/', { user: 'location' });
  // Sends the event straight to the button, which needs neither a hover nor a visible button.
  await page.getByRole('button', { name: 'Play Green Aisles' }).first().dispatchEvent('click');
  const player = page.locator('#playing-bar');
  await player.getByRole('button', { name: 'Pause', exact: true }).waitFor();
  // The page title has parts separated by " | ", and the first one is the song.
  const readTitle = async () => (await page.title()).split(' | ')[0] ?? '';
  const first = await readTitle();
  await player.getByRole('button', { name: 'Next' }).click();
  // `until` hands back the first truthy value, here the new title. An empty title counts as not
  // ready.
  const title = await until('the next song', async () => (await readTitle()) !== first && readTitle());
  await player.getByRole('button', { name: 'Add to Liked Songs' }).click();
  await player.getByRole('button', { name: 'Remove from Liked Songs' }).waitFor();

  await page.waitForTimeout(1000); // zones may tell a moment later what they play
  await page.reload();
  await player.getByText(title, { exact: true }).first().waitFor();
  await player.getByRole('button', { name: 'Remove from Liked Songs' }).waitFor();
});

testRoad('a new playlist keeps its songs and its new name', async ({ app }) => {
  const page = await app.open('/create?type=playlists', { user: 'location' });
  await page.getByRole('button', { name: 'Create a playlist' }).last().click();
  await page.waitForURL('**/playlist/*');
  const recommended = page.locator('.playlist-additions .song-row').first();
  // Has to be read before the click: once the track is added, the same locator may mean another
  // row.
  const title = (await recommended.locator('.song-title').textContent()) ?? '';
  await recommended.getByRole('button', { name: 'Add', exact: true }).click();
  const song = page.locator('.playlist-tracks .song-title', { hasText: title });
  await song.waitFor();

  await page.getByRole('button', { name: 'Edit details' }).click();
  const details = page.getByRole('dialog', { name: 'Edit details' });
  await details.getByRole('textbox').first().fill('Rain on the Terrace');
  await details.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('heading', { name: 'Rain on the Terrace' }).waitFor();
  await page.reload();
  await page.getByRole('heading', { name: 'Rain on the Terrace' }).waitFor();
  // The song was added before the playlist was renamed, so this also shows that saving the details
  // left the tracks alone.
  await song.waitFor();
});
