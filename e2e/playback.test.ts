/*
 * Tests the music by what the media elements in the page really do. openPlayer signs in and calls
 * noteSounds before any card is pressed, listen reads the elements that are playing, and hearOne
 * waits until just one is left. The tests provoke delays, missing files, a lost network and a
 * refusing device through rules of the service, and compare the tracks they hear with the playlist
 * and the reports that the page sends.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { noteSounds } from './firstPlay';
import { type App, test, until } from './harness';
import { pressUnderPointer } from './press';

type Record = { id: string; _id: string; name: string; title: string; artistName: string };

async function openPlayer(app: App) {
  const page = await app.open('/', { user: 'location' });
  await page.getByRole('heading', { name: 'Recently played' }).waitFor();
  await noteSounds({ page });
  return page;
}

type Heard = { id: string; volume: number; time: number };

/** The tracks that are playing now, in the order in which they started. */
const listen = (page: Page): Promise<Heard[]> =>
  page.evaluate(() => {
    const { sounds } = window as unknown as { sounds: Set<HTMLMediaElement> };
    // An element that isn't paused may still be loading, so it only counts with a readyState above
    // 2, when it has data to go on. The id is the file's name: "/audio/abc.wav" gives "abc".
    // Sorting by position, furthest first, puts the leaving track before the coming one during a
    // fade.
    return [...sounds]
      .filter(({ paused, readyState }) => !paused && readyState > 2)
      .map(({ src, volume, currentTime }) => ({
        id: src.replace(/^.*\/|\.wav$/g, ''),
        volume,
        time: currentTime,
      }))
      .sort((one, other) => other.time - one.time);
  });

/** Waits until exactly one track is playing, and returns it. */
const hearOne = (page: Page, what: string, isWanted?: (heard: Heard) => boolean) =>
  until(what, async () => {
    const [only, ...others] = await listen(page);
    // Without isWanted the optional call gives undefined, which is not false, so any single track
    // will do. The position must be above zero, since a track at zero may not have begun to sound.
    return only && only.time > 0 && others.length === 0 && isWanted?.(only) !== false && only;
  });

const pressCard = (page: Page, name: string) =>
  pressUnderPointer(page.getByRole('button', { name: `Play ${name}` }).first());

async function findPlaylist({ service }: App, name: string) {
  const playlists = await service.records<{ name: string; _id: string; tracks: string[] }>('playlists');
  const playlist = playlists.find(each => each.name === name);
  if (!playlist) throw new Error(`No playlist is called ${name}`);
  return playlist;
}

test('one track fades into the next', async ({ app }) => {
  const { service } = app;
  const [tracks, users] = await Promise.all(['tracks', 'users'].map(name => service.records<Record>(name)));
  // Short tracks keep the test quick: a fade of 4 seconds in a track of 12 should begin at about
  // second 8. The records are changed before the page opens and loads them.
  await Promise.all([
    ...(tracks ?? []).map(({ id }) => service.change('tracks', id, { duration: 12 })),
    ...(users ?? []).map(({ id }) => service.change('users', id, { crossFadeDuration: 4 })),
  ]);
  const page = await openPlayer(app);
  await pressCard(page, 'Green Aisles');
  const first = await hearOne(page, 'the first track');

  // Each entry has the values of both tracks at the same moment. Only values of one entry are compared with each other,
  // so the test also passes on a slow machine.
  const looks: Heard[][] = [];
  // Each attempt also stores what it heard, so the wait collects the samples of the whole fade. It
  // ends when the first track is gone and another plays alone.
  const second = await until('the second track alone', async () => {
    const heard = await listen(page);
    looks.push(heard);
    return heard.length === 1 && heard[0]?.id !== first.id && heard[0];
  });
  // Samples with a single track have no coming one and drop out, which leaves those taken during
  // the fade.
  const during = looks.flatMap(([leaving, coming]) => (leaving && coming ? [{ leaving, coming }] : []));
  expect(during.length).toBeGreaterThan(10);
  for (const { leaving, coming } of during) {
    expect([leaving.id, coming.id]).toEqual([first.id, second.id]);
    // What one track loses the other gains: if the first played at 0.5, then 0.3 and 0.2 are a
    // valid pair.
    expect(leaving.volume + coming.volume).toBeCloseTo(first.volume, 1);
    // The position of the leaving track when the other began. At 10.1 and 2.0 seconds that is 8.1,
    // which is later than 7.7 and so in time.
    const begunAt = leaving.time - coming.time;
    expect(begunAt).toBeGreaterThan(7.7);
    // A late start shortens the fade to the rest of the track. In the same example 3.9 seconds
    // remain, so after 2.0 the share is about 0.51, and the coming volume may differ from that by
    // less than 0.2.
    const share = coming.time / Math.min(4, 12 - begunAt);
    expect(Math.abs(coming.volume / first.volume - share)).toBeLessThan(0.2);
  }
  expect(second.volume).toBeCloseTo(first.volume, 1);
  // One report for each of the two tracks, so the fade itself must not cause another.
  expect(await service.requests(/POST \/zones\/\w+\/playing/)).toHaveLength(2);
});

