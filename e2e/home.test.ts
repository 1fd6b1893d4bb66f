/*
 * Checks that the home page stays still while one of its responses is late, and that a brand admin
 * gets a player on the brand library. The first test runs once for each held path: it notes the
 * top of the row headings in every animation frame, releases the response, and fails if a heading
 * was ever in a second place. The recorder has to run before the release, or a jump would go
 * unseen.
 */
import { expect } from 'vitest';
import { test, until } from './harness';
import { pressUnderPointer } from './press';

const ROWS = ['Recently played', 'Seasonal stations', 'Seasonal playlists', 'Stations created by you'];

test.for([
  { late: 'the seasons', path: '/enums/seasons/current' },
  { late: 'the stations', path: '/stations' },
  { late: 'the stations made for the user', path: '/pre-mades/stations' },
  { late: 'the business types', path: '/enums/businessTypesv2' },
])('no row moves if $late load late', async ({ path }, { app }) => {
  // The rule has to be there before the page opens, because the page sends its requests while it
  // loads.
  await app.rule({ path, hold: 'late' });
  const page = await app.open('/', { user: 'location' });
  await page.evaluate(() => {
    const places: Record<string, number[]> = {};
    const look = () => {
      for (const heading of document.querySelectorAll('.home-sections h2')) {
        const known = (places[heading.textContent] ??= []);
        const top = Math.round(heading.getBoundingClientRect().top);
        // Stores a top only if it differs from the last one. A heading that stays at 300 leaves
        // [300], and one that goes to 340 and back leaves [300, 340, 300], so more than one entry
        // means that it moved.
        if (known.at(-1) !== top) known.push(top);
      }
      requestAnimationFrame(look);
    };
    look();
    Object.assign(window, { places });
  });
  // The rows below the late row wait a moment for it, and then appear without it.
  await page.getByRole('heading', { name: 'Playlists created by you' }).waitFor();
  await app.service.release('late');
  for (const name of ROWS) await page.getByRole('heading', { name, exact: true }).waitFor();
  await until('the last skeleton', async () => (await page.locator('.grid-card-skeleton').count()) === 0);
  const places = await page.evaluate(
    () => (window as unknown as { places: Record<string, number[]> }).places,
  );
  // Compares the moved rows with an empty list instead of counting them, so that a failure prints
  // their headings and positions.
  expect(Object.entries(places).filter(([, tops]) => tops.length > 1)).toEqual([]);
});

test('brand admins have a player on pages with music', async ({ app }) => {
  const page = await app.open('/brand-library', { user: 'brand-admin' });
  await pressUnderPointer(page.getByRole('button', { name: 'Play Ice Rink' }).first());
  await page.locator('.admin-player').getByRole('button', { name: 'Pause', exact: true }).waitFor();
});
