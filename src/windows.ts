/*
 * Creates the main window and the mini player and keeps track of them. Both come from
 * `makeWindow`, which gives them the same preload script and isolation, and reloads a page that
 * has crashed. Other modules reach the windows through getters that leave out destroyed ones. On
 * macOS, closing the main window hides it until `allowQuitting` has been called. The end of the
 * main page is reported to the one listener that `onPageGone` holds.
 */
import path from 'node:path';
import { app, BrowserWindow, type BrowserWindowConstructorOptions } from 'electron';
import { getIconPath, hostFolder, isDev, isLinux, isMac, isWindows, unpackagedDevArgs } from './environment';
import { copyPageConsole, loggedUrl } from './log';
import type { HostMessages } from './messages';
import { getEntryDocument, getPageUrl } from './ownPages';

const DEV_TOOLS_DELAY_MS = 1000;
const RELOAD_DELAY_MS = 1000;
/** Height of the page's top bar in pixels. */
const TOP_BAR_HEIGHT = 48;

let mainWindow: BrowserWindow | undefined;
let miniPlayerWindow: BrowserWindow | undefined;
/**
 * Nothing sets this back to `false`: after `allowQuitting`, the main window really closes each
 * time.
 */
let isQuitting = false;

/** Without this, macOS only hides the main window when it is closed. */
export function allowQuitting() {
  isQuitting = true;
}

/**
 * Most calls on a destroyed window throw, so the rest of the module treats it as missing. For
 * `undefined`, the condition is `undefined` too, and `window` is returned as it is.
 */
const living = (window: BrowserWindow | undefined) => (window?.isDestroyed() ? undefined : window);

export const getMainWindow = () => living(mainWindow);
export const getMiniPlayerWindow = () => living(miniPlayerWindow);

type PageGoneListener = (details: { isReloading: boolean }) => void;
/**
 * Does nothing until `onPageGone` is called, so the callers need no check.
 */
let tellPageGone: PageGoneListener = () => {};

/**
 * Calls `listener` when the main window has been closed, or its page has crashed and will be reloaded. Both end the
 * music.
 */
export function onPageGone(listener: PageGoneListener) {
  // There is room for one listener: a second call replaces the first.
  tellPageGone = listener;
}

/** Does nothing if there is no main window. */
export function sendToMain<Name extends keyof HostMessages>(name: Name, ...values: HostMessages[Name]) {
  getMainWindow()?.webContents.send(name, ...values);
}

function makeWindow(options: BrowserWindowConstructorOptions) {
  // `webPreferences` comes after the spread options, so a caller can't loosen these settings: its
  // own `webPreferences` would be replaced as a whole.
  const window = new BrowserWindow({
    ...options,
    webPreferences: {
      preload: path.join(hostFolder, 'preload.cjs'),
      additionalArguments: unpackagedDevArgs,
      sandbox: true,
      contextIsolation: true,
      nodeIntegration: false,
      webSecurity: true,
      allowRunningInsecureContent: false,
      devTools: isDev,
    },
  });
  // Handles both windows, but only a crash of the main window is reported to the listener. The
  // window may be closed during the delay, so `living` checks it when the timer fires and not
  // before.
  window.webContents.on('render-process-gone', (_event, { reason }) => {
    if (reason === 'clean-exit') return;
    console.error('Renderer gone:', reason);
    if (window === mainWindow) tellPageGone({ isReloading: true });
    // Otherwise the window would stay white until somebody restarts the application.
    setTimeout(() => living(window)?.webContents.reload(), RELOAD_DELAY_MS);
  });
  return window;
}

function load(window: BrowserWindow, url: string) {
  // `loadURL` rejects if the page can't be loaded. Without the `catch`, that would be an unhandled
  // rejection.
  window.loadURL(url).catch(() => {
    // The "did-fail-load" event logs the error with more detail.
  });
}

/**
 * Windows keeps its normal title bar. Elsewhere it is hidden, as the page draws its own top bar,
 * and macOS places its window buttons 16 pixels from the left and the top.
 */
const titleBar: BrowserWindowConstructorOptions = isWindows
  ? {}
  : { titleBarStyle: 'hidden', trafficLightPosition: { x: 16, y: 16 } };
// Without this, a Linux window would have no close button: the page has none.
if (isLinux) {
  titleBar.titleBarOverlay = { color: '#0c0c0c', symbolColor: '#ffffff', height: TOP_BAR_HEIGHT };
}

/**
 * An error while the window is being made is logged and not thrown, so callers can't tell from the
 * call whether there is a window.
 */
