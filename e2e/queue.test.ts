/*
 * Tests the queue panel with the mouse, the keyboard and without a network. Small helpers look up
 * buttons, rows and titles on the current page at each call, so they follow the list as it
 * changes. Tests that need known tracks call `queueSongs` before `openQueue`, since its rules have
 * to be in place when the page asks for tracks. The others use what the service is seeded with.
 */
import { describe, expect } from 'vitest';
import { test, until, type App } from './harness';

const button = ({ page }: App, name: string) => page.getByRole('button', { name, exact: true });
/**
 * Finds only rows that are in the document, which for a long list are fewer than the queue holds.
 */
const rows = ({ page }: App) => page.locator('.queue-list [data-track-row-index]');
const titles = ({ page }: App) => page.locator('.queue-list .song-title').allTextContents();
const playingTitle = ({ page }: App) => page.locator('.playing-container-title').first().textContent();

/** Makes the zone's station return this many tracks: "Song 0", "Song 1", … */
async function queueSongs(app: App, count: number) {
  // Serves as a template, so that the made-up songs have the fields of a real track.
  const [track] = await app.service.records('tracks');
  // The template is spread first, so that the ids and the title after it win. Each song needs an
  // id of its own.
  const songs = Array.from({ length: count }, (_, at) => ({
    ...track,
    _id: `song-${at}`,
    id: `song-${at}`,
    title: `Song ${at}`,
  }));
  await app.rule({ path: '/next', body: songs });
  // The service has no records for ids such as "song-3", so each lookup of a single track gets the
  // template.
  await app.rule({ path: '/track/:id', body: track });
}

async function openQueue(app: App) {
  await app.open('/', { user: 'location' });
  await button(app, 'Queue').click();
  await rows(app).first().waitFor();
}

