/*
 * Tests the desktop host from the outside, on a simulated desktop. `say` sends a message as a page
 * would, and `ask` reads the state of the desktop or acts on it, such as clicking a menu item or
 * closing a window. A test calls `start` first, which keeps the running host in `host`: signIn and
 * readMenus work with that host, and afterEach stops it. Results are read from the menus, the
 * windows, the log and the messages that each page has received.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { startHost } from './testHost';

let host: Awaited<ReturnType<typeof startHost>>;
const start = async (...options: Parameters<typeof startHost>) => (host = await startHost(...options));
afterEach(() => host.stop());

type Item = { label: string; enabled: boolean; items?: Item[] };
/**
 * Flattens a menu to the labels of the items that can be clicked. A submenu counts only through
 * its items: a "View" menu with an enabled "Go Back" and a disabled "Go Forward" gives just "Go
 * Back".
 */
const enabledItems = (items: Item[]): string[] =>
  items.flatMap(item => (item.items ? enabledItems(item.items) : item.enabled ? [item.label] : []));

async function readMenus() {
  const [menu, tray] = [await host.ask('menu'), await host.ask('tray')];
  return { menu: enabledItems(menu.items as Item[]), tray: enabledItems(tray.items as Item[]) };
}

/**
 * `state` comes last, so a test can replace any default: `signIn({ loggedIn: false })` signs the
 * user out.
 */
const signIn = (state: object) =>
  host.say('setAuthState', { loggedIn: true, role: 'brand-admin', permissions: [], ...state });

it('opens one sandboxed window with the page', async () => {
  const { ask, pageUrl, readLog } = await start();
  const [window, ...others] = await ask('windows');
  expect(others).toEqual([]);
  expect(window).toMatchObject({ url: pageUrl, size: [1300, 800], hasDevTools: false });
  // These settings keep scripts of the page away from Node.js and from the host's own objects, so
  // that they depend on the bridge to reach the host.
  expect(window?.options).toMatchObject({
    titleBarStyle: 'hidden',
    titleBarOverlay: { height: 48 },
    webPreferences: { sandbox: true, contextIsolation: true, nodeIntegration: false, devTools: false },
  });
  const [first, second] = readLog().split('\n');
  expect(first).toMatch(/^\[[\d-]+T[\d:.]+Z\] \[INFO\] Log file initialized at .*orvalia\.log$/);
  expect(second).toContain('Starting Orvalia');
});

// The list of permissions only matters for a location admin: the last case has an empty list and
// may still create everything. `null` contradicts the type DesktopAuthState, but the host has to
// cope with it.
it.each([
  { who: 'nobody', state: { loggedIn: false }, creates: [] },
  {
    who: 'a location admin',
    state: { role: 'location-admin', permissions: ['playlist:create'] },
    creates: ['New Playlist'],
  },
  {
    who: 'a location admin without a list',
    state: { role: 'location-admin', permissions: null },
    creates: [],
  },
  { who: 'any other role', state: {}, creates: ['New Station', 'New Playlist', 'New Schedule'] },
])('lets $who create: $creates', async ({ state, creates }) => {
  await start();
  await signIn(state);
  const { menu, tray } = await readMenus();
  expect(menu.filter(label => label.startsWith('New '))).toEqual(creates);
  // Rows that don't mention `loggedIn` use the default of signIn and so are signed in.
  expect(menu.includes('Volume Up')).toBe(state.loggedIn !== false);
  expect(tray).toEqual(['Show App', 'Quit']);
});

it('shows the state of the page in the menus, and only rebuilds them after a change', async () => {
  const { ask, say } = await start({ platform: 'darwin' });
  await signIn({ isBrandAdmin: true });
  await say('setTrackState', { hasCurrentTrack: true });
  await say('setPlaying', true);
  // The number of rebuilds so far. The next three messages bring nothing new and must not raise
  // it.
  const { rebuilds } = await ask('menu');
  await say('setPlaying', true);
  await say('setTrackState', { hasCurrentTrack: true });
  // Every object inherits a property of this name, so a plain lookup in a table of languages would
  // find something. It must not count as a language.
  await say('setLanguage', 'toString');
  expect((await ask('menu')).rebuilds).toBe(rebuilds);
  // Unlike the repeated messages above, signing in again with equal values does cause a rebuild.
  await signIn({ isBrandAdmin: true });
  expect((await ask('menu')).rebuilds).toBe(rebuilds + 1);

  const { menu } = await readMenus();
  expect(menu).toEqual(expect.arrayContaining(['Permissions…', 'Pause', 'Seek Forward', 'Seek Backward']));
  // The track state named no next track, so this item is disabled.
  expect(menu).not.toContain('Next Track');
  expect(await ask('accelerator', { keys: 'Space' })).toBe('none'); // otherwise users couldn't type spaces

  await say('setLanguage', 'es');
  await ask('click', { where: 'dock', path: ['Pausar'] });
  await signIn({ loggedIn: false });
  // The item offers to play again, although the page never sent `setPlaying` with false.
  expect((await ask('dock')).items).toMatchObject([{ label: 'Reproducir', enabled: false }, {}, {}]);
});

