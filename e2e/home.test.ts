import { expect } from 'vitest';
import { test, until } from './harness';

const ROWS = ['Recently played', 'Seasonal stations', 'Seasonal playlists', 'Stations created by you'];

test.for([
  { late: 'the seasons', path: '/enums/seasons/current' },
  { late: 'the stations', path: '/stations' },
])('keeps every row in its place while $late come late', async ({ path }, { app }) => {
  await app.rule({ path, hold: 'late' });
  const page = await app.open('/', { user: 'location' });
  await page.evaluate(() => {
    const places: Record<string, number[]> = {};
    const look = () => {
      for (const heading of document.querySelectorAll('.home-sections h2')) {
        const known = (places[heading.textContent] ??= []);
        const top = Math.round(heading.getBoundingClientRect().top);
        if (known.at(-1) !== top) known.push(top);
      }
      requestAnimationFrame(look);
    };
    look();
    Object.assign(window, { places });
  });
  // Longer than the rows below wait for it.
  await page.waitForTimeout(2000);
  await app.service.release('late');
  for (const name of ROWS) await page.getByRole('heading', { name, exact: true }).waitFor();
  await until('the last row', () =>
    page.getByRole('heading', { name: 'Playlists created by you' }).isVisible(),
  );
  const places = await page.evaluate(
    () => (window as unknown as { places: Record<string, number[]> }).places,
  );
  expect(Object.entries(places).filter(([, tops]) => tops.length > 1)).toEqual([]);
});
