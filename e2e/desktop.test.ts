/*
 * Tests the desktop application from outside, as a running process. Each test starts it with a
 * platform, environment or user folder of its own, then uses two channels: `app.ask` queries or
 * drives the host, with its menus, windows and dialogs, and `app.page` gives the web page inside a
 * window. What happens on one side is usually checked on the other, and messages between them take
 * time, so such checks are polled with `until`. Tests that end the application also wait for its
 * exit code.
 */
import { once } from 'node:events';
import { readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import type { Page } from 'playwright-core';
import { expect, onTestFinished } from 'vitest';
import type {} from '../src/bridgeTypes';
import { test } from './desktop';
import type { DesktopApp } from './desktopApp';
import type { LocalService } from './service';
import { until } from './until';

type Item = { label: string; enabled: boolean; items?: Item[] };

/**
 * Looks exactly one level below the menu bar and keeps the order of the menus. A menu without
 * items adds nothing, and the items of a deeper submenu are not looked at, only the entry that
 * holds them.
 */
async function enabledItems(app: DesktopApp) {
  const { items } = await app.ask('menu');
  const all = (items as Item[]).flatMap(menu => menu.items ?? []);
  return all.filter(item => item.enabled).map(item => item.label);
}

test("the page can use the host's functions before its first script runs", async ({ desktop }) => {
  // The copy lies beside the original page, so that its relative addresses still lead to the same
  // files.
  const entry = desktop.page.replace('.html', '-asking.html');
  // `var` makes the result a global that evaluate can read later. If the host's names were missing
  // at this point, the script would throw and `first` would stay undefined.
  const script = '<script>var first = [IN_DESKTOP_ENV, typeof offlineManager.getManifests]</script>';
  writeFileSync(entry, readFileSync(desktop.page, 'utf8').replace('<head>', `<head>${script}`));
  // Registered before the start, so the copy is also removed if the application fails to start.
  onTestFinished(() => rmSync(entry));
  const app = await desktop.start({ env: { ORVALIA_PAGE: entry } });
  const page = await app.page();
  expect(await page.evaluate('first')).toEqual([true, 'function']);
  expect(await app.ask('windows')).toMatchObject([
    {
      size: [1300, 800],
      options: { minWidth: 780, minHeight: 600, titleBarStyle: 'hidden', backgroundColor: '#0c0c0c' },
      hasDevTools: false,
    },
  ]);
  const seen = await page.evaluate(() => {
    // Reflect.set returns false for a refused write, where an assignment in strict code would
    // throw. The flag read next has to be true still.
    Reflect.set(window, 'IN_DESKTOP_ENV', false);
    const { IN_DESKTOP_ENV, RENDERER_READY, IN_DESKTOP_DEV, desktopPlayback, miniPlayer, offlineManager } =
      window;
    return {
      flags: [IN_DESKTOP_ENV, RENDERER_READY, IN_DESKTOP_DEV],
      bridges: [desktopPlayback, miniPlayer, offlineManager].map(bridge => typeof bridge),
      leaks: ['require', 'process', 'ipcRenderer', 'tellHost'].filter(name => name in window),
    };
  });
  expect(seen).toEqual({ flags: [true, true, false], bridges: ['object', 'object', 'object'], leaks: [] });

  const [first, ...lines] = app.log.split('\n');
  expect(first).toMatch(/^\[[\dT:.-]+Z\] \[INFO\] Log file initialized at .+orvalia\.log$/);
  // The first line has been split off, so lines[1] is the third line of the log.
  expect(lines[1]).toMatch(/\] -{34}$/);
  expect(app.log).toContain('Loading URL: file://');
});

