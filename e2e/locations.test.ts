/*
 * Walks through the work of a brand admin on the locations page: zones, locations, filters and
 * invitations. The tests act through the interface and, where the screen alone proves too little,
 * compare the result with the records in the service. Many steps wait for a dialog, a menu or the
 * focus to settle, because the next key or click would otherwise go to the wrong element.
 */
import { expect } from 'vitest';
import { test, testAlsoSparse, until } from './harness';

type Zone = { id: string; name: string; mediaToPlay?: { id: string } };

testAlsoSparse("the user can change a zone's music, open its page and rename the zone", async ({ app }) => {
  const page = await app.open('/locations', { user: 'brand-admin' });
  const tile = page.locator('.zone-tile', { hasText: 'Bar' });
  const openMenu = () => tile.getByRole('button', { name: /^Select media item/ }).click();
  await openMenu();
  // This click hits the tile, but only closes the menu: it must not open the zone's page.
  const { x = 0, y = 0 } = (await tile.boundingBox()) ?? {};
  // Uses the bare mouse, because a locator's click would wait until the tile itself can receive
  // it, which an open menu may prevent. For a tile at (300, 200) the click lands at (305, 205),
  // close to its corner.
  await page.mouse.click(x + 5, y + 5);
  // The menu has to be gone before it is opened again. That second opening also shows that the
  // click did not leave the page, since it needs the same tile.
  await page.getByRole('menuitem').first().waitFor({ state: 'hidden' });
  await openMenu();
  await page.getByRole('menuitem', { name: 'Second Pour' }).click();
  await page.getByText('Default media set to "Second Pour"').waitFor();
  await app.checkAccessibility();

  // Opens the zone's page by keyboard, so the link in the tile must be focusable and react to
  // Enter.
  await tile.getByRole('link', { name: 'Bar' }).focus();
  await page.keyboard.press('Enter');
  await page.getByRole('heading', { name: 'Bar', level: 1 }).getByRole('button').click();
  await page.getByLabel('Title').fill('Cocktail bar');
  await page.keyboard.press('Enter');
  await page.getByRole('heading', { name: 'Cocktail bar' }).waitFor();
  // Going back must show the new name in the list, not the one from before the visit to the zone's
  // page.
  await page.goBack();
  await page.getByRole('link', { name: 'Cocktail bar' }).waitFor();
});

testAlsoSparse('two double clicks add only one zone and open its page', async ({ app }) => {
  const page = await app.open('/locations', { user: 'brand-admin' });
  // Counts in the service, because a zone that was added twice might appear only once on the
  // screen.
  const countZones = async () => (await app.service.records<Zone>('zones')).length;
  const before = await countZones();
  await page.getByRole('button', { name: 'Add a new zone' }).first().dblclick();
  // Both clicks of the pair may reach the button before the dialog closes. Still, 5 zones must
  // become 6, not 7.
  await page.getByRole('button', { name: 'Yes, continue' }).dblclick();
  const editor = page.getByRole('dialog', { name: 'Edit' });
  // The keyboard types into whatever has the focus, so letters sent earlier would be lost. The
  // check after typing shows that the field kept the focus for the whole word.
  await until('the focus', () => editor.getByLabel('Title').evaluate(input => input.matches(':focus')));
  await page.keyboard.type('Terrace');
  expect(await editor.getByLabel('Title').inputValue()).toBe('Terrace');
  // Escape drops the typed title, so the zone keeps the name it was created with, and the steps
  // below find it by that name.
  await page.keyboard.press('Escape');
  await page.getByRole('heading', { name: 'My new zone' }).waitFor();
  expect(await countZones()).toBe(before + 1);

  await page.getByRole('button', { name: 'More options for My new zone' }).click();
  await page.getByRole('menuitem', { name: 'Delete zone' }).click();
  await page.getByRole('button', { name: 'Yes, continue' }).click();
  await page.getByRole('heading', { name: 'My locations' }).waitFor();
  expect(await countZones()).toBe(before);
  // An empty list that is still loading would also contain no such tile. One visible tile shows
  // that the list is there before the absence is checked.
  await page.locator('.zone-tile').first().waitFor();
  await expect.poll(() => page.locator('.zone-tile', { hasText: 'My new zone' }).count()).toBe(0);
});

