/*
 * Measures how fast long lists appear and scroll in a small page built for this purpose.
 * `lists.take` builds that page, opens it from the service and works through its buttons, where
 * `show` times the first row and `scroll` watches the frames. An empty block as high as the whole
 * list is measured first, and gives the baselines.
 */
import { execFileSync } from 'node:child_process';
import type { Page } from 'playwright-core';
import type { Measure } from './measure';

/** Builds the page with the lists, in the same way as the application. */
function buildLists() {
  // The paths to Vite and to the page are relative to the working directory, so this has to run in
  // the repository's root. `--outDir` is relative to the page's folder instead. The relative base
  // lets the scripts load from below `/bench/`.
  const vite = ['node_modules/vite/bin/vite.js', 'build', 'bench/lists'];
  const options = ['--outDir', '../../build/bench', '--emptyOutDir', '--base', './', '--logLevel', 'error'];
  // Blocks until the build is done, and throws if it fails, so an older build is never measured in
  // its place.
  execFileSync(process.execPath, [...vite, ...options], { stdio: 'inherit' });
}

/** Milliseconds from the click until the first row is on screen. */
const show = (page: Page, list: string, row: string) =>
  page.evaluate(
    async ([name, selector]) => {
      const button = [...document.querySelectorAll('button')].find(({ textContent }) => textContent === name);
      const began = performance.now();
      button?.click();
      // Looks only after a frame has passed. The selector must not match anything that is shown
      // before the click, or the time would end too early.
      do await new Promise(requestAnimationFrame);
      while (!document.querySelector(selector));
      await scheduler.postTask(() => {}, { priority: 'user-blocking' }); // the frame with the row has been painted
      return performance.now() - began;
    },
    [list, row] as const,
  );

/** Scrolls like a mouse wheel. Returns the share of slow frames, and the maximum number of rows in the document. */
const scroll = (page: Page) =>
  page.evaluate(async () => {
    const element = document.getElementById('page');
    const frames: number[] = [];
    let mostRows = 0;
    // 600 steps of 100 pixels are 60,000 pixels. 5,000 rows of 64 pixels are 320,000 pixels high,
    // so the end is never reached and each step brings new rows.
    for (let frame = 0, last = performance.now(); frame < 600; frame++) {
      element?.scrollBy(0, 100);
      await new Promise(requestAnimationFrame);
      const now = performance.now();
      frames.push(now - last);
      last = now;
      mostRows = Math.max(mostRows, document.querySelectorAll('.bench-row').length);
    }
    const slow = frames.filter(duration => duration > 33).length;
    // Six slow frames of 600 are 1 %, which is just the bound.
    return { slowShare: (100 * slow) / frames.length, mostRows };
  });

export const lists: Measure = {
  name: 'lists',
  async take({ service, browser }) {
    buildLists();
    const page = await browser.newPage({ viewport: { width: 1280, height: 900 } });
    await page.goto(`${service.origin}/bench/index.html`);
    await page.getByRole('button', { name: 'bare' }).waitFor();
    const bareRows = await show(page, 'bare', '.bench-row');
    const bareScroll = await scroll(page);
    // The bare block also has the class `bench-row` and is still there at the click. The `li` in
    // the selector tells the list's rows from it.
    const firstRows = await show(page, 'tracks', 'li .bench-row');
    const { slowShare, mostRows } = await scroll(page);
    // Its time isn't used: the call waits until cards are there to be counted.
    await show(page, 'cards', '.playlist-card');
    const cards = await page.locator('.playlist-card').count();
    await page.close();
    return [
      { measure: 'first of 5,000 rows', value: firstRows, unit: 'ms', baseline: bareRows, bound: 80 },
      {
        measure: 'frames over 33 ms while it scrolls',
        value: slowShare,
        unit: '%',
        baseline: bareScroll.slowShare,
        bound: 1,
      },
      { measure: 'most rows in the document', value: mostRows, unit: '', bound: 60 },
      { measure: 'cards mounted of a row of 200', value: cards, unit: '', bound: 30 },
    ];
  },
};
