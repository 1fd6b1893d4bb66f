/*
 * Tests stations in the browser and in the desktop application: creating one with a generated
 * suggestion, downloading a pre-made one, and reading its facts on a touch screen. The download
 * needs the `desktop` fixture, because it checks the manifests that `window.offlineManager` keeps.
 * The others use the page alone, through `app`.
 */
import { expect } from 'vitest';
import type {} from '../src/bridgeTypes';
import { test as desktopTest } from './desktop';
import { test, testAlsoSparse } from './harness';
import { until } from './until';

type Named = { id: string; name: string };

testAlsoSparse('creates a station from a description, and corrects it in the form', async ({ app }) => {
  const page = await app.open('/create', { user: 'location' });
  await page.getByRole('button', { name: 'Create a station' }).click();
  await page.getByRole('button', { name: 'Create with AI' }).click();
  await page
    .getByLabel('What is your station about?')
    .fill('A fish restaurant by the harbour with slow, sunny mornings.');
  await page.getByRole('button', { name: 'Generate suggestion' }).click();
  await page.getByRole('dialog').waitFor({ state: 'detached' });

  // Selects the audience if the suggestion has none, and deselects all languages, so that the form shows an error.
  const audience = { name: /^(Mixed|25–34)$/, pressed: false };
  // Each locator stands for the nth button that isn't pressed, and a click takes its button out of
  // that list. Starting at the end keeps the earlier positions valid: after a click on the first
  // of two, the second would have become the first.
  for (const left of (await page.getByRole('button', audience).all()).toReversed()) await left.click();
  const languages = page.getByRole('group', { name: 'Vocals language' });
  for (const chosen of await languages.getByRole('button', { pressed: true }).all()) await chosen.click();
  await page.getByLabel('Title').fill('Harbour Mornings');
  await app.checkAccessibility();
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByText('Select at least one language').waitFor();
  // The failed save moves the focus to the group with the error, so that one Tab leads to its
  // first language and Space selects it.
  expect(await languages.evaluate(group => group === document.activeElement)).toBe(true);
  await page.keyboard.press('Tab');
  await page.keyboard.press('Space');
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('heading', { name: 'Harbour Mornings', level: 1 }).waitFor();
});

desktopTest('downloads a pre-made station as a copy in the library', async ({ desktop }) => {
  const premade = (await desktop.service.control<Named[]>('GET', '/state/premadeStations')).find(
    ({ name }) => name === 'First Train Espresso',
  );
  const app = await desktop.start({ user: 'location' });
  const page = await app.page();
  // Changing only the hash opens the station without reloading the page.
  await page.evaluate(id => (location.hash = `/premade-station/${id}`), premade?.id);
  // Generating the sound of 50 whole tracks would take most of a minute.
  await desktop.service.rule({ path: '/audio/:id.wav', body: 'sound' });
  await page.getByRole('button', { name: 'Download for offline' }).click();
  await page.getByRole('button', { name: /^50 tracks/ }).click();
  await page.getByRole('button', { name: 'Delete offline download' }).waitFor();
  const copies = await until('the copy', () =>
    page.evaluate(async () => Object.values((await window.offlineManager?.getManifests())?.stations ?? {})),
  );
  // An array only matches if its length does too, so this also rules out a second copy.
  expect(copies).toMatchObject([{ status: 'downloaded', metadata: { preMadeOriginId: premade?.id } }]);
  expect(copies[0]?.tracks.length).toBeGreaterThan(0);
});

test('a tap on an info icon shows its tooltip, which stays open', async ({ app }) => {
  const [station] = await app.service.records<Named>('stations');
  const size = { width: 390, hasTouch: true, isMobile: true };
  const page = await app.open(`/station/${station?.id}`, { user: 'location', ...size });
  const mark = page.locator('.station-fact-line', { hasText: 'Trendy' }).getByRole('button');
  await mark.tap();
  // A tooltip that opens on the tap and closes again right after it would be gone by then.
  await page.waitForTimeout(500);
  expect(await page.getByRole('tooltip').textContent()).toBe(await mark.getAttribute('aria-label'));
});