describe('the queue', () => {
  test('can be sorted by dragging', async ({ app }) => {
    await queueSongs(app, 80);
    await openQueue(app);
    const { mouse } = app.page;
    await rows(app)
      .nth(2)
      .hover({ position: { x: 150, y: 30 } });
    await mouse.down();
    // Passes over the row between, so that the page sees the drag on its way and not only at its
    // end.
    await rows(app)
      .nth(1)
      .hover({ position: { x: 150, y: 30 } });
    // Five pixels below the upper edge of the first row, the track is dropped in front of it.
    await rows(app)
      .nth(0)
      .hover({ position: { x: 150, y: 5 } });
    await mouse.up();
    expect((await titles(app)).slice(0, 4)).toEqual(['Song 2', 'Song 0', 'Song 1', 'Song 3']);
    // With 80 tracks, every row is rendered. The test with 81 tracks below expects fewer than 40
    // rows, so the two tests fix the limit together.
    await expect.poll(() => rows(app).count()).toBe(80);
  });

  test('plays a track after a double click on its play button', async ({ app }) => {
    await queueSongs(app, 10);
    await openQueue(app);
    await rows(app).nth(2).hover();
    await button(app, 'Play Song 2').dblclick();
    // Songs 0 and 1 were skipped and Song 2 is playing, so the queue starts with Song 3.
    await until('the rest', async () => (await titles(app))[0] === 'Song 3');
    // If the second click had started another track, its title would be here.
    expect(await playingTitle(app)).toBe('Song 2');
  });

  test('renders only a part of a long list, which still works with the keyboard', async ({ app }) => {
    await queueSongs(app, 81);
    await openQueue(app);
    await expect.poll(() => rows(app).count()).toBeLessThan(40);
    await rows(app).first().click();
    // The first row is selected already, so this must not move the selection. The 30 presses below
    // then lead from Song 0 to Song 30.
    await app.page.keyboard.press('ArrowUp');
    for (let presses = 0; presses < 30; presses++) await app.page.keyboard.press('ArrowDown');
    await app.page.locator('.selected', { hasText: 'Song 30' }).waitFor();
    await app.page.keyboard.press('Enter');
    await until('the song', async () => (await playingTitle(app)) === 'Song 30');
    await until('the rest', async () => (await titles(app))[0] === 'Song 31');
  });

  test('focuses the next track after one was removed with the keyboard', async ({ app }) => {
    await queueSongs(app, 20);
    await openQueue(app);
    await button(app, 'Play Song 1').focus();
    // Tab leads from the play button to the menu button of the same row, which Enter then opens.
    await app.page.keyboard.press('Tab');
    await app.page.keyboard.press('Enter');
    await app.page.getByRole('menuitem', { name: 'Remove from queue' }).press('Enter');
    // The focus has to be on the same kind of button in the row that moved up. Otherwise, a
    // keyboard user would have to start over.
    await app.page.locator(':focus[aria-label="More options for Song 2"]').waitFor();
  });

  test('removes all selected tracks together', async ({ app }) => {
    // With fewer than ten tracks, the queue would be refilled.
    await queueSongs(app, 20);
    await openQueue(app);
    await rows(app).nth(1).click();
    // Extends the selection from row 1 to row 4, which makes four tracks: Songs 1 to 4.
    await rows(app)
      .nth(4)
      .click({ modifiers: ['Shift'] });
    // Opens the menu on a row inside the selection, so that the entry applies to all four.
    await rows(app).nth(3).click({ button: 'right' });
    await app.page.getByRole('menuitem', { name: 'Remove from queue' }).click();
    await until('four fewer', async () => (await rows(app).count()) === 16);
    expect((await titles(app)).slice(0, 2)).toEqual(['Song 0', 'Song 5']);
  });

  test('does not react to Enter while a button has the focus', async ({ app }) => {
    await openQueue(app);
    const before = await playingTitle(app);
    // Selects a track, which Enter would play if the queue handled the key despite the focused
    // button.
    await rows(app).nth(2).click();
    await button(app, 'Mute').focus();
    await app.page.keyboard.press('Enter');
    await button(app, 'Unmute').waitFor();
    await rows(app).nth(2).click({ button: 'right' });
    await app.page.getByRole('menuitem', { name: 'Report track' }).click();
    const dialog = app.page.getByRole('dialog', { name: 'Report track' });
    // Waits until the field can be used, so that the accessibility check sees the finished dialog.
    await dialog.getByRole('combobox', { name: 'Type', disabled: false }).waitFor();
    await app.checkAccessibility();
    await dialog.getByRole('button', { name: 'Cancel' }).press('Enter');
    await dialog.waitFor({ state: 'hidden' });
    expect(await playingTitle(app)).toBe(before);
  });

  test('only offers menu entries that work offline', async ({ app }) => {
    await openQueue(app);
    // Requests that are pending when the network is lost log this error.
    app.expect(/The service gave no answer/);
    await app.page.context().setOffline(true);
    await rows(app).first().click({ button: 'right' });
    const entries = app.page.getByRole('menuitem');
    await entries.first().waitFor();
    // Polls, because the menu may still change after its first entry is visible.
    await expect.poll(() => entries.allTextContents()).toEqual(['Remove from queue']);
    await app.page.context().setOffline(false);
  });

  test('plays a track from the history, and then continues', async ({ app }) => {
    await openQueue(app);
    await button(app, 'Next').click();
    // Paper Ferries is playing at the start. Another title means that the skip has worked and that
    // there is a track to go back to.
    await until('a history', async () => (await playingTitle(app)) !== 'Paper Ferries');
    const upcoming = await titles(app);
    // Scrolls the queue down, so that the check for a scroll position of 0 at the end means
    // something.
    await rows(app).last().scrollIntoViewIfNeeded();
    await app.page.getByRole('tab', { name: 'Recently played' }).click();
    await until('the history', async () => (await app.service.requests(/GET .last_played/)).length > 0);
    const old = app.page.locator('.recently-played-item').nth(1);
    const title = (await old.locator('.song-title').textContent()) ?? '';
    await old.dblclick();
    // There may be a badge in front of the title.
    await until('the old song', async () => (await playingTitle(app))?.endsWith(title));
    await app.page.getByRole('tab', { name: 'Queue' }).click();
    // The old track must not use up any upcoming ones. Only as many titles are compared as there
    // were before, since the queue may have grown.
    expect((await titles(app)).slice(0, upcoming.length)).toEqual(upcoming);
    const scrolled = app.page.locator('.queue-panel').first();
    expect(await scrolled.evaluate(panel => panel.scrollTop)).toBe(0);
  });
});
