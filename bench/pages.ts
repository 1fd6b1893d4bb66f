/*
 * Measures how soon the home page appears after a sign-in, and how long its opening blocks the
 * frames. `signIn` opens a new page in which `watchSignIn` takes the time and leaves it on
 * `window`. `pages.take` does this several times, then keeps one more page and switches between
 * two entries of the navigation. Each switch also yields a second at rest as the baseline.
 */
import type { Page } from 'playwright-core';
import { median, type Bench, type Measure } from './measure';

const SIGN_INS = 5;
const SWITCHES = 9;

/** Measures the time from the sign-in form's message with the session until the first cards have been painted. */
function watchSignIn() {
  let signedInAt: number | undefined;
  addEventListener('message', ({ data }) => {
    // `??=` keeps the time of the first such message, even if others follow.
    if (String(data).includes('refreshToken')) signedInAt ??= performance.now();
  });
  const look = () => {
    if (signedInAt === undefined || !document.querySelector('.home-sections .playlist-card')) {
      return requestAnimationFrame(look);
    }
    // `signedInAt` is set by now, as `look` has checked it. The `?? 0` only satisfies the
    // compiler.
    const note = () => void Object.assign(window, { signInMs: performance.now() - (signedInAt ?? 0) });
    void scheduler.postTask(note, { priority: 'user-blocking' });
  };
  look();
}

async function signIn({ service, browser }: Bench) {
  // `browser.newPage` creates a context of its own, so no session is left from an earlier visit.
  const page = await browser.newPage({ viewport: { width: 1280, height: 800 } });
  await page.addInitScript(watchSignIn);
  await page.goto(`${service.origin}/login`);
  await page.frameLocator('iframe.sign-in-frame').getByRole('button', { name: 'One location' }).click();
  const ms = await (await page.waitForFunction(() => 'signInMs' in window && window.signInMs)).jsonValue();
  return { page, ms: Number(ms) };
}

/**
 * The longest time between two frames within one second. With `entry`, first clicks this entry of the navigation.
 */
const findLongestFrame = (page: Page, entry?: string) =>
  page.evaluate(async id => {
    // Resolves to the frame's own timestamp, so the differences below are the times between
    // frames.
    const nextFrame = () => new Promise<number>(requestAnimationFrame);
    let last = await nextFrame();
    const end = last + 1000;
    // Clicks after the first timestamp, so the work done by the click itself counts towards the
    // first difference.
    if (id) document.getElementById(id)?.click();
    let longest = 0;
    while (last < end) {
      const now = await nextFrame();
      // Frames at 0, 17, 67 and 84 ms give 50.
      longest = Math.max(longest, now - last);
      last = now;
    }
    return longest;
  }, entry);

export const pages: Measure = {
  name: 'pages',
  async take(bench) {
    const signIns = [];
    for (let visit = 0; visit < SIGN_INS; visit++) {
      const { page, ms } = await signIn(bench);
      signIns.push(ms);
      await page.close();
    }

    const { page } = await signIn(bench);
    // Lets the loading that follows the sign-in settle, so it doesn't count as part of the first
    // switch.
    await page.waitForTimeout(3000);
    const resting = [];
    const arriving = [];
    for (let visit = 0; visit < SWITCHES; visit++) {
      // Leaves the home page. The result is dropped, but the second it takes lets the other page
      // come to rest before the baseline is taken.
      await findLongestFrame(page, 'create-button');
      resting.push(await findLongestFrame(page));
      arriving.push(await findLongestFrame(page, 'home'));
    }
    await page.close();

    return [
      { measure: 'home page after the sign-in', value: median(signIns), unit: 'ms', bound: 480 },
      {
        measure: 'longest frame while the home page opens',
        value: median(arriving),
        unit: 'ms',
        baseline: median(resting),
        bound: 33.4, // two frames at 60 Hz
      },
    ];
  },
};
