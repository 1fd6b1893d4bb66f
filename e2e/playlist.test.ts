/*
 * Drives the page of one seeded playlist in a browser and checks both what the page shows and what
 * reaches the local service. The tests look the playlist up by name in the records of the service
 * first, because the address of the page needs its id. Rules hold back or fail single requests,
 * and are set only after the steps that still need a normal answer.
 */
import { expect } from 'vitest';
import { test, testAlsoSparse, until } from './harness';

type Playlist = { id: string; name: string; tracks: string[] };

testAlsoSparse('a double click on a track plays it before the next tracks are requested', async ({ app }) => {
  const { service } = app;
  const list = (await service.records<Playlist>('playlists')).find(({ name }) => name === 'Terrace, Late');
  const page = await app.open(`/playlist/${list?.id}`, { user: 'location' });
  // While this answer is held back, the page can't get any next tracks. If the sound waited for
  // them, the title below would never change.
  await service.rule({ path: '/next', hold: 'more' });
  // `nth` counts from 0, so this is the fourth row, and the index sent to the service is 3.
  const row = page.locator('.song-row').nth(3);
  const title = (await row.locator('.song-title').textContent()) ?? '';
  // Marks the end of the log before the double click, so that requests from loading the page
  // aren't counted below.
  const before = (await service.requests()).at(-1)?.n;
  await row.locator('.song-title').dblclick();
  await until('its sound', async () => (await page.title()).startsWith(title));

  const readAsked = () => service.requests(/^(PATCH|GET \/next)/, before);
  const asked = await until('the question for more', async () => {
    const requests = await readAsked();
    // skip
    return requests.at(-1)?.path === '/next' && requests;
  });
  // Drops the final request for /next. A path such as "/playlists/abc" splits into "", "playlists"
  // and "abc", so part 1 names the collection.
  const changes = asked.slice(0, -1).map(({ path, body }) => [path.split('/')[1], body]);
  // As an object, the two changes may come in either order.
  expect(Object.fromEntries(changes)).toEqual({
    playlists: { index: 3 },
    zones: { mediaToPlay: { type: 'playlist', id: list?.id } },
  });
  await service.release('more');
});

test('dragging moves a track, which moves back if the request fails', async ({ app }) => {
  const { service } = app;
  // Reads the records anew on each call, so that it also shows what a drag has stored.
  const find = async () =>
    (await service.records<Playlist>('playlists')).find(({ name }) => name === 'Terrace, Late');
  const before = await find();
  const page = await app.open(`/playlist/${before?.id}`, { user: 'location' });
  const titles = () =>
    page.locator('.song-title').evaluateAll(all => all.slice(0, 3).map(each => each.textContent));
  const drag = async () => {
    const from = await page.locator('.song-row').nth(0).boundingBox();
    const to = await page.locator('.song-row').nth(2).boundingBox();
    if (!from || !to) throw new Error('No rows');
    await page.mouse.move(from.x + 250, from.y + 20);
    await page.mouse.down();
    // Ends 10 pixels above the lower edge of the third row, so that the track lands behind that
    // row. The steps give the page a series of moves.
    await page.mouse.move(to.x + 250, to.y + to.height - 10, { steps: 8 });
    await page.mouse.up();
  };
  // `evaluateAll` doesn't wait for rows, so the titles must not be read before the third one
  // exists.
  await page.locator('.song-row').nth(2).waitFor();
  const [first, second, third] = await titles();
  await drag();
  // Read once, without polling: the page has to show the new order right after the drop.
  expect(await titles()).toEqual([second, third, first]);
  await until('the new order', async () => (await find())?.tracks[2] === before?.tracks[0]);

  // Set only after the first order was stored, or the first drag would fail, too.
  await app.rule({ path: '/playlists/:id/orderTrack', status: 500 });
  app.expect(/Failed to move a track/);
  await drag();
  await page.getByText('Failed to save track order').waitFor();
  // The second drag would have led to third, first, second. The order from the first drag has to
  // come back.
  expect(await titles()).toEqual([second, third, first]);
});

test('scrolling to the recommended tracks renders the header of their table', async ({ app }) => {
  const list = (await app.service.records<Playlist>('playlists')).find(
    ({ name }) => name === 'Terrace, Late',
  );
  const page = await app.open(`/playlist/${list?.id}`, { user: 'location' });
  await page.getByRole('button', { name: 'Get more recommendations' }).scrollIntoViewIfNeeded();
  await page.locator('.playlist-additions').getByRole('columnheader', { name: 'BPM' }).waitFor();
});

test('after a track is added, the next one takes its place, and Space still controls the player', async ({
  app,
}) => {
  const list = (await app.service.records<Playlist>('playlists')).find(
    ({ name }) => name === 'Terrace, Late',
  );
  const page = await app.open(`/playlist/${list?.id}`, { user: 'location' });
  const player = page.locator('.playing-bar-desktop');
  await player.getByRole('button', { name: 'Play', exact: true }).click();
  // A locator is looked up again at each use. Once the added row is gone, this one means the row
  // that followed it.
  const added = page.locator('.playlist-additions .song-row').first();
  const name = (await added.locator('.song-row-button').getAttribute('aria-label')) ?? '';
  const add = added.getByRole('button', { name: 'Add', exact: true });
  await add.scrollIntoViewIfNeeded();
  const place = await add.boundingBox();
  await add.click();
  await page.locator('.playlist-additions').getByRole('button', { name }).waitFor({ state: 'detached' });
  // `add` is now the button of the next track. An equal box means that the list hasn't shifted
  // under the pointer.
  expect(await add.boundingBox()).toEqual(place);
  await player.getByRole('button', { name: 'Pause', exact: true }).waitFor();
  await page.waitForTimeout(100); // the focus moves after the row has been removed
  // If the focus were on a button of the list, Space would press that button and the player
  // wouldn't pause.
  await page.keyboard.press('Space');
  await player.getByRole('button', { name: 'Play', exact: true }).waitFor();
  expect(await page.locator('.playlist-additions .is-current').count()).toBe(0);
});
