/*
 * Checks the mini player in its two forms: a picture-in-picture window in the browser and a second
 * window of the desktop application. Both tests start a station in the main window, open the mini
 * player from there and use its buttons. They then read the effect in the main page, where the
 * audio elements are, or in the service's requests. Finally they check that the window closes, by
 * the button that opened it or by its own.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { test as desktopTest } from './desktop';
import { test, until } from './harness';
import { pressUnderPointer } from './press';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/**
 * Returns only once the playing bar offers Pause, because the tests go on to read the title of the
 * current track.
 */
async function playStation(page: Page) {
  await pressUnderPointer(button(page, 'Play Green Aisles').first());
  await page.locator('.playing-bar-center').getByRole('button', { name: 'Pause' }).waitFor();
}

/**
 * Counts the audio elements in the document that are not paused, so 0 means silence whatever the
 * buttons show.
 */
const soundingCount = (page: Page) =>
  page.evaluate(() => [...document.querySelectorAll('audio')].filter(({ paused }) => !paused).length);

test('the picture-in-picture window controls the music, also on pages without a player', async ({ app }) => {
  const page = await app.open('/', { user: 'location' });
  await playStation(page);
  // Starts to wait before the click, because the window could otherwise open before anyone listens
  // for it.
  const opening = page.context().waitForEvent('page');
  await button(page, 'Open mini player').click();
  const mini = await opening;
  const title = await mini.locator('.mp-title').innerText();
  expect(await page.evaluate(() => documentPictureInPicture.window.document.title)).toContain(`${title} - `);
  // A new picture-in-picture document starts without any styles. The weight of 600 shows that the
  // application's styles have reached it.
  expect(await mini.locator('.mp-title').evaluate(element => getComputedStyle(element).fontWeight)).toBe(
    '600',
  );

  await mini.setViewportSize({ width: 250, height: 400 });
  // The track that plays may already be liked.
  const like = mini.getByRole('button', { name: /Liked Songs$/ });
  const name = await like.getAttribute('aria-label');
  await like.click();
  // Waits for any change of the label, because the click adds or removes the track depending on
  // its state before.
  await until('the other button', async () => (await like.getAttribute('aria-label')) !== name);
  for (const [width, height, layout] of [
    [250, 300, 'mp-root mp-root--medium'],
    [250, 200, 'mp-root mp-root--tiny'],
    [450, 200, 'mp-root mp-root--tiny mp-root--tiny-wide'],
  ] as const) {
    await mini.setViewportSize({ width, height });
    // Compares the whole class attribute, so a class left over from the previous size makes the
    // test fail too.
    await until(layout, async () => (await mini.locator('main').getAttribute('class')) === layout);
    await expect.poll(() => button(mini, 'Previous').isVisible()).toBe(height === 300);
    // Only 250 by 200 adds up to 450, so the slider must be hidden there. It must be visible at
    // 250 by 300 (550) and at 450 by 200 (650).
    await expect
      .poll(() => mini.getByRole('slider', { name: 'Playback progress' }).isVisible())
      .toBe(height + width !== 450);
  }

  // Opens a page without a player.
  await page.evaluate(() => {
    // Changes the address without loading a new document, which would end the music and the
    // window. Because pushState fires no event itself, the popstate event tells the application
    // about the new address.
    history.pushState(null, '', '/account');
    dispatchEvent(new PopStateEvent('popstate'));
  });
  await button(page, 'Open mini player').waitFor({ state: 'detached' });
  await button(mini, 'Pause').click();
  await button(mini, 'Play').waitFor();
  expect(await soundingCount(page)).toBe(0);

  await page.goBack();
  // The window is still open, so this time the button closes it.
  await button(page, 'Open mini player').click();
  await until('the end of the window', async () => mini.isClosed());
});

desktopTest(
  'the mini player of the desktop application shows and controls the music of the main window',
  async ({ desktop }) => {
    const app = await desktop.start({ user: 'location' });
    const page = await app.page();
    await playStation(page);
    await button(page, 'Open mini player').click();
    const mini = await app.page('mini');
    const title = await mini.locator('.mp-title').innerText();
    await page.locator('.playing-bar-desktop').getByText(title).waitFor();

    const readVolume = () => page.getByRole('slider', { name: 'Volume' }).getAttribute('aria-valuenow');
    // Keeps the volume from before, so that Unmute can be checked without assuming a certain start
    // value.
    const before = await readVolume();
    await button(mini, 'Mute').click();
    await until('silence', async () => (await readVolume()) === '0');
    await button(mini, 'Unmute').click();
    await until('the old volume', async () => (await readVolume()) === before);

    await mini.getByRole('slider', { name: 'Playback progress' }).fill('60');
    await until('the place', () =>
      page.evaluate(() =>
        [...document.querySelectorAll('audio')].some(({ currentTime }) => currentTime >= 60),
      ),
    );
    await button(mini, 'Add to banned songs').click();
    await until('the ban', async () => (await desktop.service.requests(/^PUT \/banned/)).length === 1);
    await button(mini, 'Pause').click();
    await button(page, 'Play').first().waitFor();

    const choose = (name: string) => page.locator('.zones-panel-zone').getByRole('button', { name }).click();
    // The device of this zone takes no commands.
    await choose('Coffee bar');
    // The button has to stay visible but disabled, while the sliders disappear altogether.
    await mini.locator('[aria-label="Pause"][aria-disabled="true"]').waitFor();
    expect(await mini.getByRole('slider').count()).toBe(0);
    await button(page, 'Switch zone').click();
    await choose('Shop floor');

    const users = await desktop.service.records<{ id: string; role: string }>('users');
    const user = users.find(({ role }) => role === 'location');
    await desktop.service.change('users', user?.id ?? '', { language: 'de' });
    // The main window learns of the new language through this event. The German label on the next
    // button then shows that it was passed on to the mini player.
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await button(mini, 'Schließen').click();
    await until('the end of the window', async () => mini.isClosed());
    // The button in the main window must notice that the mini player was closed from inside, and
    // no longer count as pressed.
    await page.getByRole('button', { name: 'Mini-Player öffnen', pressed: false }).waitFor();
  },
);
