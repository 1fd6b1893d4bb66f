import type { Page } from 'playwright-core';
import { median, type Measure } from './measure';

const NAME = 'The Whole Catalogue';
const VISITS = 3;

/**
 * Opens the playlist from the sidebar. Returns milliseconds: `head` from the click until the playlist's name is
 * painted, `row` from the response with its tracks until the first row is painted.
 */
const open = (page: Page) =>
  page.evaluate(async name => {
    const painted = async (selector: string) => {
      do await new Promise(requestAnimationFrame);
      while (!document.querySelector(selector));
      await scheduler.postTask(() => {}, { priority: 'user-blocking' }); // the frame has been painted
      return performance.now();
    };
    const entry = [...document.querySelectorAll<HTMLElement>('.library-item-open')].find(({ textContent }) =>
      textContent.includes(name),
    );
    performance.clearResourceTimings(); // the buffer may be full of covers, and would not record new requests
    const pressed = performance.now();
    entry?.click();
    const [head, row] = await Promise.all([painted('.media-page-header h1'), painted('.song-row')]);
    const answers = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    const data = answers.findLast(answer => answer.name.endsWith('/tracks'))?.responseEnd ?? NaN;
    return { head: head - pressed, row: row - data };
  }, NAME);

/** Types into the search field of the playlist. Returns the longest frame in milliseconds. */
async function type(page: Page) {
  await page.locator('.playlist-track-search button').click();
  const frames = page.evaluate(async () => {
    let longest = 0;
    const end = performance.now() + 3000;
    for (let last = await new Promise<number>(requestAnimationFrame); last < end;) {
      const now = await new Promise<number>(requestAnimationFrame);
      longest = Math.max(longest, now - last);
      last = now;
    }
    return longest;
  });
  await page.keyboard.type('the night of love', { delay: 100 });
  return frames;
}

export const playlist: Measure = {
  name: 'playlist',
  async take({ service, browser }) {
    await service.reset({ world: 'large' });
    const session = JSON.stringify(await service.session('location'));
    const visit = async () => {
      const page = await browser.newPage({ viewport: { width: 1440, height: 900 } });
      await service.endTours(page);
      await page.addInitScript(token => localStorage.setItem('token', token), session);
      await page.goto(service.origin);
      await page.getByRole('button', { name: 'Expand your library' }).click();
      await page.locator('.library-search input').fill(NAME);
      await page.locator('.library-item-open').filter({ hasText: NAME }).waitFor();
      await page.waitForTimeout(2000);
      const opened = await open(page);
      await page.waitForTimeout(1000);
      const longest = await type(page);
      await page.close();
      return { ...opened, longest };
    };
    const visits: Awaited<ReturnType<typeof visit>>[] = [];
    for (let round = 0; round < VISITS; round++) visits.push(await visit());
    const middle = (name: 'head' | 'row' | 'longest') => median(visits.map(each => each[name]));
    return [
      { measure: 'name of a playlist of 5,000 tracks', value: middle('head'), unit: 'ms', bound: 100 },
      { measure: 'its first rows after its data', value: middle('row'), unit: 'ms', bound: 150 },
      {
        measure: 'longest frame while its tracks are searched',
        value: middle('longest'),
        unit: 'ms',
        bound: 33.4,
      },
    ];
  },
};