test('reloads the page if its first script could not be loaded', async ({ desktop }) => {
  const entry = desktop.page.replace('.html', '-broken.html');
  const script = desktop.page.replace('.html', '-late.js');
  const html = readFileSync(desktop.page, 'utf8');
  // Takes the address of the page's module script, which the copy replaces by a file that doesn't
  // exist yet.
  const [, first = ''] = /type="module" crossorigin src="([^"]+)"/.exec(html) ?? [];
  writeFileSync(entry, html.replace(first, `./${path.basename(script)}`));
  onTestFinished(() => {
    // With force, a missing file is no error: the script is only written halfway through the test.
    for (const file of [entry, script]) rmSync(file, { force: true });
  });
  const app = await desktop.start({ env: { ORVALIA_PAGE: entry } });
  const page = await app.page();
  // The empty root proves that the first load has failed. Writing the script before this check
  // could let the page start without a reload.
  expect(await page.locator('#root').innerHTML()).toBe('');
  // The late script only imports the original one. Both the page and this file lie in the same
  // folder, so a relative address means the same in each.
  writeFileSync(script, `import '${first}';`);
  await page.waitForURL(/#\/login/);
});

test('an unpackaged application loads the development server and opens the developer tools', async ({
  desktop,
}) => {
  const app = await desktop.start({ devServer: desktop.service.origin });
  const page = await app.page();
  expect(page.url()).toContain(desktop.service.origin);
  expect(await page.evaluate(() => window.IN_DESKTOP_DEV)).toBe(true);
  await until('the developer tools', async () => (await app.ask('windows'))[0]?.hasDevTools);
});

test('only enables menu items that the signed-in user may use', async ({ desktop }) => {
  const app = await desktop.start({ platform: 'darwin' });
  const page = await app.page();
  const signedIn = { loggedIn: true, role: 'location', permissions: [], isBrandAdmin: false };
  // Each report starts from `signedIn` again and keeps nothing from the one before: report({
  // isBrandAdmin: true }) goes back to the role 'location' without permissions.
  const report = (state: object) =>
    page.evaluate(state => window.desktopPlayback?.setAuthState({ ...state }), { ...signedIn, ...state });
  // Anchored at both ends, so only whole labels count, and other enabled items of the menu don't
  // disturb the comparisons.
  const ours =
    /^(New .*|Toggle Queue|Play|Pause|Next.*|Previous.*|Seek.*|Preferences…|Permissions…|Log Out)$/;
  const offered = async () => (await enabledItems(app)).filter(label => ours.test(label));

  expect(await offered()).toEqual([]);
  expect((await app.ask('tray')).items).toMatchObject([
    { label: 'Play', enabled: false },
    { type: 'separator' },
    { label: 'Show App', enabled: true },
    { label: 'Quit', enabled: true },
  ]);

  await until('the menu of a location admin', async () => {
    // Repeated, because the page sends a report of its own when it starts, which may replace this one.
    await report({ role: 'location-admin', permissions: ['playlist:create'] });
    return (await offered()).includes('New Playlist');
  });
  // The one permission in the report enables one of the three items for creating things; stations
  // and schedules stay disabled.
  expect((await offered()).filter(label => label.startsWith('New'))).toEqual(['New Playlist']);

  await report({ isBrandAdmin: true });
  await page.evaluate(() => {
    window.desktopPlayback?.setTrackState({
      hasCurrentTrack: true,
      hasNextTrack: false,
      hasPreviousTrack: false,
    });
    window.desktopPlayback?.setPlaying(true);
  });
  await until('the menu of a playing track', async () => (await offered()).includes('Pause'));
  const creating = ['New Station', 'New Playlist', 'New Schedule'];
  const playing = ['Toggle Queue', 'Pause', 'Seek Forward', 'Seek Backward'];
  // No next or previous track was reported, so the items for them are disabled and missing here.
  // The comparison also fixes the order of the items.
  expect(await offered()).toEqual(['Preferences…', 'Permissions…', 'Log Out', ...creating, ...playing]);

  await report({ loggedIn: false });
  await until('the menu of nobody', async () => (await offered()).length === 0);
  // An empty object matches any item, but the list must have exactly three. The label is Play
  // again although the page last reported that it was playing.
  expect((await app.ask('dock')).items).toMatchObject([{ label: 'Play' }, {}, {}]);
});

