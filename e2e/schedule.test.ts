/*
 * Tests the weekly calendar: moving and resizing slots, typing their hours, selecting time by
 * touch, and dropping music into the full view. The tests find the schedule by name in the records
 * of the service to get the id for its address. Mouse drags go through `dragTo`, which turns an
 * hour into a position within the column of a day. Results are mostly read from the hours on the
 * tiles, and in the last test also from the stored slots.
 */
import type { Locator, Page } from 'playwright-core';
import { expect } from 'vitest';
import { test, testAlsoSparse, until } from './harness';

type Schedule = { id: string; name: string };
type Slot = {
  days: string[];
  playlist: string | null;
  timeSlot: { start: { hour: string }; end: { hour: string } };
};

/**
 * Height of an hour in the calendar, in pixels. 9:00 is 9 * 98 = 882 pixels below the top of a
 * column, and half an hour is 49 pixels high.
 */
const HOUR = 98;

/** Drags an element, held `depth` pixels below its upper edge, to the middle of the half hour that starts at `hour`. */
async function dragTo(page: Page, what: Locator, day: Locator, hour: number, depth = 20, isGivenUp = false) {
  const from = await what.boundingBox();
  // Boxes are relative to the window. If the calendar has scrolled, `y` is negative, and adding
  // the hours still gives the right place on the screen.
  const to = await day.boundingBox();
  if (!from || !to) throw new Error('Nothing to drag');
  await page.mouse.move(from.x + 30, from.y + depth);
  await page.mouse.down();
  // Stops 50 pixels short of the target, so that the page sees the drag begin and move before it
  // reaches its end.
  await page.mouse.move(to.x + 30, to.y + hour * HOUR + depth - 30, { steps: 4 });
  // Adding `depth` cancels out where the element is held: its upper edge ends 20 pixels into the
  // half hour. For 9:00, that is 902, between 882 and 931.
  await page.mouse.move(to.x + 40, to.y + hour * HOUR + depth + 20, { steps: 4 });
  // Waits until the page has handled the last move. Before that, the browser wouldn't drop anything.
  await page.evaluate(() => new Promise(requestAnimationFrame));
  // Escape has to come while the button is still down, as releasing it would drop the element.
  if (isGivenUp) await page.keyboard.press('Escape');
  await page.mouse.up();
}

test('dragging moves a slot, which moves back if the request fails', async ({ app }) => {
  const { service } = app;
  const week = (await service.records<Schedule>('schedules')).find(({ name }) => name === 'Shop Week');
  const page = await app.open(`/schedule/${week?.id}`, { user: 'location' });
  const tile = page.locator('.schedule-tile', { hasText: 'Slow Sunday' });
  // The columns start with Monday, so Sunday has index 6.
  const sunday = page.locator('.schedule-column').nth(6);
  // The mouse moves to fixed points in the window and doesn't scroll by itself, so the tile has to
  // be in view first.
  await tile.evaluate(element => element.scrollIntoView({ block: 'center' }));
  // Holds the tile 200 pixels below its upper edge, far from the edge that would change its hours.
  await dragTo(page, tile, sunday, 9, 200);
  await page.getByText('Slot updated successfully').waitFor();
  expect(await tile.textContent()).toContain('09:00 - 14:00');

  // Set after the first move was saved. The failed move then has to return to 9:00, not to where
  // the slot was at first.
  await app.rule({ path: '/calendars/:id/timeslots/:slot', status: 500 });
  await dragTo(page, tile, sunday, 8, 200);
  await page.getByText('Failed to update slot').waitFor();
  await until('its old place', async () => (await tile.textContent())?.includes('09:00 - 14:00'));
});

