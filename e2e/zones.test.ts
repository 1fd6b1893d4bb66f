/*
 * Tests how the user decides which zones play a station, and how the zones panel behaves. The
 * first test prepares a zone in the service, works through the dialog by keyboard, and then reads
 * the zones from the service again, so it checks the stored result and not just the page. The
 * other two only look at what the page shows.
 */
import { expect } from 'vitest';
import { test, testAlsoSparse, until } from './harness';

type Zone = { id: string; name: string; mediaToPlay?: { id: string }; authorizedStations: string[] };

testAlsoSparse(
  'if a device plays the current zone, a click on Play asks which zones should play',
  async ({ app }) => {
    const { service } = app;
    // Reads the zones afresh on each call, so the same function serves for the state before and
    // after the click. A zone in which nothing is set to play counts as not found.
    const findZone = async (name: string) =>
      (await service.records<Zone>('zones')).find(zone => zone.name === name && zone.mediaToPlay);
    const [device] = (await service.records<{ id: string; name: string }>('devices')).filter(
      ({ name }) => name === 'Spare player',
    );
    const shop = await findZone('Shop floor');
    // Has to happen before the page opens, so that the page finds the device in the zone from the
    // start.
    await service.change('zones', shop?.id ?? '', { streamingDevice: device?.id });
    const page = await app.open('/', { user: 'location' });

    const play = page.getByRole('button', { name: 'Play Green Aisles' }).first();
    await play.focus();
    await page.keyboard.press('Enter');
    const dialog = page.getByRole('dialog', { name: 'Select zones to play' });
    await dialog.getByRole('checkbox', { name: 'Terrace' }).focus();
    await page.keyboard.press('Space');
    await app.checkAccessibility();
    await dialog.getByRole('button', { name: 'Play now' }).focus();
    await page.keyboard.press('Enter');
    await dialog.waitFor({ state: 'hidden' });
    // Rows that have loaded meanwhile may contain the same station, so the test looks for any focused card instead of
    // the first one.
    await until('the focus on the card', () =>
      page.locator('[aria-label="Play Green Aisles"]:focus').isVisible(),
    );

    const [station] = (await service.records<{ id: string; name: string }>('stations')).filter(
      ({ name }) => name === 'Green Aisles',
    );
    expect((await findZone('Terrace'))?.mediaToPlay?.id).toBe(station?.id);
    // `shop` still holds the state from before the click. Only Terrace was chosen, so the other
    // zone has to keep what it was playing.
    expect((await findZone('Shop floor'))?.mediaToPlay).toEqual(shop?.mediaToPlay);
  },
);

test('the badge of a card opens a dialog that changes the zones that may play the item', async ({ app }) => {
  const page = await app.open('/', { user: 'location' });
  const card = page.locator('.playlist-card', { hasText: 'Green Aisles' }).first();
  await card.getByRole('button', { name: 'Available in 4/4 zones' }).click();
  const dialog = page.getByRole('dialog', { name: 'Manage zones' });
  await dialog.getByRole('button', { name: 'Remove Cellar' }).click();
  // Removing a zone is only pending at first. The badge shows 3/4 after this click has applied it.
  await dialog.getByRole('button', { name: 'Pending 1' }).click();
  await app.checkAccessibility();
  await page.keyboard.press('Escape');
  await card.getByRole('button', { name: 'Available in 3/4 zones' }).click();
  await expect.poll(() => dialog.getByRole('link').count()).toBe(4);
  await dialog.getByRole('button', { name: 'Add Cellar' }).click();
  // The three remaining zones and Cellar make four again.
  await dialog.getByRole('button', { name: 'Added 4' }).waitFor();
});

test('the zones panel is open at first, and switches to another zone', async ({ app }) => {
  const page = await app.open('/', { user: 'location' });
  const panel = page.locator('#zones-section');
  await panel.getByRole('img', { name: 'Device offline' }).waitFor();
  await app.checkAccessibility();
  await panel.getByRole('button', { name: 'Terrace' }).click();
  await page.getByTestId('remote-device-tag').waitFor();
  await page.locator('.zone-name', { hasText: 'Terrace' }).waitFor();
  // Choosing a zone also closes the panel that was open at first.
  await expect.poll(() => panel.count()).toBe(0);
});