test('asks before it discards a form with unsaved input', async ({ app }) => {
  const page = await app.open('/locations', { user: 'brand-admin' });
  const name = page.getByLabel('Name', { exact: true });
  const dialog = page.getByRole('dialog');
  // Waits until the answered dialog has left the document, so that the next call cannot press a
  // button in the old one.
  const answer = async (text: string) => {
    await dialog.getByRole('button', { name: text }).click();
    await dialog.waitFor({ state: 'detached' });
  };
  await page.getByRole('button', { name: 'New', exact: true }).click();
  await answer('Create');
  // From here on the form has unsaved input, and both a link in the application and the browser's
  // Back must ask first.
  await name.fill('Quayside');
  await page.getByRole('button', { name: 'Console' }).click();
  await answer('Stay');
  await page.goBack();
  await answer('Stay');
  // Staying twice must keep the page and also what was typed into it.
  expect(await name.inputValue()).toBe('Quayside');
  await page.goBack();
  await answer('Leave anyway');
  await page.waitForURL('**/locations');
  // After the form has been left, nothing is unsaved any more, so this navigation must go through
  // without a question.
  await page.getByRole('button', { name: 'Console' }).click();
  await page.getByRole('heading', { name: 'Console' }).waitFor();
});

test('filters are in the URL, and still apply after a reload or an edit', async ({ app }) => {
  // The filter comes from the address alone here. The search is typed later and has to join it in
  // the URL without replacing it.
  const page = await app.open('/locations?status=issues', { user: 'brand-admin' });
  const zones = page.locator('.zone-tile');
  await expect.poll(() => zones.count()).toBe(1);
  await page.getByRole('textbox', { name: 'Find a zone or location' }).fill('harb');
  await page.waitForURL('**/locations?status=issues&search=harb');
  await page.reload();
  await expect.poll(() => zones.count()).toBe(1);
  await page.getByRole('button', { name: /^Menu Velmira/ }).click();
  await page.getByRole('menuitem', { name: 'Edit location' }).click();
  // Cancelling the edit has to lead back to the same filters, not to the bare list.
  await page.getByRole('button', { name: 'Cancel' }).click();
  await page.waitForURL('**/locations?status=issues&search=harb');
  await expect.poll(() => zones.count()).toBe(1);
  await page.getByRole('tab', { name: 'Diagram' }).click();
  await page.getByRole('button', { name: 'Reading room Offline' }).waitFor();
  await app.checkAccessibility();
});

test('a click on the button also invites the address that is being typed', async ({ app }) => {
  const page = await app.open('/locations', { user: 'brand-admin' });
  await page.getByRole('button', { name: 'New', exact: true }).click();
  await page.getByRole('button', { name: 'Invite', exact: true }).click();
  const send = page.getByRole('button', { name: 'Send invitations' });
  // With no address there is nothing to send, so the button starts out disabled.
  expect(await send.isDisabled()).toBe(true);
  const field = page.getByLabel('Email address(es)');
  // The new dialog only gets the focus after the previous one has faded out.
  await expect.poll(() => page.getByRole('dialog').count()).toBe(1);
  await until('the focus', () => field.evaluate(input => input === document.activeElement));
  // No Enter or comma follows, so the address is still plain text in the field when the button is
  // clicked. The capital P checks that the address is changed to lower case.
  await field.pressSequentially('Pier@velmira.example');
  await send.click();
  await page.getByText('Invitation sent successfully to pier@velmira.example').waitFor();
});

testAlsoSparse('creates a location with an address and a zone', async ({ app }) => {
  // Runs at the size of a phone, so the form, the map and the suggestions have to work in a narrow
  // window.
  const page = await app.open('/locations', { user: 'brand-admin', width: 390, height: 844 });
  await page.getByRole('button', { name: 'New', exact: true }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Create' }).click();
  await page.getByLabel('Email').fill('pier');
  // Saving without a name must show the message and keep the form open, so that the fields can be
  // filled in below.
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByText('Please enter the location name').waitFor();
  await page.getByLabel('Name', { exact: true }).fill('Velmira Quayside');
  await page.getByLabel('Email').fill('pier@velmira.example');
  await page.getByLabel('Password', { exact: true }).fill('pier and sea');
  await page.getByLabel('Confirm password').fill('pier and sea');
  // The path of the land starts with an M, the SVG command for a first point, once its shape has
  // been loaded. An empty path would not match.
  await page.locator('.world-map-land[d^="M"]').waitFor();
  await page.getByLabel('Address').pressSequentially('speicherk');
  await page.keyboard.press('Enter'); // there are no suggestions yet, and the form must not be submitted
  await page.getByTitle('Speicherkai 3').waitFor();
  await app.checkAccessibility();
  // Now that a suggestion is there, the same Enter key chooses it instead of being ignored.
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await page.locator('.world-map-pin').waitFor();
  // Nobody typed the city, so its value can only come from the chosen suggestion.
  expect(await page.getByLabel('City').inputValue()).toBe('Hamburg');
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('heading', { name: 'Velmira Quayside' }).waitFor();
  const locations = await app.service.records<{ location_name: string; company_address: object }>(
    'locations',
  );
  // Looks at what was stored, not at what the form showed. Further fields of the address are
  // ignored, and the latitude may be any number, but it must not be missing or a string.
  expect(locations.find(each => each.location_name === 'Velmira Quayside')?.company_address).toMatchObject({
    street_house: 'Speicherkai 3',
    lat: expect.any(Number),
  });
});
