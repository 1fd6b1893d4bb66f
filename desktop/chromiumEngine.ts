import { app, switches } from './app';
import { ignoreErrors, startChromium, type Chromium, type Session } from './chromium';
import type { Engine } from './engine';
import { openPage } from './page';
import { startSchemeServer, type SchemeServer } from './schemeServer';
import type { WebContents } from './webContents';

/** Used by the pages of all windows. */
export type Shared = {
  browser: Session;
  isHeadless: boolean;
  schemeServer: SchemeServer;
  /** Resolves to the session of a new window's page, which is paused until `Runtime.runIfWaitingForDebugger`. */
  takePage(targetId: string, contents: WebContents): Promise<Session>;
};

type Options = { browserPath: string; isHeadless: boolean; args: string[] };

const OPEN_NETWORK = { latency: 0, downloadThroughput: -1, uploadThroughput: -1 };
const END_MS = 3000;
const PAUSED_AT_START = { autoAttach: true, waitForDebuggerOnStart: true, flatten: true };

export function makeEngine({ browserPath, isHeadless, args }: Options): Engine {
  const owners = new Map<string, WebContents>();
  const arrived = new Map<string, Session>();
  const awaited = new Map<string, (session: Session) => void>();
  const sessions = new Set<Session>();
  let isOffline = false;
  let chromium: Chromium | undefined;
  let shared: Shared | undefined;

  async function start() {
    const given = [...switches].map(([name, value]) => `--${name}${value && `=${value}`}`);
    const userData = `--user-data-dir=${app.getPath('userData')}`;
    const headless = isHeadless ? ['--headless=new'] : [];
    const running = (chromium = startChromium(browserPath, [userData, ...headless, ...args, ...given]));
    void running.ended.then(() => {
      if (process.exitCode === undefined) console.error(`Chromium (${browserPath}) ended by itself`);
      process.exit(process.exitCode ?? 1);
    });
    const { browser } = running;
    watchTargets(running);
    const [schemeServer] = await Promise.all([
      startSchemeServer(),
      browser.send('Target.setDiscoverTargets', { discover: true }),
      browser.send('Target.setAutoAttach', PAUSED_AT_START),
    ]);
    shared = { browser, isHeadless, schemeServer, takePage };
  }

  function watchTargets({ browser, session }: Chromium) {
    browser.on('Target.attachedToTarget', ({ sessionId, targetInfo: { type, targetId, openerId } }) => {
      const target = session(sessionId);
      if (type === 'page' && !openerId) {
        arrived.set(targetId, target);
        awaited.get(targetId)?.(target);
        return;
      }
      // Closes windows that a page has opened. They start paused and have to be resumed, too, or the page that opened
      // them would stay blocked.
      if (type === 'page') ignoreErrors(browser.send('Target.closeTarget', { targetId }));
      ignoreErrors(target.send('Runtime.runIfWaitingForDebugger'));
    });
    browser.on('Target.targetInfoChanged', ({ targetInfo: { targetId, title, url } }) => {
      if (title && !url.endsWith(title)) owners.get(targetId)?.emit('title', title);
    });
    browser.on('Target.targetDestroyed', ({ targetId }) => {
      owners.get(targetId)?.emit('gone');
      owners.delete(targetId);
    });
  }

  async function takePage(targetId: string, contents: WebContents) {
    owners.set(targetId, contents);
    const page =
      arrived.get(targetId) ?? (await new Promise<Session>(resolve => awaited.set(targetId, resolve)));
    arrived.delete(targetId);
    awaited.delete(targetId);
    adopt(page, contents);
    return page;
  }

  /** Watches the session of a window's page, and those of its frames from other sites. */
  function adopt(session: Session, contents: WebContents) {
    sessions.add(session);
    session.on('Target.attachedToTarget', ({ sessionId }) => {
      const frame = chromium?.session(sessionId);
      if (!frame) return;
      adopt(frame, contents);
      ignoreErrors(frame.send('Page.enable'));
      ignoreErrors(frame.send('Runtime.runIfWaitingForDebugger'));
    });
    session.on('Page.windowOpen', ({ url, windowName }) => contents.askForWindow(url, windowName));
    ignoreErrors(session.send('Target.setAutoAttach', { ...PAUSED_AT_START, filter: [{ type: 'iframe' }] }));
    // Applied again to each new document, because Playwright, which tests connect to the same browser, resets the
    // network conditions.
    session.on('Page.frameNavigated', () => isOffline && ignoreErrors(applyNetwork(session)));
    if (isOffline) ignoreErrors(applyNetwork(session));
  }

  /** `Network.emulateNetworkConditions` would also block the server of the offline scheme. */
  async function applyNetwork(session: Session) {
    const cut = [
      { ...OPEN_NETWORK, urlPattern: `${shared?.schemeServer.root}*`, offline: false },
      { ...OPEN_NETWORK, urlPattern: '', offline: true },
    ];
    await session.send('Network.enable');
    await session.send('Network.emulateNetworkConditionsByRule', {
      matchedNetworkConditions: isOffline ? cut : [],
    });
    await session.send('Network.overrideNetworkState', { ...OPEN_NETWORK, offline: isOffline });
  }

  return {
    start,
    open(contents) {
      if (!shared) throw new Error('The engine has not started');
      return openPage(shared, contents);
    },
    async setOffline(offline) {
      isOffline = offline;
      await Promise.allSettled([...sessions].map(applyNetwork));
    },
    end(code) {
      process.exitCode = code;
      if (!chromium) process.exit(code);
      // Unlike `kill`, this saves the pages' storage to disk. The process ends when Chromium has ended.
      ignoreErrors(chromium.browser.send('Browser.close'));
      setTimeout(chromium.kill, END_MS).unref();
    },
  };
}