test("dragging an edge changes the hours of a slot, but a slot on several days can't be dragged", async ({
  app,
}) => {
  const week = (await app.service.records<Schedule>('schedules')).find(({ name }) => name === 'Shop Week');
  const page = await app.open(`/schedule/${week?.id}`, { user: 'location' });
  const tile = page.locator('.schedule-tile', { hasText: 'Fresh Produce' }).first();
  const friday = page.locator('.schedule-column').nth(4);
  await tile.evaluate(element => element.scrollIntoView({ block: 'center' }));
  // Three pixels below the upper edge, the drag takes hold of the edge and not of the tile. Only
  // the start moves, and the end stays at 12:30.
  await dragTo(page, tile, friday, 11, 3);
  await until('its new hours', async () => (await tile.textContent())?.includes('11:00 - 12:30'));

  const daily = page.locator('.schedule-tile', { hasText: 'Second Pour' }).first();
  await dragTo(page, daily, page.locator('.schedule-column').nth(6), 9);
  // The attempted drag must not count as a click either, which would open the editor. The real
  // click below does.
  expect(await page.getByRole('dialog').count()).toBe(0);
  await daily.click();
  await page.getByRole('dialog', { name: 'Edit details' }).waitFor();
});

testAlsoSparse('typed hours replace those in the field, and are saved with one click', async ({ app }) => {
  const week = (await app.service.records<Schedule>('schedules')).find(({ name }) => name === 'Shop Week');
  const page = await app.open(`/schedule/${week?.id}`, { user: 'location' });
  await page.locator('.schedule-tile', { hasText: 'Slow Sunday' }).click();
  for (const [field, text] of [
    ['Start time', '8'],
    ['End time', '9.30'],
  ] as const) {
    // The click has to select the old text, because nothing is deleted before typing.
    await page.getByLabel(field).click();
    await page.keyboard.type(text);
  }
  // The last field still has the focus here. The click has to both accept its text and save:
  // "9.30" becomes 09:30.
  await page.getByRole('button', { name: 'Save' }).click();
  // The name and the hours are separate texts in the tile, with no space between them.
  await page.locator('.schedule-tile', { hasText: 'Slow Sunday08:00 - 09:30' }).waitFor();
});

test('the hours of every slot are visible at every window width', async ({ app }) => {
  const week = (await app.service.records<Schedule>('schedules')).find(({ name }) => name === 'Shop Week');
  const page = await app.open(`/schedule/${week?.id}`, { user: 'location' });
  await page.locator('.schedule-tile').first().waitFor();
  // Gives the texts of the tiles whose hours reach beyond the right edge. An empty array makes
  // `flatMap` leave a tile out.
  const findCut = () =>
    page.locator('.schedule-tile').evaluateAll(tiles =>
      tiles.flatMap(tile => {
        // A range measures the text itself. The box of the element could be narrower than the text
        // that runs out of it.
        const hours = document.createRange();
        hours.selectNodeContents(tile.querySelector('.schedule-tile-hours') ?? tile);
        return hours.getBoundingClientRect().right > tile.getBoundingClientRect().right
          ? tile.textContent
          : [];
      }),
    );
  for (const width of [1360, 1260, 1000, 770]) {
    await page.setViewportSize({ width, height: 800 });
    // The page may need a moment to lay itself out after the window was resized, so this polls.
    await until(`whole hours at ${width}`, async () => (await findCut()).length === 0);
  }
});

