/*
 * Checks how playlist cards and the player react to the keyboard and the mouse on the home page.
 * The tests send key and mouse input through the browser, because they are about which element
 * receives it and how often it takes effect. The results are read from button names, the address
 * and the focus.
 */
import { expect } from 'vitest';
import { test, until } from './harness';

test('Enter on a card opens its page, and Enter on its play button only plays it', async ({ app }) => {
  const page = await app.open('/', { user: 'location' });
  const card = page.locator('.playlist-card', { hasText: 'Terrace, Late' }).first();
  await card.getByRole('button', { name: 'Play Terrace, Late' }).focus();
  await page.keyboard.press('Enter');
  await card.getByRole('button', { name: 'Pause Terrace, Late' }).waitFor();
  // The path is unchanged, so the key press on the inner button didn't open the card's page as
  // well.
  expect(new URL(page.url()).pathname).toBe('/');

  // Without exact, the name would also match the play button, whose label contains it.
  await card.getByRole('button', { name: 'Terrace, Late', exact: true }).focus();
  await page.keyboard.press('Enter');
  await until('the page of the playlist', async () => new URL(page.url()).pathname.startsWith('/playlist/'));
});

test('a double click on a play button does not pause the music again', async ({ app }) => {
  const page = await app.open('/', { user: 'location' });
  const card = page.locator('.playlist-card', { hasText: 'Terrace, Late' }).first();
  await card.hover();
  await card.getByRole('button', { name: 'Play Terrace, Late' }).hover({ force: true });
  // Sends both events at once: a second click after more than 400 ms would not count as part of a double click.
  const press = (clickCount: number) =>
    Promise.all([page.mouse.down({ clickCount }), page.mouse.up({ clickCount })]);
  // Not awaited yet, so that the 300 ms run from the sending of this press.
  const first = press(1);
  await page.waitForTimeout(300); // until the first click has taken effect
  await Promise.all([first, press(2)]);
  const pause = card.getByRole('button', { name: 'Pause Terrace, Late' });
  await pause.waitFor();
  // Pause may be there since the first click, so the second one gets time to take effect before
  // the count.
  await page.waitForTimeout(300);
  expect(await pause.count()).toBe(1);
});

test('the first tab stop is a link that skips all cards and focuses the player', async ({ app }) => {
  const page = await app.open('/', { user: 'location' });
  const play = page.locator('.playing-bar-desktop').getByRole('button', { name: 'Play', exact: true });
  await play.waitFor();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  expect(await play.evaluate(button => button === document.activeElement)).toBe(true);
});
