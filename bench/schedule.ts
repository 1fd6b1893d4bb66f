import type { Locator, Page } from 'playwright-core';
import { median, type Measure } from './measure';

const VISITS = 5;
const FRAMES = 400;
const DAYS = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];
const SLOTS = '/timeslots/calendar/:id';

type Named = { id: string; name: string; createdBy: string };

/** 100 slots of one hour each, from 6:00 on. */
function planWeek(playlists: Named[]) {
  const toHour = (hour: number) => ({ hour: `${String(hour).padStart(2, '0')}:00:00` });
  return Array.from({ length: 100 }, (_, at) => {
    const hour = 6 + Math.floor(at / DAYS.length);
    return {
      id: `slot ${at}`,
      station: null,
      playlist: playlists[at % playlists.length]?.id,
      days: [DAYS[at % DAYS.length]],
      timeSlot: { timezone: 'Europe/Berlin', start: toHour(hour), end: toHour(hour + 1) },
    };
  });
}

/** Measures the time from the response with the slots until all of them have been painted. */
function watchWeek() {
  performance.setResourceTimingBufferSize(1000); // cover images alone fill the default of 250 entries
  const look = () => {
    if (document.querySelectorAll('.schedule-tile').length < 100) return requestAnimationFrame(look);
    void scheduler.postTask(
      () => {
        const shownAt = performance.now();
        const answer = performance
          .getEntriesByType('resource')
          .find(({ name }) => name.includes('/timeslots/'));
        const answeredAt = answer instanceof PerformanceResourceTiming ? answer.responseEnd : NaN;
        Object.assign(window, { weekMs: shownAt - answeredAt });
      },
      { priority: 'user-blocking' },
    );
  };
  look();
}

/** The percentage of frames that are dropped at 60 Hz. */
const findLostFrames = (page: Page) =>
  page.evaluate(async count => {
    let lost = 0;
    for (let frame = 0, last = await new Promise<number>(requestAnimationFrame); frame < count; frame++) {
      const now = await new Promise<number>(requestAnimationFrame);
      if (now - last > 25) lost += 1;
      last = now;
    }
    return (100 * lost) / count;
  }, FRAMES);

/** Drags a tile, held `depth` pixels below its upper edge. Returns the percentage of dropped frames. */
async function drag(page: Page, tile: Locator, depth: number) {
  const box = await tile.boundingBox();
  if (!box) throw new Error('No slot to drag');
  const [x, y] = [box.x + box.width / 2, box.y + depth];
  await page.mouse.move(x, y);
  await page.mouse.down();
  const lost = findLostFrames(page);
  let isOver = false;
  void lost.finally(() => (isOver = true));
  for (let at = 0; !isOver; at++) await page.mouse.move(x + (at % 60) * 5, y + (at % 40) * 5);
  await page.mouse.up();
  return lost;
}

export const schedule: Measure = {
  name: 'schedule',
  async take({ service, browser }) {
    const own = (await service.records<Named>('playlists')).filter(
      ({ createdBy }) => createdBy === 'Clara Moreau',
    );
    const week = (await service.records<Named>('schedules')).find(({ name }) => name === 'Shop Week');
    const slots = planWeek(own);
    const session = JSON.stringify(await service.session('location'));
    const context = await browser.newContext({ viewport: { width: 1920, height: 1080 } });
    await service.endTours(context);
    await context.addInitScript(token => localStorage.setItem('token', token), session);
    await context.addInitScript(watchWeek);

    const visits = [];
    let page = await context.newPage();
    for (let visit = 0; visit < VISITS; visit++) {
      await page.close();
      page = await context.newPage();
      await service.rule({ path: SLOTS, body: slots, hold: 'slots' });
      await page.goto(`${service.origin}/schedule/${week?.id}`);
      await page.locator('.schedule-row-skeleton').first().waitFor();
      // Called before the response arrives: the call takes time in the page, which would count as rendering.
      const shown = page.waitForFunction(() => 'weekMs' in window && window.weekMs);
      await page.waitForTimeout(2000);
      await service.release('slots');
      visits.push(Number(await (await shown).jsonValue()));
    }

    await service.rule({ path: SLOTS, body: slots });
    await service.rule({ method: 'PATCH', path: '/calendars/:id/timeslots/:slot', body: {} });
    const tile = page.locator('.schedule-tile').first();
    await tile.evaluate(element => element.scrollIntoView({ block: 'center' }));
    await page.waitForTimeout(2000);
    const resting = await findLostFrames(page);
    const moving = await drag(page, tile, 40);
    await page.waitForTimeout(1000);
    const resizing = await drag(page, page.locator('.schedule-tile').nth(1), 3);
    await context.close();
    const frames = (what: string, value: number) => ({
      measure: `frames lost while a slot is ${what}`,
      value,
      unit: '%',
      baseline: resting,
      bound: 1,
    });
    return [
      { measure: 'a week of 100 slots after its data', value: median(visits), unit: 'ms', bound: 100 },
      frames('moved', moving),
      frames('resized', resizing),
    ];
  },
};
