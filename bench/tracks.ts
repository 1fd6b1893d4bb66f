import type { Page } from 'playwright-core';
import { median, type Bench, type Measure } from './measure';

const ROUNDS = 7;
const FRAMES = 300;

/** Measures the time from the response with the tracks until the first row has been painted. */
function watchRows() {
  performance.setResourceTimingBufferSize(2000); // the covers alone need more entries than the default of 250
  const look = () => {
    if (!document.querySelector('.song-row')) return requestAnimationFrame(look);
    void scheduler.postTask(
      () => {
        const answer = performance.getEntriesByType('resource').find(({ name }) => name.endsWith('/liked'));
        const answeredAt = answer instanceof PerformanceResourceTiming ? answer.responseEnd : NaN;
        Object.assign(window, { firstRowMs: performance.now() - answeredAt });
      },
      { priority: 'user-blocking' },
    );
  };
  look();
}

/** Opens the liked tracks of a user who likes the whole catalogue. */
async function openTracks({ service, browser }: Bench) {
  await service.reset({ world: 'large' });
  const tracks = await service.records<{ id: string }>('tracks');
  const [user] = (await service.records<{ id: string; role: string }>('users')).filter(
    ({ role }) => role === 'location',
  );
  if (!user) throw new Error('Nobody has one location');
  await service.change('users', user.id, { love: tracks.map(({ id }) => id) });
  const session = await service.control('POST', '/session', { user: user.id });

  const page = await browser.newPage({ viewport: { width: 1440, height: 900 } });
  await service.endTours(page);
  await page.addInitScript(token => localStorage.setItem('token', token), JSON.stringify(session));
  await page.addInitScript(watchRows);
  await service.rule({ path: '/liked', hold: 'tracks' });
  await page.goto(`${service.origin}/collection/liked-tracks`);
  await page.locator('.track-row-skeleton').first().waitFor();
  await page.waitForTimeout(2000);
  await service.release('tracks');
  const firstRow = await (
    await page.waitForFunction(() => 'firstRowMs' in window && window.firstRowMs)
  ).jsonValue();
  await page.waitForTimeout(1000);
  return { page, firstRow: Number(firstRow) };
}

/**
 * The percentage of frames that take longer than 33.4 ms, two frames at 60 Hz, while the page scrolls by `step` pixels
 * per frame.
 */
const findSlowFrames = (page: Page, step: number) =>
  page.evaluate(
    async ([distance, count]) => {
      const list = document.getElementById('main-scroll-container');
      let slow = 0;
      for (let frame = 0, last = performance.now(), by = distance; frame < count; frame++) {
        const before = list?.scrollTop;
        if (by) list?.scrollBy(0, by);
        if (by && list?.scrollTop === before) by = -by;
        await new Promise(requestAnimationFrame);
        const now = performance.now();
        if (now - last > 33.4) slow += 1;
        last = now;
      }
      return (100 * slow) / count;
    },
    [step, FRAMES] as const,
  );

/** Like `findSlowFrames`, but while a column is being resized. */
async function findSlowResize(page: Page) {
  const edge = await page.locator('.column-edge').nth(1).boundingBox();
  if (!edge) throw new Error('No column can be resized');
  const { x, y } = edge;
  await page.mouse.move(x + 3, y + 9);
  await page.mouse.down();
  const share = findSlowFrames(page, 0);
  let isOver = false;
  void share.finally(() => (isOver = true));
  for (let at = 0; !isOver; at++) await page.mouse.move(x + 3 - Math.abs((at % 80) - 40), y + 9);
  await page.mouse.up();
  return share;
}

/** Milliseconds from the click until `result` has been painted; without `result`, until the list has changed. */
async function press(page: Page, button: string, result: string) {
  await page.locator(button).first().waitFor({ state: 'attached' });
  return page.evaluate(
    async ([target, selector]) => {
      const list = document.querySelector('.songs-table');
      const before = list?.textContent;
      const began = performance.now();
      document.querySelector<HTMLElement>(target)?.click();
      do await new Promise(requestAnimationFrame);
      while (selector ? !document.querySelector(selector) : list?.textContent === before);
      await scheduler.postTask(() => {}, { priority: 'user-blocking' });
      return performance.now() - began;
    },
    [button, result] as const,
  );
}

async function openMenu(page: Page) {
  const ms = await press(page, '.song-more', '.action-menu [role="menuitem"]');
  await page.keyboard.press('Escape');
  await page.locator('.action-menu').waitFor({ state: 'detached' });
  return ms;
}

/** The number of rows whose DOM changes when another track plays. */
async function countChangedRows(page: Page) {
  const rows = page.locator('.song-row');
  await rows.nth(1).dblclick({ position: { x: 400, y: 30 } });
  await page.locator('.song-row.is-current .playing-bars').waitFor({ state: 'attached' });
  await page.waitForTimeout(500);
  const changed = page.evaluate(
    () =>
      new Promise<number>(resolve => {
        const found = new Set<Element>();
        const observer = new MutationObserver(changes => {
          for (const { target } of changes) {
            const row = (target instanceof Element ? target : target.parentElement)?.closest('.song-row');
            if (row) found.add(row);
          }
        });
        observer.observe(document.body, {
          subtree: true,
          childList: true,
          attributes: true,
          characterData: true,
        });
        setTimeout(() => resolve(found.size), 1500);
      }),
  );
  await page.getByRole('button', { name: 'Next' }).first().click();
  return changed;
}

const repeat = async (measure: () => Promise<number>) => {
  const values = [];
  for (let round = 0; round < ROUNDS; round++) values.push(await measure());
  return median(values);
};

export const tracks: Measure = {
  name: 'tracks',
  async take(bench) {
    const { page, firstRow } = await openTracks(bench);
    const baseline = await findSlowFrames(page, 0);
    const frames = (what: string, value: number) => ({
      measure: `frames over 33 ms: 5,000 tracks, ${what}`,
      value,
      unit: '%',
      baseline,
      bound: 1,
    });
    const wheel = await findSlowFrames(page, 100);
    const scrollBar = await findSlowFrames(page, 4000);
    await page.locator('#main-scroll-container').evaluate(list => (list.scrollTop = 0));
    await page.waitForTimeout(500);
    const resize = await findSlowResize(page);
    const sort = await repeat(() => press(page, '.column-sort', ''));
    const menu = await repeat(() => openMenu(page));
    const rows = await countChangedRows(page);
    await page.close();
    return [
      { measure: 'first of 5,000 tracks after their answer', value: firstRow, unit: 'ms', bound: 150 },
      frames('wheel', wheel),
      frames('scroll bar', scrollBar),
      frames('resized column', resize),
      { measure: '5,000 tracks in another order', value: sort, unit: 'ms', bound: 100 },
      { measure: 'menu of a track', value: menu, unit: 'ms', bound: 50 },
      { measure: 'rows that change with the playing track', value: rows, unit: '', bound: 2 },
    ];
  },
};
