import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type {} from '../src/bridgeTypes';
import { test } from './desktop';
import type { DesktopApp } from './desktopApp';
import { countSounds, MEANS, noteSounds } from './firstPlay';
import type { LocalService } from './service';
import { until } from './until';

// Tests that need both the page and the host.

const choose = (app: DesktopApp, ...path: string[]) => app.ask('click', { where: 'menu', path });

type Item = { label: string; enabled: boolean; items?: Item[] };

async function isOffered(app: DesktopApp, label: string) {
  const { items } = await app.ask('menu');
  return (items as Item[])
    .flatMap(({ items = [] }) => items)
    .some(item => item.label === label && item.enabled);
}

test('creates a playlist from the menu and opens its page', async ({ desktop }) => {
  const app = await desktop.start({ user: 'location' });
  const page = await app.page();
  await until('the menu of the user', () => isOffered(app, 'New Playlist'));
  await choose(app, 'File', 'New Playlist');
  await until('the page of the playlist', async () => page.url().includes('#/playlist/'));
});

test("panels don't cover the title bar in a small window", async ({ desktop }) => {
  const app = await desktop.start({ user: 'location', platform: 'darwin' });
  const page = await app.page();
  await app.ask('resize', { width: 780, height: 600 });
  await page.getByRole('heading', { name: 'Recently played' }).waitFor();
  await until('the menu of the user', () => isOffered(app, 'Toggle Queue'));
  await choose(app, 'View', 'Toggle Queue');
  const panel = page.getByRole('dialog', { name: 'Now playing view' });
  await panel.waitFor();
  expect((await panel.boundingBox())?.y).toBeGreaterThanOrEqual(48);
});

test('music continues in a closed window on macOS until the user signs out', async ({ desktop }) => {
  const app = await desktop.start({ user: 'location', platform: 'darwin' });
  const stage = { page: await app.page(), service: desktop.service };
  await stage.page.getByRole('heading', { name: 'Recently played' }).waitFor();
  await noteSounds(stage);
  await MEANS.mouse(stage, stage.page, 'Play Green Aisles');
  await until('the menu of a playing track', () => isOffered(app, 'Pause'));
  await app.ask('closeWindow');
  expect(await app.ask('windows')).toMatchObject([{ isVisible: false }]);
  await until('the sound', async () => (await countSounds(stage)) > 0);
  await app.ask('click', { where: 'dock', path: ['Pause'] });
  await until('silence', async () => (await countSounds(stage)) === 0);
  await until('the menu of a paused track', () => isOffered(app, 'Play'));
  await app.ask('click', { where: 'tray', path: ['Play'] });
  await until('the sound again', async () => (await countSounds(stage)) > 0);

  await choose(app, 'Orvalia', 'Log Out');
  await until('the sign-in page', async () => stage.page.url().endsWith('#/login'));
  await until('the end of the music', async () => (await countSounds(stage)) === 0);
  expect(await stage.page.evaluate(() => localStorage.getItem('token'))).toBeNull();
  await until('the menu of nobody', async () => !(await isOffered(app, 'New Playlist')));
});

test('the music continues after a crash of the page', async ({ desktop }) => {
  const app = await desktop.start({ user: 'location' });
  const play = (await app.page()).locator('#playing-bar').getByRole('button', { name: 'Play', exact: true });
  await play.click();
  await until('the menu of a playing track', () => isOffered(app, 'Pause'));
  await app.crashPage();
  await until('the sound', async () =>
    (await app.page()).evaluate(() => {
      const audio = document.querySelector<HTMLAudioElement>('#audio');
      return audio !== null && !audio.paused && audio.currentTime > 0;
    }),
  );
});

const TRACK_COUNT = 4;

/** Reduces a playlist to a few short tracks, because the service takes time to generate their sound. */
async function shortenPlaylist(service: LocalService, id: string) {
  const playlists = await service.records<{ id: string; tracks: string[] }>('playlists');
  const tracks = playlists.find(playlist => playlist.id === id)?.tracks.slice(0, 2 * TRACK_COUNT) ?? [];
  await Promise.all([
    service.change('playlists', id, { tracks }),
    ...tracks.map(track => service.change('tracks', track, { duration: 2 })),
  ]);
}

/** Downloads the first tracks of the user's first playlist. Returns the playlist's id. */
async function downloadPlaylist(page: Page, service: LocalService) {
  const session = await service.session('location');
  const ask = async <T>(path: string) => {
    const answer = await page.evaluate(
      async ([url, token]) =>
        (await fetch(url, { headers: { Authorization: `Bearer ${token}` } })).json() as Promise<unknown>,
      [`${service.origin}/api${path}`, session.token ?? ''] as const,
    );
    return answer as T;
  };
  type Item = { _id: string };
  const [{ _id: userId }, [playlist]] = await Promise.all([ask<Item>('/user/me'), ask<Item[]>('/playlists')]);
  const id = playlist?._id ?? '';
  await shortenPlaylist(service, id);
  const { tracks } = await ask<{ tracks: Item[] }>(`/playlists/${id}/tracks`);
  await page.evaluate(
    ([item, tracks, options]) => window.offlineManager?.downloadItem('playlist', item, tracks, options),
    [
      { ...playlist, id, _offlineUserId: userId },
      tracks.slice(0, TRACK_COUNT).map(track => ({ ...track, id: track._id })),
      { userId, authToken: session.token, apiBase: `${service.origin}/api` },
    ] as const,
  );
  return id;
}

