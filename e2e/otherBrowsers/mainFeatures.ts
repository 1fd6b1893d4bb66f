/*
 * Runs the same user scenarios in Firefox and in WebKit, each browser with a local service of its
 * own. The service and the browser start once and are shared by the tests of that browser, while
 * the service is reset before each test. The tests act through BrowserUser, and check the result
 * in the page or in the service's records, waiting with until because both change some time after
 * the input.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import { LocalService } from '../service';
import { until } from '../until';
import type { Browser } from './browser';
import { startFirefox } from './firefox';
import { BrowserUser } from './browserUser';
import { startWebKit } from './webkit';

// The most important features, in the browsers that the other tests don't use.

type Named = { _id: string; name: string; tracks: string[] };

const ROW_PX = 64;
const PLAYER = '#playing-bar-playback-controls button';

describe.each([
  { name: 'Firefox', start: startFirefox },
  { name: "Safari's engine", start: startWebKit },
])('$name', ({ name, start }) => {
  let service: LocalService;
  let browser: Browser;
  let user: BrowserUser;

  beforeAll(async () => {
    [service, browser] = await Promise.all([LocalService.start(), start()]);
    user = new BrowserUser(browser, service);
  });
  afterAll(async () => {
    // Both are optional because this also runs when the start has failed and left them unset.
    await browser?.close();
    service?.stop();
  });
  beforeEach(async context => {
    await service.reset();
    // The picture shows the page as the failed test left it. Characters that don't suit a file
    // name become hyphens: "Safari's engine saves the typed hours" turns into
    // "Safari-s-engine-saves-the-typed-hours".
    context.onTestFailed(async () => {
      mkdirSync('e2e/failures', { recursive: true });
      const file = `${name} ${context.task.name}`.replace(/\W+/g, '-');
      writeFileSync(`e2e/failures/${file}.png`, await browser.takePicture(), 'base64');
    });
  });

  const findRecord = async (collection: string, wanted: string) => {
    const found = (await service.records<Named>(collection)).find(record => record.name === wanted);
    if (!found) throw new Error(`${collection} have no ${wanted}`);
    return found;
  };

  it('plays a track and fades into the next one without a click', async () => {
    const tracks = await service.records<{ id: string }>('tracks');
    // With tracks of 12 seconds and a fade of 4, the next track is due about 8 seconds after the
    // one before, so the third begins after roughly 16 seconds.
    await Promise.all(tracks.map(({ id }) => service.change('tracks', id, { duration: 12 })));
    const users = await service.records<{ id: string }>('users');
    await Promise.all(users.map(({ id }) => service.change('users', id, { crossFadeDuration: 4 })));
    await user.open('/', 'location');
    await user.find(PLAYER, 'Play');
    // This must run before the press on Play, since it only notices elements whose play method is
    // called afterwards. A track counts once it is louder than 0.4, and the comparison with the
    // last entry keeps its repeated timeupdate events from adding it again.
    await user.run(() => {
      const heard: string[] = [];
      const { play } = HTMLMediaElement.prototype;
      HTMLMediaElement.prototype.play = function () {
        this.addEventListener('timeupdate', () => {
          if (!this.paused && this.volume > 0.4 && heard.at(-1) !== this.src) heard.push(this.src);
        });
        return play.call(this);
      };
      Object.assign(window, { heard });
    });
    await user.press(PLAYER, 'Play');
    const listen = () => user.run(() => (window as unknown as { heard: string[] }).heard.length);
    await until('the third track', async () => (await listen()) > 2, 90_000);
  });

  it('finds a playlist and moves its tracks', async () => {
    await user.open('/', 'location');
    await user.press('button, input', 'Search');
    await user.type('kitchen prep');
    // While the user types, the results change, so an earlier click could hit the wrong one.
    const countHits = () => user.run(() => document.querySelectorAll('[role=option]').length);
    await until('the only hit', async () => (await countHits()) === 2);
    await user.press('[role=option]', 'Playlist');
    const readOrder = async () => (await findRecord('playlists', 'Kitchen Prep')).tracks.slice(0, 3);
    // A row's title is its first line with three word characters in succession, which passes over
    // short lines such as "12" or "2:05".
    const readTitles = () =>
      user.run(() =>
        [...document.querySelectorAll<HTMLElement>('.song-row')]
          .slice(0, 3)
          .map(({ innerText }) => innerText.split('\n').find(text => /\w{3}/.test(text))),
      );
    // The callback returns the titles themselves once three rows have one, so the wait ends with
    // the value that is compared later.
    const titles = await until('the songs', async () => {
      const shown = await readTitles();
      return shown.length === 3 && shown.every(Boolean) && shown;
    });
    const order = await readOrder();
    // Each move drags the first row below the third: A B C becomes B C A, and after the second
    // move C A B.
    const afterMoves = <T>([first, second, third]: T[]) => [third, first, second];
    for (let move = 0; move < 2; move += 1) {
      const before = await readOrder();
      const from = await user.find('.song-row .song-figure');
      await user.drag(from, { x: from.x, y: from.y + 2.2 * ROW_PX });
      // The next drag starts only when the service has stored this one, so the two moves can't
      // mix.
      await until('another order', async () => (await readOrder())[0] !== before[0]);
      // A mouse press right after the last one would be a double click.
      await new Promise(resolve => setTimeout(resolve, 1_000));
    }
    expect(await readOrder()).toEqual(afterMoves(order));
    // The page is polled, as it may show the new order later than the service has it.
    await expect.poll(readTitles, { timeout: 5_000 }).toEqual(afterMoves(titles));
  });

  it('saves the typed hours of a slot', async () => {
    const { _id } = await findRecord('schedules', 'Shop Week');
    await user.open(`/schedule/${_id}`, 'location');
    await user.press('.schedule-tile', 'Slow Sunday');
    await user.press('input', 'Start time');
    await user.type('8');
    await user.press('input', 'End time');
    await user.type('9.30');
    await user.press('[role=dialog] button', 'Save');
    // The tile's text joins the name and the hours without a space. Both inputs appear in full
    // form: "8" as 08:00 and "9.30" as 09:30.
    await user.find('.schedule-tile', 'Slow Sunday08:00 - 09:30');
  });

  it('Back closes a menu on the first page, and then leaves the page', async () => {
    await user.open('/', 'location');
    await user.press('#profile-button');
    await user.find('.menu-shade');
    const goBack = () => user.run(() => history.back());
    await goBack();
    await until('the end of the menu', () => user.run(() => document.querySelector('.menu-shade') === null));
    // The first step back may only close the menu, so the path has to be unchanged before the
    // second step leaves the application.
    expect(await user.run(() => location.pathname)).toBe('/');
    await goBack();
    await until('the page before', () => user.run(() => location.pathname === '/favicon.ico'));
  });
});
