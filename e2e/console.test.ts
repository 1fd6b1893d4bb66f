/*
 * Walks through the pages of brand admins, resellers and locations, from the console to the client
 * prices and the playback history. The tests change state through the page and then poll or wait
 * for the result, since lists and switches are filled in after the page has opened. Two of the
 * checks concern the focus: it must land on an empty required field, and return to the button that
 * led to a closed dialog.
 */
import { expect } from 'vitest';
import { test, testAlsoSparse, until } from './harness';

testAlsoSparse('brand admins can open history, alerts and permissions from the console', async ({ app }) => {
  const page = await app.open('/', { user: 'brand-admin' });
  await page.getByText('Minutes played').first().waitFor();
  // Attached is enough for a chart bar: one with an empty box would never count as visible.
  await page.locator('.recharts-bar-rectangle').first().waitFor({ state: 'attached' });
  await page.getByRole('combobox', { name: 'Filter by Location' }).fill('harb');
  await page.keyboard.press('Enter');
  await page.locator('.console-card', { hasText: 'Currently streaming' }).getByText('/2').waitFor();
  await page.getByRole('heading', { name: 'Keep setting up Orvalia' }).waitFor();
  await app.checkAccessibility();

  await page.getByRole('button', { name: 'Playback history' }).click();
  await page.locator('.song-row').first().waitFor();
  await app.checkAccessibility();
  await page.getByRole('tab', { name: 'Objects played' }).click();
  await page.locator('.history-object', { hasText: 'Second Pour' }).waitFor();
  await app.checkAccessibility();

  await page.getByRole('button', { name: 'Reporting & Alerts' }).click();
  await page.getByRole('button', { name: /Stop Playing/ }).click();
  await page.getByRole('dialog', { name: 'Edit Alert' }).waitFor();
  await app.checkAccessibility();
  await page.getByRole('button', { name: 'Cancel' }).click();

  await page.getByRole('button', { name: 'Permissions' }).click();
  const rights = [/to like songs/, /to block songs/].map(name => page.getByRole('switch', { name }));
  const read = async () => Promise.all(rights.map(right => right.isChecked()));
  // A trial click waits until the switch can be clicked but leaves it as it is, so `before` holds
  // the loaded state.
  await rights[0]?.click({ trial: true }); // the switches are disabled until the list is loaded
  const before = await read();
  for (const right of rights) await right.click();
  await until('both rights have changed', async () => {
    const now = await read();
    // Compares with the earlier state, so the rights may start either way: [true, false] has to
    // become [false, true].
    return now.every((isOn, index) => isOn !== before[index]);
  });
});

test('resellers start with their clients, and can change a price', async ({ app }) => {
  const page = await app.open('/', { user: 'reseller' });
  const client = page.getByRole('listitem').filter({ hasText: 'Salt & Lantern' });
  await client.getByRole('button', { name: 'Edit resell price' }).click();
  const price = page.getByRole('spinbutton', { name: 'Resell price' });
  await price.fill('');
  // With no price the dialog has to stay open and move the focus to the field.
  await page.getByRole('button', { name: 'Update price' }).click();
  await until('the focus on what is missing', () =>
    price.evaluate(field => field === document.activeElement),
  );
  await price.fill('20');
  await page.keyboard.press('Enter');
  await client.getByText('27.00 EUR').waitFor();

  // The `price` locator also matches the field of the next dialog, so the first dialog has to be
  // gone before that one opens.
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  const options = client.getByRole('button', { name: 'Options' });
  await options.press('Enter');
  await page.getByRole('menuitem', { name: 'Edit reseller price' }).press('Enter');
  await price.press('Escape');
  // The menu item that opened the dialog has closed with its menu, so the focus has to go to the
  // button of the menu.
  await until('the way back', () => options.evaluate(button => button === document.activeElement), 5_000);
});

test('the history has enough room for titles in a window of 1280 px, even with more columns', async ({
  app,
}) => {
  const page = await app.open('/locations/history', { user: 'location', width: 1280 });
  await page.getByRole('button', { name: 'Columns' }).click();
  for (const name of ['Release Year', 'Language']) await page.getByRole('menuitemcheckbox', { name }).click();
  await page.keyboard.press('Escape');
  const title = await page.locator('.history-list .song-title-cell').first().boundingBox();
  // boundingBox() gives null for a hidden cell; the width is then undefined, which fails here too.
  expect(title?.width).toBeGreaterThan(200);
  await page.getByRole('tab', { name: 'Objects played' }).click();
  await page.locator('.history-object').getByText('Station', { exact: true }).first().waitFor();
});
