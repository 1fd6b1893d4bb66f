/*
 * Measures the player in the real page: the time from a button to the sound, the store updates
 * during playback, and the growth of the heap over many changes of track. `openPlayer` installs
 * `watchPlayer` before the page's scripts run, and the `watch` object it puts on `window` is the
 * state that all later steps share. The functions evaluated in the page press buttons through it
 * and wait for its counters. They change its fields as they go, so they can't overlap.
 */
import type { Page } from 'playwright-core';
import { median, type Bench, type Measure } from './measure';

const ROUNDS = 5;
/** The usual response time of a real server for track files. */
const RESPONSE_MS = 300;
const WATCHED_S = 10;
/**
 * These changes run without real sounds, which makes a thousand of them affordable. The 100 below
 * play real files. The text of the result names their sum, 1,100.
 */
const STAND_IN_CHANGES = 1_000;
const REAL_CHANGES = 100;

/** Set on the page's `window` by `watchPlayer`. */
type Watch = {
  /**
   * Only ever grows, like `plays`, so readers compare two values.
   */
  updates: number;
  /**
   * Counts calls of `play()`, including those made while `isPretending` is true.
   */
  plays: number;
  /** The last sound that has started: the time (`performance.now()`) and its URL. */
  sound?: { at: number; address: string };
  /**
   * The playback rate that the next call of `play()` applies.
   */
  speed: number;
  /** While this is true, audio elements load and play nothing, but `play()` resolves. */
  isPretending: boolean;
  /**
   * Clicks the playback control with this label. Nothing happens if no control has it at the
   * moment.
   */
  press(name: string): void;
  /** Rejects after ten seconds. */
  until(isDone: () => boolean, what: string): Promise<void>;
};

type WatchedWindow = { watch: Watch };

/** Runs before the page's first script: counts store updates, and records what audio elements play. */
function watchPlayer(token: string) {
  // The function reaches the page as source text, so the token comes in as an argument and
  // everything else has to be defined inside.
  localStorage.setItem('token', token);
  const watch: Watch = {
    updates: 0,
    plays: 0,
    speed: 1,
    isPretending: false,
    press: name =>
      document.querySelector<HTMLElement>(`#playing-bar-playback-controls [aria-label="${name}"]`)?.click(),
    async until(isDone, what) {
      const end = performance.now() + 10_000;
      while (!isDone()) {
        if (performance.now() > end) throw new Error(`${what}: nothing within 10 s`);
        await new Promise(resolve => setTimeout(resolve));
      }
    },
  };

  type Create = (...parts: unknown[]) => { dispatch: (action: object) => unknown };
  type Enhance = (create: Create) => Create;
  const count: Enhance =
    create =>
    (...parts) => {
      // The counter sits around the innermost store, so it counts the actions that get through the
      // middleware. What a middleware handles by itself, such as a thunk, isn't counted.
      const store = create(...parts);
      const { dispatch } = store;
      store.dispatch = action => {
        watch.updates += 1;
        return dispatch(action);
      };
      return store;
    };
  // Redux Toolkit calls this function of the Redux DevTools when it creates a store.
  const compose =
    (...steps: Enhance[]) =>
    (create: Create) =>
      steps.reduceRight((made, step) => step(made), count(create));

  const media = HTMLMediaElement.prototype;
  const { play } = media;
  // `src` is an accessor on the prototype. Its original setter is needed below to pass addresses
  // on.
  const source = Object.getOwnPropertyDescriptor(media, 'src') ?? {};
  media.play = function () {
    watch.plays += 1;
    if (watch.isPretending) return Promise.resolve();
    // An event's `timeStamp` is on the same clock as `performance.now()`, so a late run of this
    // listener doesn't lengthen the result.
    const note = ({ timeStamp: at }: Event) => (watch.sound = { at, address: this.src });
    this.addEventListener('playing', note, { once: true });
    // Set at every call, because loading a new file resets the rate to its default.
    this.playbackRate = watch.speed;
    return play.call(this);
  };
  // The getter stays as it was. While pretending, a new address is dropped, so the element keeps
  // the old one and loads nothing.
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
  // The zones panel opens by itself, and polls the devices of other zones while it is open.
  await page.locator('#zones-section').getByRole('button', { name: 'Close' }).click();
  await page.locator('#playing-bar-playback-controls').getByRole('button', { name: 'Play' }).click();
  // `plays` rises when `play()` is called, not when the sound is heard. The pause after it gives
  // the first track time to start.
  await page.waitForFunction(() => (window as unknown as WatchedWindow).watch.plays > 0);
  await page.waitForTimeout(3_000);
  return page;
}

/**
 * Milliseconds until a click on Next or Previous plays another track, and until a plain audio element plays the same
 * file.
 */