test('a long press selects free hours, and a swipe scrolls', async ({ app }) => {
  const week = (await app.service.records<Schedule>('schedules')).find(({ name }) => name === 'Shop Week');
  const page = await app.open(`/schedule/${week?.id}`, { user: 'location', width: 390, hasTouch: true });
  await page.getByRole('button', { name: 'Sunday' }).tap();
  // At this width, only the chosen day is shown. With several columns, the locator would be
  // ambiguous and Playwright would throw.
  const sunday = page.locator('.schedule-column');
  await sunday.evaluate(element => element.scrollIntoView());
  const findTop = async () => (await sunday.boundingBox())?.y ?? 0;
  // The top bar scrolls away, too, which moves the page up.
  await until('a day at the very top', async () => (await findTop()) === 0);
  // Playwright's own touchscreen can only tap, so moves of a finger are sent through the DevTools
  // protocol of Chromium.
  const finger = await page.context().newCDPSession(page);
  // `hour * HOUR` is used as a position in the window, which is only right while the day starts at
  // its very top. Lifting the finger is sent without any points.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', hour?: number) =>
    finger.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: hour === undefined ? [] : [{ x: 200, y: hour * HOUR }],
    });

  // The finger rests until the selection appears, which makes it a long press. 2.2 hours lie in
  // the half hour from 02:00 to 02:30.
  await touch('touchStart', 2.2);
  await page.getByText('02:00 - 02:30').waitFor();
  // 3.4 hours lie between 03:00 and 03:30, so the selection grows to 03:30.
  for (const hour of [2.6, 3, 3.4]) await touch('touchMove', hour);
  await page.getByText('02:00 - 03:30').waitFor();
  expect(await findTop()).toBe(0);
  await touch('touchEnd');
  const editor = page.getByRole('dialog', { name: 'Add new time slot' });
  await editor.waitFor();
  await page.keyboard.press('Escape');
  await editor.waitFor({ state: 'detached' });

  // Moves on without a pause, so this is a swipe. The finger goes up by 1.6 hours, about 157
  // pixels, of which the page has to follow at least 49.
  await touch('touchStart', 4);
  for (const hour of [3.6, 3.2, 2.8, 2.4]) await touch('touchMove', hour);
  await touch('touchEnd');
  await until('a page that has scrolled', async () => (await findTop()) < -HOUR / 2);
});

test('dragging music into the full view adds a slot at that time', async ({ app }) => {
  const { service } = app;
  const week = (await service.records<Schedule>('schedules')).find(({ name }) => name === 'Shop Week');
  const page = await app.open(`/schedule/${week?.id}`, { user: 'location' });
  await page.getByRole('button', { name: 'Actions' }).hover();
  await page.getByRole('button', { name: 'Full view' }).click();
  const view = page.getByRole('dialog', { name: 'Shop Week' });
  const item = view
    .locator('section', { hasText: 'Your playlists' })
    .getByRole('button', { name: /^Terrace, Late/ });
  await item.scrollIntoViewIfNeeded();
  const tuesday = view.getByRole('group', { name: 'Tuesday' });
  const tiles = await view.locator('.schedule-tile').count();
  // Gives up the first drag with Escape, which must not leave a tile behind.
  await dragTo(page, item, tuesday, 3, 20, true);
  await until('the calendar as it was', async () => (await view.locator('.schedule-tile').count()) === tiles);
  await dragTo(page, item, tuesday, 3);
  const editor = page.getByRole('dialog', { name: 'Add new time slot' });
  await editor.waitFor();
  await page.keyboard.press('Escape');
  await editor.waitFor({ state: 'detached' });
  // Repeats the drag after the editor was closed without saving, and now saves. The new slot lasts
  // two hours.
  await dragTo(page, item, tuesday, 3);
  await editor.getByRole('button', { name: 'Save' }).click();
  const planned = tuesday.getByRole('button', { name: /Terrace, Late.*03:00 - 05:00/ });
  await planned.waitFor();
  // A given-up move of an existing slot has to leave it in place. The locator contains the hours,
  // so finding it again proves that.
  await dragTo(page, planned, tuesday, 2, 60, true);
  await planned.waitFor();

  // At its lower edge, the calendar scrolls while the pointer doesn't move.
  const grid = view.locator('.schedule-grid');
  const box = await grid.boundingBox();
  if (!box) throw new Error('No calendar');
  await item.hover();
  await page.mouse.down();
  // Goes close to the lower edge and then rests there. Without more moves, the calendar has to
  // keep scrolling on its own.
  for (const depth of [60, 20]) await page.mouse.move(box.x + 200, box.y + box.height - depth, { steps: 3 });
  await until('the evening', () => grid.evaluate(element => element.scrollTop > 1000));
  // Ends the drag before the button is released, so that no second slot is added.
  await page.keyboard.press('Escape');
  await page.mouse.up();

  // The newest record has to be the saved slot, which also shows that the later drags stored
  // nothing after it.
  const slots = await service.records<Slot>('timeslots');
  expect(slots.at(-1)).toMatchObject({
    days: ['tuesday'],
    timeSlot: { start: { hour: '03:00:00' }, end: { hour: '05:00:00' } },
  });
});
