/*
 * Tests the controls of the player in its forms: the bar on a desktop, the small and the large
 * player on a phone, the full-screen view, and a zone whose music comes from a device. The helpers
 * at the top find the same elements in whichever form is open. Zones and tracks are changed in the
 * service before the page opens, so that it loads them in that state. Most checks poll, because
 * the page reacts to input and answers with a delay.
 */
import { describe, expect } from 'vitest';
import { test, until, type App } from './harness';

const SHOP_FLOOR = '63f4848c00000000000001e2';
/** Devices of the café: the page can control the first one, but not the second. */
const STEERED_DEVICE = '63f669b40000000000000210';
const SILENT_DEVICE = '63f674400000000000000211';

/**
 * The name must match exactly, since "Play" would otherwise also find "Now playing view".
 */
const button = ({ page }: App, name: string) => page.getByRole('button', { name, exact: true });
const times = ({ page }: App) => page.locator('.song-progress-bar-time');
const rows = ({ page }: App) => page.locator('.queue-list [data-track-row-index]');
const playingTitle = ({ page }: App) => page.locator('.playing-container-title').first().textContent();

/** The playback position in seconds. */
const heardPosition = ({ page }: App) =>
  page.evaluate(() => document.querySelector<HTMLAudioElement>('#audio')?.currentTime ?? NaN);

describe('the progress bar', () => {
  test('seeks to whole seconds, and shows the new position while dragging', async ({ app }) => {
    await app.open('/', { user: 'location' });
    await button(app, 'Play').click();
    // Without an audio element the position is NaN, and NaN > 0 is false, so the wait goes on.
    await until('sound', async () => (await heardPosition(app)) > 0);
    const box = await app.page.locator('.song-progress-bar .volume-sider').boundingBox();
    if (!box) throw new Error('The bar has no place');
    const { mouse } = app.page;
    await mouse.move(box.x + 10, box.y);
    await mouse.down();
    // The pointer leaves the bar by 60 pixels while the button is held, so the drag has to follow
    // the pointer beyond the bar's edge.
    await mouse.move(box.x + box.width / 2, box.y - 60, { steps: 4 });
    // The middle of 127 seconds is 63.5, which is cut to 63 and shown as 1:03.
    expect(await app.page.getByRole('tooltip').textContent()).toBe('1:03');
    // Pause gets the focus before the mouse is released. Enter then stops the music right after
    // the seek, before the position can reach the next whole second.
    await button(app, 'Pause').focus();
    await mouse.up();
    await app.page.keyboard.press('Enter');
    // Half of 127 seconds.
    expect(Math.floor(await heardPosition(app))).toBe(63);
    await expect.poll(() => app.page.getByRole('tooltip').count()).toBe(0);

    const frozen = await times(app).first().textContent();
    // Longer than a second, so a clock that still ran would show another time.
    await app.page.waitForTimeout(1_200);
    expect(await times(app).first().textContent()).toBe(frozen);
  });

  test('does not react to the keys that change the volume', async ({ app }) => {
    await app.open('/', { user: 'location' });
    const volume = app.page.getByRole('slider', { name: 'Volume' });
    await volume.focus();
    await app.page.keyboard.press('ArrowRight');
    await expect.poll(() => volume.getAttribute('aria-valuenow')).toBe('52');
    // The key belongs to the volume alone. If the progress bar reacted too, the position would
    // leave zero.
    expect(await heardPosition(app)).toBe(0);
  });
});

test('no button moves when the track changes', async ({ app }) => {
  const [first, second] = await app.service.records<{ id: string }>('tracks');
  // The two tracks are opposites: a tiny title without the explicit mark, and a very long one with
  // it. Anything that gives way to the text would move between them.
  for (const track of [first, second]) {
    const isLong = track === second;
    const title = isLong ? 'A title that goes on and on until the very last ferry has left' : 'Go';
    if (track) await app.service.change('tracks', track.id, { title, isExplicit: isLong });
  }
  await app.open('/', { user: 'location' });
  // The rectangles are turned into plain objects, because their values would otherwise not survive
  // the way from the page to the test.
  const places = () =>
    app.page
      .locator('.playing-bar-desktop :is(button:not(.playing-source), [role=slider])')
      .evaluateAll(elements => elements.map(element => element.getBoundingClientRect().toJSON()));
  await button(app, 'Next').waitFor();
  const before = await places();
  await button(app, 'Next').click();
  await until('another track', async () => (await playingTitle(app)) !== 'Paper Ferries');
  expect(await places()).toEqual(before);
});

