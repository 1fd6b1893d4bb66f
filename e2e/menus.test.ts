/*
 * Checks the menus of cards and playlists with keyboard, touch and mouse. The tests open a menu in
 * one of these ways and then look at where the focus is, which page is open, or how an entry is
 * drawn. Several of them guard against one key press or touch having two effects: opening
 * something and at once acting on what has just appeared.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { test, until } from './harness';

const cardOf = (page: Page, name: string) => page.locator('.playlist-card', { hasText: name }).first();
/**
 * Returns a function, so that until can ask again and again. It prefers the label to the text, and
 * the template string turns a missing value into the word "undefined", so startsWith doesn't throw
 * when nothing has the focus.
 */
const isFocused = (page: Page, text: string) => () =>
  page.evaluate(
    wanted =>
      `${document.activeElement?.ariaLabel ?? document.activeElement?.textContent}`.startsWith(wanted),
    text,
  );

test('the Enter that chooses a menu entry does not confirm the dialog that it opens', async ({ app }) => {
  const page = await app.open('/', { user: 'location' });
  await cardOf(page, 'Terrace, Late').locator('.circle-menu').focus();
  await page.keyboard.press('Enter');
  for (const entry of ['Edit', 'Duplicate', 'Create', 'Delete']) {
    await until(entry, isFocused(page, entry));
    // Moves on only after the focus has arrived, and not after the last entry, so that the Enter
    // below hits Delete.
    if (entry !== 'Delete') await page.keyboard.press('ArrowDown');
  }
  await page.keyboard.press('Enter');
  // If the same key press also reached the dialog, it would confirm the deletion. The focus has to
  // rest on Cancel, so a second Enter would do no harm either.
  await until('the button that does no harm', isFocused(page, 'Cancel'));
  await page.keyboard.press('Escape');
  await until('the way back', isFocused(page, 'More options for Terrace, Late'));
});

test('a long press on a card opens its menu, not its page', async ({ app }) => {
  const page = await app.open('/', { user: 'location', width: 390, hasTouch: true, isMobile: true });
  await page.getByText('Keep setting up').waitFor(); // this banner moves the cards down
  const box = await cardOf(page, 'Terrace, Late').boundingBox();
  if (!box) throw new Error('The card has no place');
  // A tap from Playwright presses and releases in one go. The DevTools protocol sends the two
  // separately, so the finger can stay down until the menu opens.
  const touch = await page.context().newCDPSession(page);
  // Touches the middle of the card's width, a third of the way down: a card of 160 by 210 at (20,
  // 300) is touched at (100, 370).
  const touchPoints = [{ x: box.x + box.width / 2, y: box.y + box.height / 3 }];
  await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  await page.getByRole('menuitem', { name: 'Edit details' }).waitFor();
  // Lifting the finger must neither open the card's page nor choose an entry. The menu has to be
  // there still for the tap that follows.
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await page.getByRole('menuitem', { name: 'Edit details' }).tap();
  await page.getByLabel('Title').waitFor();
  expect(new URL(page.url()).pathname).toBe('/');
});

test('a submenu that was opened by a tap stays open, even under the finger', async ({ app }) => {
  const page = await app.open('/', {
    user: 'location',
    width: 320,
    height: 568,
    hasTouch: true,
    isMobile: true,
  });
  await cardOf(page, 'Terrace, Late').dispatchEvent('contextmenu', { clientX: 150, clientY: 120 });
  await page.getByRole('menuitem', { name: 'Zones' }).tap();
  const submenu = page.getByRole('menuitem', { name: 'Make default source' });
  await submenu.waitFor();
  // The submenu might appear and close again a moment later, so seeing it once is not enough.
  await page.waitForTimeout(300);
  expect(await submenu.isVisible()).toBe(true);
});

test('an entry that is disabled but focusable has the same colour as other disabled ones', async ({
  app,
}) => {
  const playlists = await app.service.records<{ id: string; name: string }>('playlists');
  const playing = playlists.find(({ name }) => name === 'House Favourites');
  const page = await app.open(`/playlist/${playing?.id}`, { user: 'brand-admin' });
  await page.getByRole('button', { name: 'More options for House Favourites' }).last().click();
  // Reads the computed colour, so the test holds whichever rule or attribute disables the entry.
  const colorOf = (name: string) =>
    page.getByRole('menuitem', { name }).evaluate(entry => getComputedStyle(entry).color);
  expect(await colorOf('Delete playlist')).toBe(await colorOf('Add to queue'));
});