const takeRound = (page: Page, button: 'Next' | 'Previous') =>
  page.evaluate(async name => {
    const { watch } = window as unknown as WatchedWindow;
    const rest = (ms: number) => new Promise(resolve => setTimeout(resolve, ms));
    const measure = async (what: string, start: () => void) => {
      // Forgets the previous sound, so that `until` waits for a new one.
      watch.sound = undefined;
      const began = performance.now();
      start();
      await watch.until(() => watch.sound !== undefined, what);
      // Takes the time from the event, so the polling in `until` adds nothing to it. The fallback
      // only satisfies the compiler.
      const { at, address } = watch.sound ?? { at: NaN, address: '' };
      return { ms: at - began, address };
    };
    // The player has to come first, because the bare element then loads the address that the
    // player used.
    const player = await measure(`press on ${name}`, () => watch.press(name));
    await rest(300);
    // The player has to be silent while the bare element is measured: a sound of its own would
    // also be stored in `watch.sound`.
    watch.press('Pause');
    await rest(300);
    const audio = new Audio();
    const bare = await measure('bare element', () => {
      audio.src = `${player.address}?bare=${performance.now()}`; // not from the cache
      void audio.play();
    });
    audio.pause();
    // Leaves the player running, as the next round expects to find it, with some time to settle.
    watch.press('Play');
    await rest(1_200);
    return { player: player.ms, bare: bare.ms };
  }, button);

type Round = Awaited<ReturnType<typeof takeRound>>;

/**
 * The two medians are taken separately, so they may come from different rounds.
 */
const usual = (rounds: Round[]) => ({
  value: median(rounds.map(({ player }) => player)),
  baseline: median(rounds.map(({ bare }) => bare)),
  unit: 'ms',
});

async function measureHeap(page: Page) {
  const session = await page.context().newCDPSession(page);
  await session.send('HeapProfiler.enable');
  // Collects the garbage before reading the size, so the result covers what is still in use and
  // not what is merely waiting to be freed.
  for (let run = 0; run < 3; run++) await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  return usedSize / 1e6;
}

/** Clicks Next several times, each time after the track of the previous click has started. */
const pressNext = (page: Page, times: number) =>
  page.evaluate(async presses => {
    const { watch } = window as unknown as WatchedWindow;
    watch.isPretending = true;
    for (let press = 1; press <= presses; press++) {
      // Read before the click, so a `play()` that runs during the click is noticed as well.
      const { plays } = watch;
      watch.press('Next');
      await watch.until(() => watch.plays > plays, `press ${press} of ${presses} on Next`);
    }
    // The real sounds that follow need this: otherwise no track would play and none would reach
    // its end.
    watch.isPretending = false;
  }, times);

const playToTheirEnds = (page: Page, tracks: number) =>
  page.evaluate(async count => {
    const { watch } = window as unknown as WatchedWindow;
    // `changes` has made the tracks one second long, so at this speed each lasts about an eighth
    // of a second.
    watch.speed = 8;
    // The only click. After it, each further `play()` has to come from the player itself when a
    // track ends.
    watch.press('Next');
    for (let track = 1; track <= count; track++) {
      const { plays } = watch;
      await watch.until(() => watch.plays > plays, `end of track ${track} of ${count}`);
    }
  }, tracks);

export const playback: Measure = {
  name: 'playback',
  async take(bench) {
    const page = await openPlayer(bench);
    const next: Round[] = [];
    const previous: Round[] = [];
    const distant: Round[] = [];
    for (let round = 0; round < ROUNDS; round++) {
      next.push(await takeRound(page, 'Next'));
      previous.push(await takeRound(page, 'Previous'));
    }
    // Only the track files are delayed, for the player and the bare element alike, so their
    // difference remains the player's own share.
    await bench.service.rule({ path: '/audio/:id.wav', delayMs: RESPONSE_MS });
    for (let round = 0; round < ROUNDS; round++) distant.push(await takeRound(page, 'Next'));
    await bench.service.clearRules();

    const countUpdates = () => page.evaluate(() => (window as unknown as WatchedWindow).watch.updates);
    // The rule is removed by now, and the last round has left the player running.
    const before = await countUpdates();
    await page.waitForTimeout(WATCHED_S * 1_000);
    const updates = (await countUpdates()) - before;
    // Next has fixed bounds, while that of Previous depends on its baseline: 20 ms for the bare
    // element allow 70 ms. Eleven store updates in ten seconds are 1.1 a second, which just holds.
    return [
      { measure: 'press on Next until sound', ...usual(next), bound: 30 },
      { measure: `the same with sounds ${RESPONSE_MS} ms away`, ...usual(distant), bound: 50 },
      { measure: 'press on Previous until sound', ...usual(previous), bound: usual(previous).baseline + 50 },
      {
        measure: 'store updates while a track plays',
        value: updates / WATCHED_S,
        unit: 'a second',
        bound: 1.1,
      },
    ];
  },
};

export const changes: Measure = {
  name: 'changes',
  async take(bench) {
    const tracks = await bench.service.records<{ id: string }>('tracks');
    // Comes before the page opens, so the player gets the short tracks from the start.
    await Promise.all(tracks.map(({ id }) => bench.service.change('tracks', id, { duration: 1 })));
    const page = await openPlayer(bench);
    // The first 100 changes fill whatever the page keeps once, so that this isn't taken for
    // growth.
    await pressNext(page, 100);
    const before = await measureHeap(page);
    await pressNext(page, STAND_IN_CHANGES);
    await playToTheirEnds(page, REAL_CHANGES);
    // Negative if the heap has shrunk, which stays within the bound.
    const growth = (await measureHeap(page)) - before;
    return [{ measure: 'heap after 1,100 changes of track', value: growth, unit: 'MB', bound: 5 }];
  },
};