test('sends menu commands to the page', async ({ desktop }) => {
  const app = await desktop.start();
  const page = await app.page();
  await page.evaluate(() => {
    const heard: unknown[] = [];
    // Kept on window, because a later evaluate call can't see the variables of this one.
    Object.assign(window, { heard });
    window.desktopPlayback?.onNavigate((...values) => heard.push(values));
    window.desktopPlayback?.setAuthState({
      loggedIn: true,
      role: 'location',
      permissions: [],
      isBrandAdmin: false,
    });
  });
  // The report reaches the menu with a delay, and the item has to be enabled before it is clicked.
  await until('the item', async () => (await enabledItems(app)).includes('New Station'));
  await app.ask('click', { where: 'menu', path: ['File', 'New Station'] });
  const heard = await until('the command', () =>
    page.evaluate(() => {
      const heard: unknown = Reflect.get(window, 'heard');
      // An empty list becomes undefined, so that `until` goes on polling.
      return Array.isArray(heard) && heard.length ? heard : undefined;
    }),
  );
  // One inner array stands for one call, so this expects a single command with three arguments.
  expect(heard).toEqual([[null, '/create', 'station']]);
});

test('opens no other pages in its windows, and gives embedded frames no access to the host', async ({
  desktop,
}) => {
  const app = await desktop.start();
  const page = await app.page();
  const home = page.url();
  await page.evaluate(() => {
    window.open('https://elsewhere.example/window', '_blank', 'noopener');
    location.href = 'https://elsewhere.example/page';
  });
  // The list of opened addresses grows through the test: 2 after the window and the page, 3 after
  // the mail and 4 after the frame. The file address in between adds none and only leaves a line
  // in the log.
  await until('both addresses', async () => (await app.ask('opened')).length === 2);
  await page.evaluate(() => (location.href = 'file:///etc/hostname'));
  await until('the refusal', async () => app.log.includes('Blocked opening external URL:'));
  await page.evaluate(() => (location.href = 'mailto:help@elsewhere.example'));
  await until('the mail', async () => (await app.ask('opened')).length === 3);
  // Only the part before the # counts, since the page may change its own route there.
  expect(page.url().split('#')[0]).toBe(home.split('#')[0]);

  const picture = path.resolve('assets/favicon32.png');
  // Gives two answers, for fetch and for an image. Any response makes the first true, even one
  // with an error status; the second also needs a picture that can be decoded.
  const canRead = (address: string) =>
    page.evaluate(
      url =>
        Promise.all([
          fetch(url).then(Boolean, () => false),
          Object.assign(new Image(), { src: url })
            .decode()
            .then(
              () => true,
              () => false,
            ),
        ]),
      address,
    );
  expect(await canRead(`file://${picture}`)).toEqual([false, false]);
  // The picture beside the page can be shown but not fetched, while the one under the other path
  // is refused both ways.
  expect(await canRead(new URL('favicon32.png', home).href)).toEqual([false, true]);

  const account = `${desktop.service.started.settings.ACCOUNT_ORVALIA_URL}/signin`;
  const findStatus = (address: string) =>
    page.evaluate(url => window.desktopPlayback?.findStatus(url, 5_000), address);
  // The server allows every origin, so its headers can't be the reason if the page's own fetch
  // fails.
  const outside = createServer((_, answer) => answer.setHeader('Access-Control-Allow-Origin', '*').end());
  onTestFinished(() => void outside.close());
  // Port 0 lets the system choose a free port, which is only known once the server listens.
  await once(outside.listen(0, '127.0.0.1'), 'listening');
  const sounds = `http://127.0.0.1:${(outside.address() as AddressInfo).port}/sound.wav`;
  expect(await canRead(sounds)).toEqual([false, false]);
  // The host gets an answer where the page's fetch got none. Node sends 200 when no status is set.
  expect(await findStatus(sounds)).toBe(200);
  expect(await findStatus(`file://${picture}`)).toBeNull();
  await page.evaluate(src => {
    document.body.append(Object.assign(document.createElement('iframe'), { src, id: 'outside' }));
  }, account);
  // A new frame can still have another address at first, so this waits until it has reached the
  // account page.
  const frame = await until('the frame', async () =>
    page.frames().find(frame => frame.url().startsWith(account)),
  );
  expect(await frame.evaluate(() => [typeof window.offlineManager, window.IN_DESKTOP_ENV])).toEqual([
    'undefined',
    undefined,
  ]);
  await frame.evaluate(() => window.open('https://elsewhere.example/from-frame'));
  await until('the address of the frame', async () => (await app.ask('opened')).length === 4);

  const permissions = await page.evaluate(() =>
    Promise.all(
      ['microphone', 'clipboard-read', 'camera', 'geolocation'].map(name =>
        navigator.permissions.query({ name: name as PermissionName }).then(({ state }) => state),
      ),
    ),
  );
  expect(permissions).toEqual(['granted', 'granted', 'denied', 'denied']);
  await expect(app.ask('sendAs', { url: account, channel: 'getManifests' })).rejects.toThrow(
    'Untrusted sender',
  );
  // This channel answers the foreign sender with undefined where getManifests rejects; neither
  // gives it a value.
  expect(await app.ask('sendAs', { url: account, channel: 'isMiniOpen' })).toBeUndefined();
});