export function createWindow() {
  try {
    const window = makeWindow({
      width: 1300,
      height: 800,
      minWidth: 780,
      minHeight: 600,
      title: 'Orvalia',
      icon: getIconPath(),
      backgroundColor: '#0c0c0c',
      autoHideMenuBar: true,
      ...titleBar,
    });
    // Set before the page is loaded: a crash is only reported if `window` is already the main
    // window.
    mainWindow = window;
    watchPage(window);
    window.on('close', event => {
      // Returning without `preventDefault` lets the window close. Otherwise window and page live
      // on, and `showOrCreateMainWindow` can show them again.
      if (!isMac || isQuitting) return;
      event.preventDefault();
      if (!window.isFullScreen()) return window.hide();
      // Hiding a full-screen window would leave a black screen.
      window.once('leave-full-screen', () => window.hide());
      // Leaving full screen is animated and ends later, so the listener that hides the window is
      // registered first.
      window.setFullScreen(false);
    });
    window.on('closed', () => {
      // If a newer main window has taken over, its reference must stay, and its page isn't gone.
      if (mainWindow !== window) return;
      mainWindow = undefined;
      tellPageGone({ isReloading: false });
    });

    const url = getPageUrl();
    console.log('Loading URL:', url);
    console.log('Host folder:', hostFolder);
    console.log('App path:', app.getAppPath());
    console.log('Entry document:', getEntryDocument());
    console.log('Development:', isDev);
    load(window, url);
  } catch (error) {
    console.error('ERROR While Creating Window: ', error);
    console.error('Stack trace:', error instanceof Error ? error.stack : undefined);
  }
}

/**
 * Returns whether the call succeeded, so that a caller logs success only then. An error is logged
 * with the text `failure` and goes no further.
 */
function openDevTools(window: BrowserWindow, failure: string) {
  try {
    window.webContents.openDevTools();
    return true;
  } catch (error) {
    console.error(failure, error);
    return false;
  }
}

function watchPage(window: BrowserWindow) {
  const page = window.webContents;
  page.on('preload-error', (_event, file, error) => console.error(`Preload error in ${file}:`, error));
  window.on('unresponsive', () => console.error('Renderer unresponsive'));
  window.on('responsive', () => console.log('Renderer responsive again'));
  page.on('did-finish-load', () => {
    console.log('✓ HTML file loaded successfully');
    if (!isDev) return;
    // The window may be closed within this second, so it is checked again before the tools are
    // opened.
    setTimeout(() => {
      if (living(window) && openDevTools(window, 'Failed to open DevTools:'))
        console.log('✓ DevTools opened');
    }, DEV_TOOLS_DELAY_MS);
  });
  page.on('did-fail-load', (_event, code, description, url, isMainFrame) => {
    // A frame inside the page may fail while the page itself works. Comparing with `false` means
    // that a missing value counts as the main frame.
    if (isMainFrame === false) return;
    console.error(`✗ Failed to load ${loggedUrl(url)}: ${code} - ${description}`);
    if (isDev) openDevTools(window, 'Failed to open DevTools on error:');
  });
  // Older Electron versions pass the details as separate arguments.
  page.on('console-message', (details, level, message, lineNumber, sourceId) =>
    copyPageConsole(details.level ? details : { level, message, lineNumber, sourceId }, isDev),
  );
}

/**
 * Covers three cases: no window or a destroyed one is created anew, a minimized one is restored,
 * and one that was hidden on closing is shown. The last two also get the focus.
 */
export function showOrCreateMainWindow() {
  const window = getMainWindow();
  if (!window) return createWindow();
  if (window.isMinimized()) window.restore();
  if (!window.isVisible()) window.show();
  window.focus();
}

/**
 * Makes a new window on each call, and the getter then returns the newest. A caller that wants a
 * single mini player has to ask `getMiniPlayerWindow` first.
 */
export function createMiniPlayerWindow() {
  const window = makeWindow({
    width: 250,
    height: 400,
    minWidth: 200,
    minHeight: 100,
    maxWidth: 600,
    title: 'Orvalia Mini Player',
    backgroundColor: '#121212',
    frame: false,
    alwaysOnTop: true,
    skipTaskbar: true,
  });
  miniPlayerWindow = window;
  // Otherwise the page would replace the window's title with its own.
  window.on('page-title-updated', event => event.preventDefault());
  window.on('closed', () => {
    // Only the current mini player reports that it has closed. The main page hears it through
    // `miniPlayer.onClosed`; without a main window the message is dropped.
    if (miniPlayerWindow !== window) return;
    miniPlayerWindow = undefined;
    sendToMain('miniClosed');
  });
  load(window, getPageUrl('/mini-player'));
}
