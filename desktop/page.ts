import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { setTimeout } from 'node:timers/promises';
import { ignoreErrors, type Session } from './chromium';
import type { Shared } from './chromiumEngine';
import { fromText, toText } from './clone';
import type { PageView } from './engine';
import { ipcMain, makeFrame } from './ipc';
import { watchConsole } from './pageConsole';
import { allows, mayRead } from './permissions';
import { schemes } from './scheme';
import type { WebContents } from './webContents';
import { makeWorlds } from './worlds';

type Sent = {
  channel: string;
  args: unknown[];
  request?: number;
  failure?: { message: string; stack?: string };
};

const CLOSE_AGAIN_MS = 200;

/** URLs that cause no request, such as mail links. */
const isWithoutRequest = (url: string) => !/^(https?|file|about|blob|data|javascript):/i.test(url);

export function openPage(shared: Shared, contents: WebContents): PageView {
  const { browser, isHeadless } = shared;
  let targetId: string | undefined;
  let bridge: number | undefined;
  let windowId: number | undefined;
  let shown = 'normal';
  let isOwnLoad = false;
  let wasLoaded = false;

  const opened = (async () => {
    ({ targetId } = await browser.send('Target.createTarget', {
      url: 'about:blank',
      newWindow: true,
      width: contents.options.width,
      height: contents.options.height,
    }));
    const session = await shared.takePage(targetId, contents);
    watch(session);
    await Promise.all([
      session.send('Page.enable'),
      session.send('Runtime.enable'),
      session.send('Log.enable'),
      session.send('Runtime.addBinding', { name: 'tellHost', executionContextName: 'bridge' }),
      ...bridgeScripts().map(script => session.send('Page.addScriptToEvaluateOnNewDocument', script)),
      session.send('Fetch.enable', {
        patterns: [
          { urlPattern: '*', resourceType: 'Document' },
          { urlPattern: 'file:*' },
          ...[...schemes.keys()].map(scheme => ({ urlPattern: `${scheme}:*` })),
        ],
      }),
      session.send('Runtime.runIfWaitingForDebugger'),
    ]);
    ({ windowId } = await browser.send('Browser.getWindowForTarget', { targetId }));
    return session;
  })();
  opened.catch((error: unknown) => console.error('No window could be opened:', error));

  const later = (work: (session: Session) => unknown) => ignoreErrors(opened.then(work));

  function bridgeScripts() {
    const { preload, additionalArguments = [] } = contents.options.webPreferences ?? {};
    if (preload === undefined) return [];
    const { platform, arch, versions } = process;
    const mas = process.mas ? { mas: true } : {};
    const surroundings = {
      platform,
      arch,
      versions,
      ...mas,
      env: {},
      argv: ['page', ...additionalArguments],
    };
    try {
      const worlds = makeWorlds(readFileSync(preload, 'utf8'), surroundings, randomUUID());
      return [{ source: worlds.bridge, worldName: 'bridge' }, { source: worlds.page }];
    } catch (error) {
      contents.emit('preload-error', {}, preload, error);
      return [];
    }
  }

  function watch(session: Session) {
    watchConsole(session, contents);
    session.on('Page.frameNavigated', ({ frame }) => {
      if (frame.parentId === undefined) moved(session, frame.url + (frame.urlFragment ?? ''));
    });
    session.on('Page.navigatedWithinDocument', ({ frameId, url }) => {
      if (frameId === targetId) moved(session, url);
    });
    session.on('Page.loadEventFired', async () => {
      if (contents.getURL() === 'about:blank' || contents.getURL().startsWith('chrome-error:')) return;
      // Otherwise "back" would lead to the initial about:blank.
      if (!wasLoaded) await session.send('Page.resetNavigationHistory').catch(() => {});
      wasLoaded = true;
      contents.emit('did-finish-load', {});
    });
    session.on('Inspector.targetCrashed', () =>
      contents.emit('render-process-gone', {}, { reason: 'crashed', exitCode: 1 }),
    );

    session.on('Runtime.executionContextCreated', ({ context }) => {
      if (context.name === 'bridge' && context.auxData?.frameId === targetId) bridge = context.id;
    });
    session.on('Runtime.bindingCalled', ({ payload, executionContextId }) => {
      const sent = fromText(payload) as Sent;
      const { preload = '' } = contents.options.webPreferences ?? {};
      if (sent.failure) contents.emit('preload-error', {}, preload, Object.assign(new Error(), sent.failure));
      else ignoreErrors(receive(session, sent, executionContextId));
    });

    session.on('Page.frameRequestedNavigation', ({ frameId, url, disposition }) => {
      if (frameId === targetId && disposition === 'currentTab' && isWithoutRequest(url))
        contents.mayNavigate(url);
    });
    session.on(
      'Fetch.requestPaused',
      ({ requestId, request, frameId, resourceType, redirectedRequestId }) => {
        const { url } = request;
        const isTop = frameId === targetId && resourceType === 'Document';
        const isOwn = isOwnLoad && !redirectedRequestId;
        if (isTop) isOwnLoad = false;
        if (isTop && !isOwn && !contents.mayNavigate(url, Boolean(redirectedRequestId)))
          ignoreErrors(session.send('Fetch.failRequest', { requestId, errorReason: 'Aborted' }));
        else if (schemes.has(new URL(url).protocol.replace(':', ''))) {
          const responseHeaders = [{ name: 'Location', value: shared.schemeServer.addressOf(url) }];
          ignoreErrors(
            session.send('Fetch.fulfillRequest', { requestId, responseCode: 302, responseHeaders }),
          );
        } else if (url.startsWith('file:')) {
          const answer = async () =>
            (await mayRead(url))
              ? session.send('Fetch.continueRequest', { requestId })
              : session.send('Fetch.failRequest', { requestId, errorReason: 'BlockedByClient' });
          ignoreErrors(answer());
        } else ignoreErrors(session.send('Fetch.continueRequest', { requestId }));
      },
    );
  }

  async function receive(session: Session, { channel, args, request }: Sent, contextId: number) {
    // A message from a document that has been replaced meanwhile gets no frame, so the host refuses it.
    const event = { sender: contents, senderFrame: contextId === bridge ? contents.mainFrame : null };
    if (request === undefined) return void ipcMain.emit(channel, event, ...args);
    const answer = await ipcMain.answer(channel, event, args).then(
      value => ({ value }),
      (error: unknown) => ({ error: String(error) }),
    );
    await hear(session, { request, ...answer }, contextId);
  }

  const hear = (session: Session, message: object, contextId = bridge) =>
    session.send('Runtime.evaluate', {
      expression: `hearHost(${JSON.stringify(toText(message))})`,
      contextId,
    });

  function moved(session: Session, url: string) {
    contents.mainFrame = makeFrame(url);
    ignoreErrors(countSteps(session));
    ignoreErrors(applyPermissions(url));
  }

  /**
   * Sets Chromium's permissions in advance to what the host would answer. In a `file:` page they also apply to frames.
   */
  async function applyPermissions(url: string) {
    if (!/^(https?|file):/.test(url)) return;
    const origin = url.startsWith('file:') ? 'file://' : new URL(url).origin;
    for (const { name, isGranted } of await allows(contents, url))
      await browser.send('Browser.setPermission', {
        permission: { name },
        setting: isGranted ? 'granted' : 'denied',
        origin,
      });
  }

  async function countSteps(session: Session) {
    const { currentIndex, entries } = await session.send('Page.getNavigationHistory');
    Object.assign(contents.steps, { back: currentIndex, forward: entries.length - 1 - currentIndex });
    return { currentIndex, entries };
  }

  return {
    async load(url) {
      const session = await opened;
      isOwnLoad = true;
      const loaded = new Promise<void>(resolve => contents.once('did-finish-load', resolve));
      const { errorText, loaderId } = await session.send('Page.navigate', { url });
      isOwnLoad = false;
      if (errorText) throw new Error(errorText.replace('net::', ''));
      if (loaderId) await loaded;
    },
    async reload() {
      const session = await opened;
      isOwnLoad = true;
      await session.send('Page.reload');
    },
    send: (channel, args) => later(session => bridge !== undefined && hear(session, { channel, args })),
    resize: (width, height) =>
      later(session => {
        const size = { width, height };
        // A headless window is at least 500 px wide and includes a toolbar, so the size of the page is emulated.
        if (isHeadless)
          return session.send('Emulation.setDeviceMetricsOverride', {
            ...size,
            deviceScaleFactor: 0,
            mobile: false,
          });
        return windowId && browser.send('Browser.setContentsSize', { windowId, ...size });
      }),
    show(state) {
      if (state === shown) return;
      shown = state;
      const bounds = { windowState: state };
      later(() => windowId && browser.send('Browser.setWindowBounds', { windowId, bounds }));
    },
    focus: () => later(session => session.send('Page.bringToFront')),
    moveInHistory: steps =>
      later(async session => {
        const { currentIndex, entries } = await countSteps(session);
        const entry = entries[currentIndex + steps];
        if (entry) await session.send('Page.navigateToHistoryEntry', { entryId: entry.id });
      }),
    close: () =>
      later(async () => {
        // Chromium ignores `Target.closeTarget` while a document is being replaced, so the command is repeated.
        while (targetId && !contents.isDestroyed()) {
          await browser.send('Target.closeTarget', { targetId });
          await setTimeout(CLOSE_AGAIN_MS);
        }
      }),
    targetId: () => targetId,
  };
}
