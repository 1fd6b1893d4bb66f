import type { Page } from 'playwright-core';
import { median, type Measure } from './measure';

/** Notes when the first zone has been painted; what stands for one until then has no link. */
function watchFirstZone() {
  const look = () => {
    if (!document.querySelector('.zone-tile a')) return requestAnimationFrame(look);
    setTimeout(() => Object.assign(window, { firstZoneAt: performance.now() }));
  };
  look();
}

/** Milliseconds from the answer that the list waits for until its first cards are on screen. */
async function waitForList(page: Page) {
  const at = await (
    await page.waitForFunction(() => 'firstZoneAt' in window && window.firstZoneAt)
  ).jsonValue();
  // The zones come before; both are asked for again while the list is being drawn.
  const dataAt = await page.evaluate(() => {
    const answer = performance
      .getEntriesByType('resource')
      .find(({ name }) => name.endsWith('/api/locations'));
    return answer instanceof PerformanceResourceTiming ? answer.responseEnd : NaN;
  });
  return Number(at) - dataAt;
}

/** The share of frames over 33 ms, in percent, while the page scrolls by so many pixels a frame. */
const findSlowFrames = (page: Page, step: number) =>
  page.evaluate(async by => {
    const element = document.getElementById('main-scroll-container');
    const frames: number[] = [];
    for (let frame = 0, last = performance.now(); frame < 300; frame++) {
      element?.scrollBy(0, by);
      const now = await new Promise<number>(requestAnimationFrame);
      frames.push(now - last);
      last = now;
    }
    return (100 * frames.filter(duration => duration > 33).length) / frames.length;
  }, step);

/** Milliseconds from the input until the list that it leaves has been painted; the text stands in its names. */
const filter = (page: Page, text: string) =>
  page.evaluate(async search => {
    const field = document.querySelector<HTMLInputElement>('.locations-filters-search input');
    const began = performance.now();
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set?.call(field, search);
    field?.dispatchEvent(new Event('input', { bubbles: true }));
    const name = () => document.querySelector('.location-card h3')?.textContent?.toLowerCase();
    do await new Promise(requestAnimationFrame);
    while (!name()?.includes(search) && performance.now() - began < 5000);
    await new Promise(done => setTimeout(done));
    return performance.now() - began;
  }, text);

/** How many zones a reload of the list draws anew. */
async function countRedrawn(page: Page) {
  await page.evaluate(() => {
    const redrawn = new Set<Element>();
    Object.assign(window, { redrawn });
    const note = (records: MutationRecord[]) => {
      for (const { target } of records) {
        const zone = (target instanceof Element ? target : target.parentElement)?.closest('.zone-tile');
        if (zone) redrawn.add(zone);
      }
    };
    const change = { subtree: true, childList: true, characterData: true, attributes: true };
    for (const list of document.querySelectorAll('.locations-grid'))
      new MutationObserver(note).observe(list, change);
    window.dispatchEvent(new Event('focus'));
  });
  await page.waitForTimeout(2500);
  return page.evaluate(() =>
    'redrawn' in window && window.redrawn instanceof Set ? window.redrawn.size : NaN,
  );
}

/** 200 locations with 600 zones. */
export const locations: Measure = {
  name: 'locations',
  async take({ service, browser }) {
    await service.reset({ world: 'large' });
    const token = JSON.stringify(await service.session('brand-admin'));
    const context = await browser.newContext({ viewport: { width: 1440, height: 900 } });
    await service.endTours(context);
    await context.addInitScript(session => localStorage.setItem('token', session), token);
    await context.addInitScript(watchFirstZone);
    const page = await context.newPage();
    const lists = [];
    for (let visit = 0; visit < 5; visit++) {
      await page.goto(`${service.origin}/locations`);
      lists.push(await waitForList(page));
    }
    await page.waitForTimeout(3000);

    const redrawn = await countRedrawn(page);
    const resting = await findSlowFrames(page, 0);
    const scrolling = await findSlowFrames(page, 20);
    const filters = [];
    for (const text of ['harb', 'old town', 'riverside', 'east', 'mill', 'west'])
      filters.push(await filter(page, text));
    await context.close();
    return [
      { measure: 'first of 200 locations after their data', value: median(lists), unit: 'ms', bound: 250 },
      { measure: 'zones drawn anew by a poll without news', value: redrawn, unit: '', bound: 0 },
      {
        measure: 'frames over 33 ms while the locations scroll',
        value: scrolling,
        unit: '%',
        baseline: resting,
        bound: 1,
      },
      { measure: 'a filter of the locations', value: median(filters), unit: 'ms', bound: 50 },
    ];
  },
};