// The widths 768 and 769 lie on both sides of the border between the phone's player and the
// desktop's bar.
test.for([320, 768, 769])(
  "all buttons are visible and don't overlap in a window of %i px",
  async (width, { app }) => {
    await app.open('/', { user: 'location', width, height: 640 });
    const isPhone = width <= 768;
    // A phone first shows the small player, and a click on its title opens the large one that is
    // measured here.
    if (isPhone) await app.page.locator('.mobile-player').getByText('Paper Ferries').click();
    const player = app.page.locator(isPhone ? '.mobile-fullscreen-player' : '.playing-bar-desktop');
    await player.waitFor();
    // Boxes that are measured during the entrance would be in the wrong place. A player without
    // animations passes at once, since every is true for an empty list.
    await until('the end of the entrance', () =>
      player.evaluate(element => element.getAnimations().every(({ playState }) => playState === 'finished')),
    );
    for (const name of ['Previous', 'Play', 'Next', 'Mute', 'Queue', 'Crossfade', 'Add to Liked Songs']) {
      const box = await player.getByRole('button', { name, exact: true }).boundingBox();
      // A button without a box has no x, and undefined fails this comparison, so hidden buttons
      // are found as well. The name in the message tells which one it was.
      expect(box?.x, name).toBeGreaterThanOrEqual(0);
      expect((box?.x ?? 0) + (box?.width ?? 0), name).toBeLessThanOrEqual(width);
    }
    const overlaps = await player.locator('button, [role=slider]').evaluateAll(elements => {
      const boxes = elements.map(element => element.getBoundingClientRect());
      // Comparing only with later elements looks at each pair once. Two boxes overlap if they
      // share more than one pixel in both directions, so a right edge at 100 and a left edge at
      // 99.5 are still accepted.
      return boxes.filter((one, at) =>
        boxes.some(
          (other, place) =>
            place > at &&
            Math.min(one.right, other.right) - Math.max(one.left, other.left) > 1 &&
            Math.min(one.bottom, other.bottom) - Math.max(one.top, other.top) > 1,
        ),
      ).length;
    });
    expect(overlaps).toBe(0);
  },
);