it('ignores messages from other pages', async () => {
  const { ask, pageUrl, readLog } = await start();
  const state = { loggedIn: true, role: 'brand-admin' };
  // The second address starts with that of the page, but leads elsewhere once its ".." parts are
  // resolved, so comparing the beginning would not be enough. The third case is a sender without
  // any address.
  for (const url of ['https://elsewhere.example/?token=secret', `${pageUrl}/../../evil.html`, undefined]) {
    await ask('sendAs', { url, channel: 'setAuthState', args: [state] });
    // Refusal looks different for each kind of channel: setAuthState has no effect, getManifests
    // rejects, and isMiniOpen answers undefined.
    await expect(ask('sendAs', { url, channel: 'getManifests' })).rejects.toThrow(
      'Untrusted sender for getManifests',
    );
    expect(await ask('sendAs', { url, channel: 'isMiniOpen' })).toBeUndefined();
  }
  expect((await readMenus()).menu).not.toContain('New Station');
  // The logged address ends before the query, which can contain a token.
  expect(readLog()).toContain('Blocked IPC message from untrusted sender: https://elsewhere.example/\n');
  expect(readLog()).not.toContain('secret');
});

it('does not open other pages in its windows, and opens safe links in the browser', async () => {
  const { ask, pageUrl, readLog } = await start();
  const { BrowserWindow } = await import('../desktop/windows');
  const page = BrowserWindow.getAllWindows()[0]?.webContents;
  // Everything after # stays within the page, even with a lone % that can't be decoded.
  expect(page?.mayNavigate(`${pageUrl}#/browse?search=100%`)).toBe(true);
  // Here the lone % is part of the path. The answer has to be false, not an exception.
  expect(page?.mayNavigate(`${pageUrl}/%`)).toBe(false);
  expect(page?.mayNavigate('https://elsewhere.example/')).toBe(false);
  for (const url of ['mailto:help@example.com', 'file:///etc/passwd', 'javascript:alert(1)', 'nonsense']) {
    page?.askForWindow(url);
  }
  // The first address comes from the refused navigation above, which opens in the browser instead.
  // Of the four addresses in the loop, only the mail address gets through.
  expect(await ask('opened')).toEqual(['https://elsewhere.example/', 'mailto:help@example.com']);
  expect(readLog()).toContain('Blocked opening external URL: file:///etc/passwd');
});

it('allows microphone and clipboard for the page, but not for embedded frames', async () => {
  const { pageUrl } = await start();
  const { allows } = await import('../desktop/permissions');
  // Gives the names of the granted permissions. `frameUrl` is the address of a frame embedded in
  // the page at `url`.
  const granted = async (url: string, frameUrl?: string) =>
    (await allows(null, url, frameUrl)).flatMap(({ name, isGranted }) => (isGranted ? [name] : []));
  expect(await granted(pageUrl)).toEqual(['microphone', 'clipboard-read', 'clipboard-write']);
  expect(await granted(pageUrl, 'https://account.example/')).toEqual([]);
  expect(await granted('https://elsewhere.example/')).toEqual([]);
});

