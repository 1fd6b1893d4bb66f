/*
 * Tests the table of liked tracks: selecting and queueing tracks by keyboard, and resizing a
 * column with the mouse. Both tests depend on the titles and the order of the service's sample
 * tracks.
 */
import { expect } from 'vitest';
import { test, until } from './harness';

test('adds several tracks to the queue with the keyboard alone', async ({ app }) => {
  const page = await app.open('/collection/liked-tracks', { user: 'location' });
  await page.getByRole('button', { name: 'Dust on the Dashboard, Wade Larrabee' }).focus();
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Shift+ArrowDown');
  await page.keyboard.press('Shift+ArrowDown');
  const more = page.getByRole('button', { name: 'More options for Warm Plates' });
  await more.focus();
  await page.keyboard.press('Enter');
  await page.getByRole('menuitem', { name: 'Add selected to playlist' }).waitFor();
  await app.checkAccessibility();
  await page.keyboard.press('ArrowUp');
  await page.keyboard.press('Enter');
  await page.getByText('Added to queue').waitFor();
  // Closing the menu must return the focus to the button that opened it, or a keyboard user would
  // lose their place.
  await until('the focus is back', () => more.evaluate(button => button === document.activeElement));

  await page.getByRole('button', { name: 'Queue' }).click();
  const queue = page.locator('#queue-section');
  for (const title of ['Letter Jacket', 'Warm Plates']) await queue.getByText(title).waitFor();
});

test('a column keeps its new width after a reload, and the header stays in view', async ({ app }) => {
  const page = await app.open('/collection/liked-tracks', { user: 'location' });
  const title = page.getByRole('columnheader', { name: 'Title' });
  // Compares the inline style rather than the measured width, which also depends on the space in
  // the window.
  const widthIs = (width: string) =>
    until(`a title column of ${width}`, () =>
      title.evaluate((cell, basis) => cell.style.flexBasis === basis, width),
    );
  await widthIs('260px');
  const edge = title.locator('.column-edge');
  await edge.hover();
  const { x = 0, y = 0, width = 0 } = (await edge.boundingBox()) ?? {};
  await page.mouse.down();
  // `hover` has put the pointer on the middle of the edge, so this drags it 20 px to the right:
  // 260 px become 280 px.
  await page.mouse.move(x + width / 2 + 20, y + 10, { steps: 4 });
  await page.mouse.up();
  await widthIs('280px');
  await page.reload();
  await widthIs('280px');

  await page.getByTitle('Soft Launch').hover();
  await page.mouse.wheel(0, 700);
  await page.locator('.stuck-header').waitFor();
  // After scrolling by 700 px, a header that moved along with the rows would be far above the
  // window.
  expect((await title.boundingBox())?.y).toBeGreaterThan(50);
});