describe('on a phone', () => {
  const phone = { user: 'location', width: 375, height: 700 } as const;

  test('the small player plays, and opens the large one', async ({ app }) => {
    await app.open('/', phone);
    const dialog = app.page.getByRole('dialog', { name: 'Now playing', exact: true });
    await button(app, 'Play').click();
    await button(app, 'Pause').waitFor();
    // Play lies in the small player, whose title opens the large one, so the click on the button
    // must not open it too.
    await expect.poll(() => dialog.count()).toBe(0);

    await app.page.locator('.mobile-player').getByText('Paper Ferries').click();
    await dialog.waitFor();
    await app.checkAccessibility();
    // The page behind the dialog must not scroll while it is open. The check after Escape makes
    // sure that the lock is gone again.
    expect(await app.page.evaluate(() => document.body.style.overflow)).toBe('hidden');
    await app.page.keyboard.press('Escape');
    await dialog.waitFor({ state: 'detached' });
    expect(await app.page.evaluate(() => document.body.style.overflow)).toBe('');

    await button(app, 'Now playing view').press('Enter');
    await dialog.getByRole('button', { name: 'Queue' }).click();
    await rows(app).first().waitFor();
    // The queue opens behind the dialog, so the dialog has to give way to it.
    await expect.poll(() => dialog.count()).toBe(0);

    const first = await rows(app).first().locator('.song-title').textContent();
    await rows(app).first().click({ button: 'right' });
    await app.page.getByRole('menuitem', { name: 'Remove from queue' }).click();
    // The first row must now be another song. The check is repeated because the row disappears
    // some time after the click.
    await expect.poll(() => rows(app).first().locator('.song-title').textContent()).not.toBe(first);
  });

  test('the large player links to the media that play', async ({ app }) => {
    await app.open('/', phone);
    await app.page.locator('.mobile-player').getByText('Paper Ferries').click();
    await app.page.getByRole('dialog').getByRole('button', { name: 'Morning Counter' }).click();
    await app.page.waitForURL(/\/station\//);
    await expect.poll(() => app.page.getByRole('dialog').count()).toBe(0);
  });
});

describe('in a zone with a device', () => {
  const link = (app: App, streamingDevice: string) =>
    app.service.change('zones', SHOP_FLOOR, { streamingDevice });

  test('a click on Pause works again after the device has refused one', async ({ app }) => {
    await link(app, STEERED_DEVICE);
    // Only the first command fails, and the second one gets the service's normal answer.
    await app.rule({ path: '/zones/:id/command', status: 500, times: 1 });
    app.expect(/Error sending zone command/);
    await app.open('/', { user: 'location' });
    await button(app, 'Pause').click();
    // The first command must have reached the service before the second click, or the test
    // wouldn't show that a refused Pause can be repeated.
    await until('the answer', async () => (await app.service.requests(/POST .*command/)).length === 1);
    await button(app, 'Pause').click();
    await button(app, 'Play').waitFor();
    const commands = await app.service.requests(/POST .*command/);
    // Both commands are "pause". If the page had kept the state it assumed after the first click,
    // the second would have asked the device to play.
    expect(commands.map(({ body }) => body)).toEqual([
      { type: 'pause', params: {} },
      { type: 'pause', params: {} },
    ]);
    const progress = app.page.getByRole('slider', { name: 'Playback progress' });
    await expect.poll(() => progress.getAttribute('aria-disabled')).toBe('true');
  });

  test('a device that takes no commands is shown without controls', async ({ app }) => {
    await link(app, SILENT_DEVICE);
    await app.open('/', { user: 'location' });
    await app.page.getByTestId('remote-device-tag').getByText('Bar player').waitFor();
    await expect.poll(() => app.page.getByRole('slider').count()).toBe(0);
    // The forced click skips Playwright's check that the button can be used, so even a disabled
    // button is tried. The empty list of commands then shows that nothing was sent.
    await button(app, 'Next').click({ force: true });
    expect(await app.service.requests(/POST .*command/)).toEqual([]);
  });
});

test('the full-screen player has the colours of the cover, shows messages, and returns the focus', async ({
  app,
}) => {
  await app.open('/', { user: 'location' });
  await button(app, 'Full Screen').click();
  const player = app.page.locator('.Full-screen-page');
  await player.waitFor();
  const firstColor = () => player.evaluate(element => element.style.getPropertyValue('--fs-c1'));
  // The colour is read before the track changes. It is a custom property in the element's own
  // style, and a new value shows that the view has followed the cover.
  const before = await firstColor();
  await player.getByRole('button', { name: 'Next' }).click();
  await until('another cover', async () => (await firstColor()) !== before);
  await player.getByRole('button', { name: 'Add to banned songs' }).click();
  // In full screen a browser shows only that element and its content, so the message has to appear
  // inside it and not elsewhere in the page.
  await app.page.locator('.fullscreen-enabled').getByText('Song added to Banned Songs').waitFor();
  await app.checkAccessibility();
  // The view is closed with the keyboard, and the focus has to return to the button that opened
  // it, so that keyboard users can go on from there.
  await player.getByRole('button', { name: 'Exit full screen' }).press('Enter');
  await player.waitFor({ state: 'detached' });
  await until('the focus back', () =>
    button(app, 'Full Screen').evaluate(element => element === document.activeElement),
  );
});