it('passes state and commands between the main window and the mini player', async () => {
  const { ask, say } = await start();
  const { BrowserWindow } = await import('../desktop/windows');
  await say('syncMiniState', { playing: true }); // ignored: there is no mini player yet
  await say('openMini');
  // The second call must not open another window.
  await say('openMini');
  const [main, mini, ...others] = BrowserWindow.getAllWindows();
  expect(others).toEqual([]);
  expect(mini?.webContents.getURL()).toMatch(/index\.html#\/mini-player$/);

  await say('miniReady');
  await say('syncMiniState', { volume: 0.5 });
  await say('miniCommand', 'seek', 30);
  // Must not reach the main window, whose list of messages below has only the seek command.
  await say('miniCommand', 'not-a-command');
  await ask('closeWindow', { id: mini?.id });
  await vi.waitFor(async () => expect(await say('isMiniOpen')).toBe(false));
  // The state sent before the mini player existed is dropped, not delivered later.
  expect(mini?.webContents.sent).toEqual([{ channel: 'miniState', args: [{ volume: 0.5 }] }]);
  expect(main?.webContents.sent).toEqual([
    { channel: 'miniOpened', args: [] },
    { channel: 'relayedMiniCommand', args: ['seek', 30] },
    { channel: 'miniClosed', args: [] },
  ]);
});

it('closes a window even if a form in it has unsaved input', async () => {
  await start();
  const { BrowserWindow } = await import('../desktop/windows');
  const { cancelableEvent } = await import('../desktop/events');
  const event = cancelableEvent();
  BrowserWindow.getAllWindows()[0]?.webContents.emit('will-prevent-unload', event);
  // In Electron, preventing this event means ignoring the page's objection to being unloaded, so
  // the window does close.
  expect(event.defaultPrevented).toBe(true);
});

it('maximizes and restores the window from the menu on Windows', async () => {
  const { ask } = await start({ platform: 'win32' });
  const { BrowserWindow } = await import('../desktop/windows');
  for (const isMaximized of [true, false]) {
    // The same item does both: the first click maximizes the window, the second restores it.
    await ask('click', { where: 'menu', path: ['Window', 'Zoom'] });
    expect(BrowserWindow.getFocusedWindow()?.isMaximized()).toBe(isMaximized);
  }
});

it('reloads the page of each window after a crash', async () => {
  const { say, readLog } = await start();
  await say('openMini');
  const { BrowserWindow } = await import('../desktop/windows');
  const reload = vi.fn();
  // The host waits before it reloads. The fake clock has to be in place before the crash, so that
  // it controls that wait.
  vi.useFakeTimers();
  // Object.assign returns the webContents with the replaced `reload`, so the crash can be emitted
  // on it directly.
  for (const { webContents } of BrowserWindow.getAllWindows())
    Object.assign(webContents, { reload }).emit('render-process-gone', {}, { reason: 'oom' });
  vi.advanceTimersByTime(1000);
  vi.useRealTimers();
  expect(reload).toHaveBeenCalledTimes(2);
  expect(readLog()).toContain('[ERROR] Renderer gone: oom');
});

it.each([
  { title: 'the music continues', isPlaying: true, sent: [{ channel: 'playPause', args: [] }] },
  { title: 'the music stays paused', isPlaying: false, sent: [] },
  { title: 'no music plays for the next user', isPlaying: true, hasSessionEnded: true, sent: [] },
])('$title after two crashes of the page', async ({ isPlaying, hasSessionEnded, sent }) => {
  const { say } = await start();
  await signIn({});
  await say('setTrackState', { hasCurrentTrack: true });
  await say('setPlaying', isPlaying);
  const { BrowserWindow } = await import('../desktop/windows');
  const page = BrowserWindow.getAllWindows()[0]?.webContents;
  // After the first crash, the new page reports that nothing plays. The second crash shows whether
  // the host still remembers that music was playing before.
  for (let crashes = 0; crashes < 2; crashes++) {
    page?.emit('render-process-gone', {}, { reason: 'oom' });
    // A page that has just been loaded reports this first.
    await say('setPlaying', false);
    await say('setTrackState', { hasCurrentTrack: false });
  }
  // Nothing may be sent yet, because the page has no track to play.
  expect(page?.sent).toEqual([]);
  // Signing out ends the session, and with it the plan to continue the music.
  if (hasSessionEnded) await signIn({ loggedIn: false });
  await signIn({});
  await say('setTrackState', { hasCurrentTrack: true });
  expect(page?.sent).toEqual(sent);
});

it('closing the window on macOS only hides it, until the application quits', async () => {
  const { app, ask } = await start({ platform: 'darwin' });
  const quit = vi.fn();
  app.on('quit', quit);
  await ask('closeWindow');
  // The window is still in the list, only invisible.
  expect(await ask('windows')).toMatchObject([{ isVisible: false }]);
  await ask('activate');
  expect(await ask('windows')).toMatchObject([{ isVisible: true, isFocused: true }]);
  await ask('closeWindow');
  await signIn({});
  // A menu command for the page also brings the hidden window back.
  await ask('click', { where: 'menu', path: ['Orvalia', 'Preferences…'] });
  expect(await ask('windows')).toMatchObject([{ isVisible: true, isFocused: true }]);
  // Here the window has to close for real. If it were only hidden again, the application would
  // never quit.
  await ask('quit');
  await vi.waitFor(() => expect(quit).toHaveBeenCalled());
});

it('leaves full screen before it hides the window', async () => {
  const { ask } = await start({ platform: 'darwin' });
  const { BrowserWindow } = await import('../desktop/windows');
  const [window] = BrowserWindow.getAllWindows();
  // Records whether the window is in full screen at the moment it hides, so the test checks the
  // order of the steps and not just the final state.
  const hidden = vi.fn(() => window?.isFullScreen());
  window?.on('hide', hidden);
  window?.setFullScreen(true);
  await ask('closeWindow');
  await vi.waitFor(() => expect(hidden).toHaveReturnedWith(false));
});

it('keeps running on Windows while the mini player is open, and reopens the main window from the tray', async () => {
  const { app, ask, say } = await start({ platform: 'win32' });
  const quit = vi.fn();
  app.on('quit', quit);
  await say('openMini');
  await ask('closeWindow');
  await vi.waitFor(async () => expect(await ask('windows')).toHaveLength(1));
  const { BrowserWindow } = await import('../desktop/windows');
  // With the main window gone, nobody else can update the mini player, so the host itself reports
  // that nothing plays and that there is no track to skip to.
  expect(BrowserWindow.getAllWindows()[0]?.webContents.sent).toEqual([
    { channel: 'miniState', args: [{ playing: false, hasNext: false, hasPrevious: false }] },
  ]);
  // Neither this click nor the next command has a main window to act on, and the host has to cope
  // with that.
  await ask('click', { where: 'menu', path: ['View', 'Go Back'] });
  await say('miniCommand', 'next');
  await ask('click', { where: 'tray', path: ['Show App'] });
  const windows = await ask('windows');
  // The mini player comes first, because the main window was created anew after it.
  expect(windows.map(({ title }) => title)).toEqual(['Orvalia Mini Player', 'Orvalia']);
  for (const { id } of windows) await ask('closeWindow', { id });
  await vi.waitFor(() => expect(quit).toHaveBeenCalled());
});

it.each(['mini player', 'tray'])(
  'reopens the main window and continues the music from the %s',
  async where => {
    const { ask, say } = await start({ platform: 'win32' });
    await signIn({});
    await say('setTrackState', { hasCurrentTrack: true });
    await say('setPlaying', true);
    await say('openMini');
    await ask('closeWindow');
    // The tray offers Play and not Pause, since the music stopped with its window. The item has to
    // stay enabled, or it couldn't be used to continue.
    await vi.waitFor(async () => expect((await readMenus()).tray).toContain('Play'));
    if (where === 'tray') await ask('click', { where: 'tray', path: ['Play'] });
    else await say('miniCommand', 'play-pause');
    const { BrowserWindow } = await import('../desktop/windows');
    const [, main] = BrowserWindow.getAllWindows();
    await say('setTrackState', { hasCurrentTrack: false });
    // The request to play is held back until the new page has a track.
    expect(main?.webContents.sent).toEqual([]);
    await say('setTrackState', { hasCurrentTrack: true });
    // The second report must not send the command again: it toggles, so it would pause the music
    // that has just started.
    await say('setTrackState', { hasCurrentTrack: true });
    expect(main?.webContents.sent).toEqual([{ channel: 'playPause', args: [] }]);
  },
);

it("asks in the page's language before it restarts for an update, and then closes all windows", async () => {
  const { app, ask, say } = await start({
    platform: 'darwin',
    env: { UPDATE_URL: 'https://updates.example.com' },
  });
  const { autoUpdater } = await import('../desktop/updater');
  // The check doesn't have to be finished when start returns, so the test waits for it.
  await vi.waitFor(() => expect(autoUpdater.checks).toBe(1));
  // The host adds a folder for the platform to UPDATE_URL.
  expect(autoUpdater.feed).toEqual({ provider: 'generic', url: 'https://updates.example.com/app/mac/' });
  const quit = vi.fn();
  app.on('quit', quit);
  await say('setLanguage', 'de');
  // Simulates a finished download; nothing is really fetched.
  await ask('fire', { target: 'updater', event: 'update-downloaded', args: [{ version: '9.0.0' }] });
  expect(await ask('dialogs')).toMatchObject([
    {
      detail: 'Die Musik verstummt, bis jemand wieder auf Abspielen drückt.',
      buttons: ['Neu starten', 'Später'],
    },
  ]);
  await ask('answer', { button: 'Neu starten' });
  // On macOS, closing a window normally just hides it. The restart has to get past that, or the
  // application would keep running.
  await vi.waitFor(() => expect(quit).toHaveBeenCalled());
  expect(app.hasSingleInstanceLock()).toBe(false); // so that the new version can start
});

it.each([
  { build: 'the store build', options: { platform: 'darwin', isStoreBuild: true } as const },
  {
    build: 'a feed without HTTPS',
    options: { env: { UPDATE_URL: 'http://updates.example.com' } },
  },
])('does not check for updates with $build', async ({ options }) => {
  // `env` is merged last, so both cases start from a valid HTTPS address and only the second
  // replaces it. The store build is therefore refused because of the build, not because of the
  // address.
  await start({
    ...options,
    env: { UPDATE_URL: 'https://updates.example.com', ...('env' in options ? options.env : {}) },
  });
  const { autoUpdater } = await import('../desktop/updater');
  expect(autoUpdater.checks).toBe(0);
  // A count of 0 alone could mean that the check is still to come. Without any listeners, the
  // updater hasn't been set up at all.
  expect(autoUpdater.eventNames()).toEqual([]);
});
