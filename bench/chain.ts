/*
 * Times three actions of a user on one page: starting a station, a quick search and opening a
 * location's form. `chain.take` first runs them on the resting page, then creates a playlist and
 * runs them again while the zones are edited. The medians of the first run become the baselines of
 * the second. The helpers share the page and leave it ready for the next one, so they run strictly
 * one after another.
 */
import type { Page } from 'playwright-core';
import { median, type Bench, type Measure } from './measure';

const ROUNDS = 5;
const DELAY_MS = 100;

/** Stores the time at which the last sound has started to play. */
function watchSounds() {
  // Playwright sends this function to the page as source text, so it can't use anything from the
  // module around it. The original `play` is kept because the replacement still has to start the
  // sound.
  const { play } = HTMLMediaElement.prototype;
  HTMLMediaElement.prototype.play = function () {
    // The listener is added before `play` is called, so the event can't be missed.
    this.addEventListener('playing', () => Object.assign(window, { soundedAt: performance.now() }), {
      once: true,
    });
    return play.call(this);
  };
}

async function openOffice({ service, browser }: Bench) {
  const context = await browser.newContext({ viewport: { width: 1440, height: 900 } });
  await service.endTours(context);
  const token = JSON.stringify(await service.session('brand-admin'));
  await context.addInitScript(session => localStorage.setItem('token', session), token);
  await context.addInitScript(watchSounds);
  const page = await context.newPage();
  await page.goto(`${service.origin}/my-library`);
  await page.waitForTimeout(5_000);
  return page;
}

/**
 * Both ends of a measurement have to come from this clock: `performance.now()` counts from the
 * start of the page's document, so Node's own clock isn't comparable with it.
 */
const clock = (page: Page) => page.evaluate(() => performance.now());

/**
 * Milliseconds from the click until sound. Repeated calls alternate between two stations, because the one that is
 * playing has no Play button.
 */
async function play(page: Page) {
  await page.locator('#brand-library-button').click();
  const button = page.getByRole('button', { name: /^Play (Second Pour|Lobby at Dusk)$/ }).first();
  await button.waitFor({ state: 'attached' });
  const began = await clock(page);
  await button.dispatchEvent('click');
  // `soundedAt` still holds the time of the previous call, so only a later one counts. The
  // function returns the time itself, which keeps the delay of Playwright's polling out of the
  // result.
  const sounded = await page.waitForFunction(
    after => 'soundedAt' in window && Number(window.soundedAt) > after && window.soundedAt,
    began,
  );
  return Number(await sounded.jsonValue()) - began;
}

/**
 * 12 consonants times 5 vowels make 60 texts. `search` takes them from the end ("tu", "to", "ti"
 * …), and the two runs of `takeRounds` need at most 10.
 */
const SYLLABLES = [...'bcdfglmnprst'].flatMap(sound => [...'aeiou'].map(vowel => sound + vowel));

/**
 * Milliseconds until the first song is shown. Each search needs a new text, because the songs of an earlier one are
 * cached.
 */
async function search(page: Page) {
  await page.keyboard.press('Control+k');
  const began = await clock(page);
  await page.keyboard.insertText(SYLLABLES.pop() ?? '');
  await page
    .locator('.search-hit-subtitle', { hasText: /^Song •/ })
    .first()
    .waitFor();
  const ms = (await clock(page)) - began;
  await page.keyboard.press('Escape');
  return ms;
}

async function editLocation(page: Page) {
  await page.locator('#my-locations-button').click();
  await page
    .getByRole('button', { name: /^Menu / })
    .first()
    .click();
  const entry = page.getByRole('menuitem', { name: 'Edit location' });
  await entry.waitFor();
  // The clock starts when the menu is already open, so only the form is measured.
  const began = await clock(page);
  await entry.click();
  await page.getByLabel('Name', { exact: true }).waitFor();
  return (await clock(page)) - began;
}

/**
 * `isOver` is asked before each round, never within one, so a round that has begun is completed.
 * Without any round the medians are NaN.
 */
async function takeRounds(page: Page, isOver: () => boolean | Promise<boolean> = () => false) {
  const plays = [];
  const searches = [];
  const forms = [];
  for (let round = 0; round < ROUNDS && !(await isOver()); round++) {
    plays.push(await play(page));
    searches.push(await search(page));
    forms.push(await editLocation(page));
  }
  return { play: median(plays), search: median(searches), form: median(forms) };
}

/** How much slower the page gets while it allows a new playlist in 600 zones, with a request for each. */
export const chain: Measure = {
  name: 'chain',
  async take(bench) {
    const { service } = bench;
    await service.reset({ world: 'large' });
    // The delay stays for both runs, so the baselines contain it too.
    await service.rule({ path: '/*', delayMs: DELAY_MS });
    const page = await openOffice(bench);
    const resting = await takeRounds(page);

    await page.locator('#create-button').click();
    await page.getByText('Playlists', { exact: true }).first().click();
    await page.getByRole('button', { name: 'Create a playlist' }).click();
    await page.waitForURL('**/playlist/*');
    const countEdits = async () => (await service.requests(/^PATCH \/zones\//)).length;
    const before = await countEdits();
    // Ends after five rounds or 600 further edits, whichever comes first.
    const busy = await takeRounds(page, async () => (await countEdits()) >= before + 600);
    await page.context().close();
    await service.clearRules();

    // With a resting median of 120 ms, for example, the busy one may take up to 420 ms.
    const compare = (measure: string, name: keyof typeof busy) => ({
      measure: `${measure} while 600 zones are edited`,
      value: busy[name],
      unit: 'ms',
      baseline: resting[name],
      bound: resting[name] + 300,
    });
    return [
      compare('press on Play until sound', 'play'),
      compare('the quick search', 'search'),
      compare('"Edit location"', 'form'),
    ];
  },
};
