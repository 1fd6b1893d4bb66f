import type { Page } from 'playwright-core';
import { median, type Bench, type Measure } from './measure';

const ROUNDS = 9;
const WATCHED_S = 20;
const STAND_IN_CHANGES = 1_000;
const REAL_CHANGES = 100;

/** What the page tells the bench. */
type Watch = {
  updates: number;
  plays: number;
  /** The audio elements only pretend. */
  isPretending: boolean;
  heard?: (sound: HTMLMediaElement) => void;
};

/** Looks at the page's stores and audio elements from outside, before its first script runs. */
function watchPlayer(token: string) {
  localStorage.setItem('token', token);
  const watch: Watch = { updates: 0, plays: 0, isPretending: false };

  type Create = (...parts: unknown[]) => { dispatch: (action: object) => unknown };
  type Enhance = (create: Create) => Create;
  const count: Enhance =
    create =>
    (...parts) => {
      const store = create(...parts);
      const { dispatch } = store;
      store.dispatch = action => {
        watch.updates += 1;
        return dispatch(action);
      };
      return store;
    };
  // The place that developers' tools use.
  const compose =
    (...steps: Enhance[]) =>
    (create: Create) =>
      steps.reduceRight((made, step) => step(made), count(create));

  const media = HTMLMediaElement.prototype;
  const { play } = media;
  const source = Object.getOwnPropertyDescriptor(media, 'src') ?? {};
  media.play = function () {
    watch.plays += 1;
    if (watch.isPretending) return Promise.resolve();
    this.addEventListener('playing', () => watch.heard?.(this), { once: true });
    return play.call(this);
  };
  Object.defineProperty(media, 'src', {
    ...source,
    set(address: string) {
      if (!watch.isPretending) source.set?.call(this, address);
    },
  });
  Object.assign(window, { watch, __REDUX_DEVTOOLS_EXTENSION_COMPOSE__: () => compose });
}

async function openPlayer({ service, browser }: Bench) {
  const context = await browser.newContext({ viewport: { width: 1300, height: 800 } });
  await service.endTours(context);
  await context.addInitScript(watchPlayer, JSON.stringify(await service.session('location')));
  const page = await context.newPage();
  await page.goto(service.origin);
  // Opens by itself, and follows the devices of other zones while it is open.
  await page.locator('#zones-section').getByRole('button', { name: 'Close' }).click();
  await page.locator('#playing-bar-playback-controls').getByRole('button', { name: 'Play' }).click();
  await page.waitForFunction(() => (window as unknown as { watch: Watch }).watch.plays > 0);
  await page.waitForTimeout(3_000);
  return page;
}

/**
 * Milliseconds from a press until the other track sounds, and until a bare element does with the same
 * file. It goes to and fro between two tracks, since the local service composes a tune when it is first
 * asked for.
 */
const takeRound = (page: Page, button: 'Next' | 'Previous') =>
  page.evaluate(async name => {
    const { watch } = window as unknown as { watch: Watch };
    const press = (name: string) =>
      document.querySelector<HTMLElement>(`#playing-bar-playback-controls [aria-label="${name}"]`)?.click();
    const rest = () => new Promise(resolve => setTimeout(resolve, 300));
    const measure = async (start: () => void) => {
      const began = performance.now();
      const sound = new Promise<HTMLMediaElement>(resolve => (watch.heard = resolve));
      start();
      const { src } = await sound;
      return { ms: performance.now() - began, src };
    };
    const player = await measure(() => press(name));
    await rest();
    press('Pause');
    await rest();
    const audio = new Audio();
    const bare = await measure(() => {
      audio.src = `${player.src}?bare`; // nothing kept from the first time
      void audio.play();
    });
    audio.pause();
    await rest();
    return { player: player.ms, bare: bare.ms };
  }, button);

async function measureHeap(page: Page) {
  const session = await page.context().newCDPSession(page);
  await session.send('HeapProfiler.enable');
  for (let run = 0; run < 3; run++) await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  return usedSize / 1e6;
}

/** Presses Next so often, each time once the track before has been started. */
const pressNext = (page: Page, times: number) =>
  page.evaluate(async presses => {
    const { watch } = window as unknown as { watch: Watch };
    watch.isPretending = true;
    for (let press = 0; press < presses; press++) {
      const before = watch.plays;
      document.querySelector<HTMLElement>('#playing-bar-playback-controls [aria-label="Next"]')?.click();
      while (watch.plays === before) await new Promise(resolve => setTimeout(resolve));
    }
    watch.isPretending = false;
  }, times);

async function measureGrowth(bench: Bench) {
  const tracks = await bench.service.records<{ id: string }>('tracks');
  await Promise.all(tracks.map(({ id }) => bench.service.change('tracks', id, { duration: 1 })));
  const page = await openPlayer(bench);
  await pressNext(page, 100);
  const before = await measureHeap(page);
  await pressNext(page, STAND_IN_CHANGES);
  await page.evaluate(async changes => {
    const { watch } = window as unknown as { watch: Watch };
    const end = watch.plays + changes;
    document.querySelector<HTMLElement>('#playing-bar-playback-controls [aria-label="Next"]')?.click();
    while (watch.plays < end) await new Promise(resolve => setTimeout(resolve, 100));
  }, REAL_CHANGES);
  const growth = (await measureHeap(page)) - before;
  await page.context().close();
  return growth;
}

export const playback: Measure = {
  name: 'playback',
  async take(bench) {
    const page = await openPlayer(bench);
    const rounds = [];
    await takeRound(page, 'Next');
    for (let round = 0; round < ROUNDS; round++) {
      rounds.push(await takeRound(page, round % 2 ? 'Next' : 'Previous'));
    }
    const bare = median(rounds.map(round => round.bare));

    await page.locator('#playing-bar-playback-controls').getByRole('button', { name: 'Play' }).click();
    await page.waitForTimeout(2_000);
    const countUpdates = () => page.evaluate(() => (window as unknown as { watch: Watch }).watch.updates);
    const before = await countUpdates();
    await page.waitForTimeout(WATCHED_S * 1_000);
    const updates = (await countUpdates()) - before;
    await page.context().close();

    return [
      {
        measure: 'press until sound',
        value: median(rounds.map(round => round.player)),
        unit: 'ms',
        baseline: bare,
        bound: bare + 50,
      },
      {
        measure: 'store updates while a track plays',
        value: updates / WATCHED_S,
        unit: 'a second',
        bound: 1.1,
      },
      {
        measure: 'heap after 1,100 changes of track',
        value: await measureGrowth(bench),
        unit: 'MB',
        bound: 5,
      },
    ];
  },
};
