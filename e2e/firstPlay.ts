import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { until } from './harness';
import { pressUnderPointer } from './press';
import type { LocalService } from './service';

/** A page, in a browser or a desktop window, and its service. */
type Stage = { page: Page; service: LocalService };

const signInForm = ({ page }: Stage) => page.frameLocator('iframe.sign-in-frame');

/** Collects the page's audio elements when they start to play: some aren't in the document. */
export const noteSounds = ({ page }: Pick<Stage, 'page'>) =>
  page.evaluate(() => {
    const sounds = new Set<HTMLMediaElement>();
    const { play } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.play = function () {
      sounds.add(this);
      return play.call(this);
    };
    Object.assign(window, { sounds });
  });

export const countSounds = ({ page }: Pick<Stage, 'page'>) =>
  page.evaluate(() => {
    const { sounds } = window as unknown as { sounds: Set<HTMLMediaElement> };
    return [...sounds].filter(({ paused }) => !paused).length;
  });

const hears = ({ page }: Stage, trackId: string) =>
  until(`the sound of ${trackId}`, () =>
    page.evaluate(id => {
      const { sounds } = window as unknown as { sounds: Set<HTMLMediaElement> };
      return [...sounds].some(
        ({ src, paused, volume, currentTime }) =>
          src.includes(id) && !paused && volume > 0 && currentTime > 0.2,
      );
    }, trackId),
  );

/** The last report of what the zone plays. */
async function readZone({ service }: Stage) {
  const reports = await service.requests(/POST \/zones\/\w+\/playing$/);
  return reports.at(-1)?.body as { trackId: string } | undefined;
}

type Place = Pick<Page, 'getByRole'>;

const buttonIn = (place: Place, name: string | RegExp) => place.getByRole('button', { name }).first();

/**
 * Presses `key` until the button has the focus. From the start of the page, "Shift+Tab" reaches the player sooner than
 * "Tab".
 */
async function tabTo({ page }: Stage, place: Place, name: string | RegExp, key = 'Tab') {
  const button = buttonIn(place, name);
  await button.waitFor();
  for (let presses = 0; presses < 80; presses++) {
    await page.keyboard.press(key);
    if (await button.evaluate(element => element === document.activeElement)) return;
  }
  throw new Error(`The keyboard does not reach "${name}"`);
}

type Press = (stage: Stage, place: Place, name: string | RegExp, key?: string) => Promise<void>;

export const MEANS = {
  async mouse(_, place, name) {
    await pressUnderPointer(buttonIn(place, name));
  },
  async keyboard(stage, place, name, key) {
    await tabTo(stage, place, name, key);
    await stage.page.keyboard.press('Enter');
  },
} satisfies Record<string, Press>;

/** Signs in, plays a station, and waits for its second track. */
export async function walkToFirstPlay(stage: Stage, press: Press) {
  const { page, service } = stage;
  // 40 seconds: a play counts after 30 seconds, and the test has to wait until the track ends.
  const tracks = await service.records<{ id: string; title: string }>('tracks');
  await Promise.all(tracks.map(({ id }) => service.change('tracks', id, { duration: 40 })));

  await noteSounds(stage);
  await press(stage, signInForm(stage), 'One location');
  await page.getByRole('heading', { name: 'Recently played' }).waitFor();
  await press(stage, page, 'Play Green Aisles');

  const { trackId } = await until('the report of the zone', () => readZone(stage));
  await hears(stage, trackId);
  const titleOf = (id: string) => tracks.find(track => track.id === id)?.title ?? '';
  const bar = page.locator('#playing-bar');
  await bar.getByText(titleOf(trackId), { exact: true }).first().waitFor();
  await until('the title', async () => (await page.title()).startsWith(`${titleOf(trackId)} | `));
  await page.getByRole('button', { name: 'Pause Green Aisles' }).first().waitFor();
  await press(stage, bar, 'Queue', 'Shift+Tab');
  await until('the queue', async () => (await page.locator('#queue-section .queue-song').count()) > 5);

  const readPlays = () => service.requests(/POST \/last_played$/);
  const [play] = await until(
    'the count of the play',
    async () => {
      const plays = await readPlays();
      return plays.length > 0 && plays;
    },
    40_000,
  );
  expect(play?.body).toMatchObject({ songId: trackId });

  const next = await until('the next track', async () => {
    const zone = await readZone(stage);
    return zone?.trackId !== trackId && zone;
  });
  await hears(stage, next.trackId);
  await bar.getByText(titleOf(next.trackId), { exact: true }).first().waitFor();
  expect(await readPlays()).toHaveLength(1);
}
