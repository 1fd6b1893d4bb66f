/*
 * Connects messages from the application's pages to the windows and menus. Each message passes a
 * check of its sender before its handler runs. Player state goes from the page to the mini player,
 * and commands go back the other way. Reports about sign-in, playback and language become menu
 * updates. Each register function may run only once, because Electron refuses a second `handle`
 * for the same channel.
 */
import { ipcMain, net, session, type IpcMainEvent, type IpcMainInvokeEvent } from 'electron';
import type { MiniPlayerCommand } from './bridgeTypes';
import { loggedUrl } from './log';
import { startPendingPlay, pageGone, playOrPause, updateMenus } from './menus';
import { isMenuLanguage } from './menuTemplates';
import type { PageMessages } from './messages';
import { isTrustedSender } from './ownPages';
import {
  createMiniPlayerWindow,
  getMainWindow,
  getMiniPlayerWindow,
  onPageGone,
  sendToMain,
} from './windows';

/**
 * Commands that may be relayed to the main window. Any other name is dropped without a message.
 */
const MINI_PLAYER_COMMANDS: readonly MiniPlayerCommand[] = [
  'play-pause',
  'next',
  'previous',
  'volume',
  'seek',
  'like',
  'unlike',
  'ban',
  'unban',
];

/**
 * Wraps a handler so that it receives only the values, not the event. For a blocked sender the
 * handler doesn't run, and a page that called `invoke` gets undefined.
 */
const onTrusted =
  <Values extends unknown[], Answer>(handler: (...values: Values) => Answer) =>
  (event: IpcMainEvent | IpcMainInvokeEvent, ...values: Values): Answer | undefined => {
    if (isTrustedSender(event)) return handler(...values);
    console.warn('Blocked IPC message from untrusted sender:', loggedUrl(event.senderFrame?.url));
  };

/** Messages aren't checked against their types: every field may be missing. */
type Received<Values extends unknown[]> = { [Index in keyof Values]?: Partial<Values[Index]> | null };

/**
 * For one-way messages: what the handler returns is dropped. Handlers must cope with missing
 * values, since the cast below checks nothing at run time.
 */
function hear<Name extends keyof PageMessages>(
  name: Name,
  handler: (...values: Received<PageMessages[Name]>) => void,
) {
  ipcMain.on(name, (event, ...values) =>
    onTrusted(handler)(event, ...(values as Received<PageMessages[Name]>)),
  );
}

export function registerMiniPlayerMessages() {
  hear('openMini', () => {
    // There is at most one mini player through this message: a second request brings the existing
    // window to the front.
    const window = getMiniPlayerWindow();
    if (window) window.focus();
    else createMiniPlayerWindow();
  });
  hear('closeMini', () => getMiniPlayerWindow()?.close());
  ipcMain.handle(
    'isMiniOpen',
    onTrusted(() => getMiniPlayerWindow() !== undefined),
  );
  hear('syncMiniState', state => getMiniPlayerWindow()?.webContents.send('miniState', state));
  hear('miniReady', () => sendToMain('miniOpened'));
  hear('miniCommand', (command, ...values) => {
    const main = getMainWindow();
    // Without a main window there is no page to relay to, so play-pause is handled here and the
    // other commands have no effect.
    if (!main && command === 'play-pause') playOrPause();
    else if (MINI_PLAYER_COMMANDS.some(name => name === command))
      main?.webContents.send('relayedMiniCommand', command, ...values);
  });
}

/**
 * Resolves to the HTTP status, which may be an error such as 404. Null means that no status came:
 * another protocol, a network error or a timeout.
 */
async function findStatus(url: string, timeoutMs: number) {
  if (!/^https?:/.test(url)) return null;
  const stop = new AbortController();
  // The timer isn't cleared. If it fires after the request has ended, it aborts a controller that
  // is already aborted, which does nothing.
  setTimeout(() => stop.abort(), timeoutMs);
  try {
    // No cookies are sent and the cache is bypassed, so the status comes from the server itself.
    // The `await` keeps the final abort from running before the headers arrive.
    return (await net.fetch(url, { credentials: 'omit', cache: 'no-store', signal: stop.signal })).status;
  } catch {
    return null;
  } finally {
    // Ends the response: only its status is needed, and its body may be a whole track.
    stop.abort();
  }
}

export function registerPageReports() {
  ipcMain.handle('findStatus', onTrusted(findStatus));
  hear('setAuthState', state => {
    // Chromium may keep changes of local storage in memory for many minutes. After a power cut the user would be signed
    // out, because the refresh token on disk has been used already, and each works only once.
    session.defaultSession.flushStorageData();
    // Only an explicit true counts as signed in. An empty message therefore signs the menus out
    // and also resets the playback flags, while a signed-in report leaves those flags out of the
    // update.
    const isUserLoggedIn = state?.loggedIn === true;
    updateMenus(
      {
        isUserLoggedIn,
        userRole: state?.role ?? null,
        userPermissions: state?.permissions ?? [],
        isBrandAdmin: state?.isBrandAdmin === true,
        ...(isUserLoggedIn
          ? {}
          : { isPlaying: false, hasCurrentTrack: false, hasNextTrack: false, hasPreviousTrack: false }),
      },
      { always: true },
    );
  });
  hear('setPlaying', playing => updateMenus({ isPlaying: Boolean(playing) }));
  hear('setTrackState', state => {
    updateMenus({
      hasCurrentTrack: Boolean(state?.hasCurrentTrack),
      hasNextTrack: Boolean(state?.hasNextTrack),
      hasPreviousTrack: Boolean(state?.hasPreviousTrack),
    });
    // Comes after the update, so the menus have been told about the track before a pending play
    // starts.
    if (state?.hasCurrentTrack) startPendingPlay();
  });
  // A page that is gone can't report that playback has stopped, so the mini player would keep
  // showing the last state.
  onPageGone(details => {
    pageGone(details);
    getMiniPlayerWindow()?.webContents.send('miniState', {
      playing: false,
      hasNext: false,
      hasPrevious: false,
    });
  });
  hear('setLanguage', language => {
    // An unknown language is ignored, and the menus keep the one they have.
    if (isMenuLanguage(language)) updateMenus({ appLanguage: language });
  });
}
