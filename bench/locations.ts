import type { Page } from 'playwright-core';
import type { LocalService } from '../e2e/service';
import { median, type Measure } from './measure';

/** Stores when the first zone has been painted. A zone contains a link, its placeholder doesn't. */
function watchFirstZone() {
  const look = () => {
    if (!document.querySelector('.zone-tile a')) return requestAnimationFrame(look);
    const note = () => void Object.assign(window, { firstZoneAt: performance.now() });
    void scheduler.postTask(note, { priority: 'user-blocking' });
  };
  look();
}

const findFirstZone = async (page: Page) =>
  Number(await (await page.waitForFunction(() => 'firstZoneAt' in window && window.firstZoneAt)).jsonValue());

/**
 * Milliseconds from the response with the locations until the first zone is on screen. The service delays this response
 * until the rest of the page is loaded.
 */
async function waitForList(page: Page, service: LocalService) {
  await service.rule({ path: '/locations', hold: 'locations' });
  await page.goto(`${service.origin}/locations`);
  await page.locator('.location-card-skeleton').first().waitFor();
  await page.waitForTimeout(2000);
  await service.release('locations');
  const shownAt = await findFirstZone(page);
  const answeredAt = await page.evaluate(() => {
    const answer = performance
      .getEntriesByType('resource')
      .find(({ name }) => name.endsWith('/api/locations'));
    return answer instanceof PerformanceResourceTiming ? answer.responseEnd : NaN;
  });
  return shownAt - answeredAt;
}

/** The percentage of frames that take more than 33 ms, while the page scrolls by `step` pixels per frame. */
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

/** Milliseconds from the input until the filtered list has been painted. `text` has to be part of a location's name. */
const filter = (page: Page, text: string) =>
  page.evaluate(async search => {
    const field = document.querySelector<HTMLInputElement>('.locations-filters-search input');
    const began = performance.now();
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set?.call(field, search);
    field?.dispatchEvent(new Event('input', { bubbles: true }));
    const name = () => document.querySelector('.location-card h2')?.textContent?.toLowerCase();
    do await new Promise(requestAnimationFrame);
    while (!name()?.includes(search) && performance.now() - began < 5000);
    await scheduler.postTask(() => {}, { priority: 'user-blocking' });
    return performance.now() - began;
  }, text);

/** The number of zones that are rendered again when the list is refreshed. */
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

/** The speed of the locations page in an account with 200 locations and 600 zones. */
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
    for (let visit = 0; visit < 5; visit++) lists.push(await waitForList(page, service));
    const reloads = [];
    for (let visit = 0; visit < 5; visit++) {
      await page.goto(`${service.origin}/locations`);
      reloads.push(await findFirstZone(page));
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
      { measure: 'first of 200 locations after their data', value: median(lists), unit: 'ms', bound: 120 },
      { measure: 'the same after a reload of the page', value: median(reloads), unit: 'ms', bound: 800 },
      { measure: 'zones drawn anew by a poll without news', value: redrawn, unit: '', bound: 0 },
      {
        measure: 'frames over 33 ms while the locations scroll',
        value: scrolling,
        unit: '%',
        baseline: resting,
        bound: 2,
      },
      { measure: 'a filter of the locations', value: median(filters), unit: 'ms', bound: 50 },
    ];
  },
};