/** Downloads a playlist with the first `count` tracks, and one more track whose id is invalid. */
async function download(page: Page, service: LocalService, count: number) {
  const [session, all] = await Promise.all([service.session('location'), service.records('tracks')]);
  // The extra track has the file of a real one, so its id is the only thing that can make it fail.
  const tracks = [...all.slice(0, count), { id: '../escape', file: all[0]?.file }];
  const options = { userId: 'u1', authToken: session.token, apiBase: `${service.origin}/api` };
  const answer = await page.evaluate(
    ([tracks, options]) =>
      window.offlineManager?.downloadItem('playlist', { id: 'p1', name: 'Mornings' }, tracks, options),
    [tracks, options] as const,
  );
  // The download counts as a success although the extra track is refused.
  expect(answer).toEqual({ success: true, itemId: 'p1' });
  return all.slice(0, count).map(({ id }) => String(id));
}

test('plays downloaded tracks offline after a restart, and can seek in them', async ({ desktop }) => {
  const { service } = desktop;
  const app = await desktop.start();
  const [id = ''] = await download(await app.page(), service, 5);
  const manifests = await (await app.page()).evaluate(() => window.offlineManager?.getManifests());
  // Of the six tracks sent, five are stored and the sixth is listed as failed. Its id isn't
  // repeated there but replaced by null.
  expect(manifests?.playlists.p1).toMatchObject({
    status: 'downloaded',
    tracks: { length: 5 },
    failedTracks: [{ trackId: null, reason: 'invalid-track-id' }],
  });
  expect(await service.requests(/^POST \/offline-content\/downloaded$/)).toHaveLength(1);
  const cache = path.join(app.userData, '.ov_cache');
  const files = readdirSync(cache, { recursive: true, encoding: 'utf8' });
  // No temporary file may be left once the download has reported its end.
  expect(files.filter(file => file.endsWith('.tmp'))).toEqual([]);
  const manifest = files.find(file => file.endsWith('.mf.dat')) ?? '';
  // The s flag lets the dot cross line breaks, so the word is searched for in the whole file: the
  // manifest's keys must not be readable in it.
  expect(readFileSync(path.join(cache, manifest), 'utf8')).toMatch(/^v1:(?!.*playlists)/s);

  await app.ask('quit');
  // The first process has to be gone before the next one uses the same folder, since a second
  // start would otherwise only show the running application.
  expect(await app.ended()).toBe(0);
  const again = await desktop.start({ userData: app.userData });
  const page = await again.page();
  await again.ask('network', { isOffline: true });
  const played = await page.evaluate(async id => {
    const audio = new Audio(`orvalia-offline://tracks/${id}`);
    const heard = (event: string) =>
      new Promise(resolve => audio.addEventListener(event, resolve, { once: true }));
    await Promise.all([heard('playing'), audio.play()]);
    audio.currentTime = 100;
    await heard('seeked');
    await heard('timeupdate');
    // The failed request proves that the network is off, so the audio can't have come from the
    // service.
    const service = await fetch('https://localhost').then(String, () => 'unreachable');
    // The seek went to exactly 100, so a greater value means that playback has gone on from there.
    return { isFar: audio.currentTime > 100, isOnline: navigator.onLine, service, error: audio.error };
  }, id);
  expect(played).toEqual({ isFar: true, isOnline: false, service: 'unreachable', error: null });
});