test('if the user starts music twice, the second music plays, even if the first request is slow', async ({
  app,
}) => {
  const page = await openPlayer(app);
  const playlist = await findPlaylist(app, 'Kitchen Prep');
  // Only the first change of the zone is slow, so the second one overtakes it.
  await app.rule({ method: 'PATCH', path: '/zones/:id', times: 1, delayMs: 1_500 });
  await pressCard(page, 'Green Aisles');
  await pressCard(page, 'Kitchen Prep');
  const { id } = await hearOne(page, 'the playlist', heard => playlist.tracks.includes(heard.id));
  // This pause is longer than the delay of 1.5 seconds. The late answer has arrived by then and
  // must not have replaced the music.
  await new Promise(resolve => setTimeout(resolve, 2_000));
  expect((await listen(page)).map(heard => heard.id)).toEqual([id]);
  const [zone] = (await app.service.records<{ mediaToPlay: { id: string } }>('zones')).filter(
    ({ mediaToPlay }) => mediaToPlay?.id === playlist._id,
  );
  expect(zone).toBeDefined();
});

test('skips a missing file, but waits if the network is missing', async ({ app }) => {
  const page = await openPlayer(app);
  const next = page.getByRole('button', { name: 'Next', exact: true });
  const playlist = await findPlaylist(app, 'Kitchen Prep');
  await pressCard(page, playlist.name);
  const first = await hearOne(page, 'the first track');

  // The next track is already preloaded, so the test lets the request for the track after it fail.
  const [second, missing, fourth] = playlist.tracks.slice(playlist.tracks.indexOf(first.id) + 1);
  await app.rule({ path: `/audio/${missing}.wav`, status: 404 });
  await next.click();
  await hearOne(page, 'the second track', ({ id }) => id === second);
  await next.click();
  await hearOne(page, 'the track behind the missing one', ({ id }) => id === fourth);
  const reports = await app.service.requests(/POST \/zones\/\w+\/playing/);
  // The missing track is reported as well, although nobody has heard it.
  expect(reports.map(({ body }) => (body as { trackId: string }).trackId)).toEqual([
    first.id,
    second,
    missing,
    fourth,
  ]);

  // A dropped connection has no status, unlike the 404 above, and the player must wait here
  // instead of skipping. The first click may still reach a preloaded track, so a second one
  // follows.
  await app.rule({ path: '/audio/:id.wav', drop: true });
  await next.click();
  await next.click();
  await until('the silence', async () => (await listen(page)).length === 0);
  const title = await page.title();
  await app.service.clearRules();
  await hearOne(page, 'the music', ({ id }) => id !== fourth);
  // The same title as during the silence shows that the player has waited for this track and not
  // moved on.
  expect(await page.title()).toBe(title);
});

test('if a device refuses a command, its state is restored, and the page plays nothing', async ({ app }) => {
  const { service } = app;
  const [zone] = (await service.records<Record>('zones')).filter(({ name }) => name === 'Shop floor');
  const [device] = (await service.records<Record & { brand: string }>('devices')).filter(({ brand }) =>
    /dudezid/i.test(brand),
  );
  await service.change('zones', zone?.id ?? '', { streamingDevice: device?._id });
  const page = await openPlayer(app);
  const pause = page.locator('#playing-bar-playback-controls').getByRole('button', { name: 'Pause' });
  await pause.waitFor();

  // The delay leaves time to see the button change to Play before the refusal brings Pause back.
  await app.rule({ method: 'POST', path: '/zones/:id/command', body: { success: false }, delayMs: 300 });
  app.expect(/Error sending zone command/);
  await pause.click();
  await page.locator('#playing-bar-playback-controls').getByRole('button', { name: 'Play' }).waitFor();
  await page.getByText('Could not connect to your device. Please try again.').waitFor();
  await pause.waitFor();
  // The music belongs to the device, so the page must stay silent even after the failure.
  expect(await listen(page)).toEqual([]);
});