const readCopy = (page: Page, id: string) =>
  page.evaluate(async id => (await window.offlineManager?.getManifests())?.playlists[id], id);

test('reports a download after the next start if the first report has failed', async ({ desktop }) => {
  const { service } = desktop;
  const report = /^POST \/offline-content\/downloaded$/;
  await service.rule({ method: 'POST', path: '/offline-content/downloaded', status: 500, times: 1 });
  const app = await desktop.start({ user: 'location' });
  const id = await downloadPlaylist(await app.page(), service);
  expect(await service.requests(report)).toMatchObject([{ status: 500 }]);
  await app.ask('quit');
  await app.ended();

  const again = await desktop.start({ userData: app.userData });
  const page = await again.page();
  await until('the second report', async () => (await service.requests(report)).length === 2);
  const copy = await until('the copy', async () => {
    const copy = await readCopy(page, id);
    return copy?.metadata.mediaHash ? copy : undefined;
  });
  expect(copy.status).toBe('downloaded');
});

test('keeps the old copy of a changed playlist until the new one is downloaded', async ({ desktop }) => {
  const { service } = desktop;
  const app = await desktop.start({ user: 'location' });
  const id = await downloadPlaylist(await app.page(), service);
  await app.ask('quit');
  await app.ended();
  await service.change('playlists', id, { name: 'Changed meanwhile' });
  await service.rule({ path: '/track/:id', status: 500 });
  await service.rule({ path: '/audio/:id.wav', drop: true });

  const again = await desktop.start({ userData: app.userData });
  const page = await again.page();
  await until('the failure', async () => again.log.includes('[offlineSync] Failed to resync playlist'));
  const kept = await readCopy(page, id);
  expect(kept).toMatchObject({ status: 'downloaded', tracks: { length: TRACK_COUNT } });
  for (const track of kept?.tracks ?? []) expect(track.title).toMatch(/./);
  const canPlay = page.evaluate(
    urls =>
      Promise.all(
        urls.map(
          url =>
            new Promise(resolve => {
              const audio = new Audio(url);
              audio.addEventListener('canplaythrough', () => resolve(true));
              audio.addEventListener('error', () => resolve(false));
            }),
        ),
      ),
    kept?.tracks.map(({ localFile }) => localFile) ?? [],
  );
  expect(await canPlay).toEqual(kept?.tracks.map(() => true));

  await service.clearRules();
  await page.evaluate(() => window.dispatchEvent(new Event('online')));
  await until('the renewed copy', async () => {
    const copy = await readCopy(page, id);
    return copy?.status === 'downloaded' && copy.tracks.length > TRACK_COUNT;
  });
});

test.for([
  { response: 'no response', rule: { drop: true } },
  {
    response: 'errors of a proxy',
    rule: { status: 502, body: '<html>', headers: { 'Content-Type': 'text/html' } },
  },
])(
  'starts with a network but gets $response, and plays downloads until the service responds',
  async ({ rule }, { desktop }) => {
    const { service } = desktop;
    const app = await desktop.start({ user: 'location' });
    const id = await downloadPlaylist(await app.page(), service);
    const zones = await service.records<{ id: string; name: string }>('zones');
    const shop = zones.find(({ name }) => name === 'Shop floor')?.id ?? '';
    await service.change('zones', shop, { mediaToPlay: { type: 'playlist', id } });
    await (await app.page()).reload();
    await (await app.page()).locator('#playing-bar').waitFor();
    await app.ask('quit');
    await app.ended();

    for (const path of ['/*', '/audio/:id.wav', '/covers/:id']) await service.rule({ path, ...rule });
    const again = await desktop.start({ userData: app.userData });
    const page = await again.page();
    await noteSounds({ page });
    expect(await page.evaluate(() => navigator.onLine)).toBe(true);
    const label = page.locator('.offline-label');
    await label.waitFor();
    // The page checks every few seconds whether the service is back. These requests must not fill the log.
    const { length } = again.log.split('/user/me');
    await page.locator('#playing-bar').getByRole('button', { name: 'Play', exact: true }).click();
    await until('the sound', async () => (await countSounds({ page })) > 0);
    await service.clearRules();
    await label.waitFor({ state: 'detached' });
    expect(again.log.split('/user/me')).toHaveLength(length);
  },
);