test('closing the window on macOS hides it until the user quits', async ({ desktop }) => {
  const app = await desktop.start({ platform: 'darwin' });
  await app.ask('closeWindow');
  // The window is hidden but still exists, which is why the list keeps its one entry and
  // `activate` can show it again.
  expect(await app.ask('windows')).toMatchObject([{ isVisible: false }]);
  await app.ask('activate');
  expect(await app.ask('windows')).toMatchObject([{ isVisible: true, isFocused: true }]);
  await app.ask('click', { where: 'menu', path: ['Orvalia', 'quit'] });
  expect(await app.ended()).toBe(0);
});

test('quits on Windows when the last window is closed', async ({ desktop }) => {
  const app = await desktop.start({ platform: 'win32' });
  await (await app.page()).evaluate(() => window.miniPlayer?.open());
  await app.page('mini');
  expect(await app.ask('windows')).toMatchObject([
    { title: expect.any(String) },
    { title: 'Orvalia Mini Player' },
  ]);
  await app.ask('closeWindow', { id: 1 });
  // The mini player is left, so the application has to go on running.
  await until('the end of the main window', async () => (await app.ask('windows')).length === 1);
  // The main window is gone at this point, so the command has no page to act on. The steps after
  // it show that the application is still running.
  await app.ask('click', { where: 'menu', path: ['View', 'Go Back'] });
  await app.ask('click', { where: 'tray', path: ['Show App'] });
  const windows = await app.ask('windows');
  // Show App has made a new main window, which brings the number from 1 back to 2.
  expect(windows).toHaveLength(2);
  // The ids were read before the loop, so closing one window doesn't change what is still to be
  // closed.
  for (const { id } of windows) await app.ask('closeWindow', { id });
  expect(await app.ended()).toBe(0);
});

test('keeps running until the user confirms a restart for an update', async ({ desktop }) => {
  const app = await desktop.start({ platform: 'darwin', env: { UPDATE_URL: 'https://updates.example' } });
  const page = await app.page();
  // The event is fired by hand, so no update has to be downloaded.
  await app.ask('fire', { target: 'updater', event: 'update-downloaded', args: [{ version: '9.0.0' }] });
  expect(await app.ask('dialogs')).toMatchObject([
    { title: 'Update Available', buttons: ['Restart', 'Later'] },
  ]);
  // An answer from the host while the dialog is open shows that it neither blocks the application
  // nor restarts it by itself.
  expect(await page.evaluate(() => window.offlineManager?.getManifests())).toEqual({
    playlists: {},
    stations: {},
  });
  await app.ask('answer', { button: 'Restart' });
  expect(await app.ended()).toBe(0);
});

test('a second start shows the window of the running application', async ({ desktop }) => {
  const app = await desktop.start({ platform: 'darwin' });
  await app.ask('closeWindow');
  // The second process ends with 0 by itself, and the first one has to show the window that was
  // hidden above.
  expect(await app.startAgain()).toBe(0);
  await until('the window', async () => (await app.ask('windows'))[0]?.isVisible);
});
