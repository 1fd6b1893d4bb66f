import { EventEmitter } from 'node:events';
import type { BrowserWindowConstructorOptions } from 'electron';
import { app } from './app';
import type { PageView } from './engine';
import { cancelableEvent } from './events';
import { makeFrame, type Frame } from './ipc';
import { session } from './permissions';

type OpenHandler = (details: { url: string; frameName: string }) => { action: 'allow' | 'deny' };

let lastId = 0;

/**
 * The page in a window. `sent` lists the messages that the host has sent to it. In unit tests there is no Chromium, so
 * URLs count as loaded at once.
 */
export class WebContents extends EventEmitter {
  readonly id = ++lastId;
  readonly session = session.defaultSession;
  readonly sent: { channel: string; args: unknown[] }[] = [];
  /** How many steps the page can go back and forward in its history. The engine updates them. */
  readonly steps = { back: 0, forward: 0 };
  mainFrame: Frame = makeFrame('');
  isGone = false;
  #view: PageView | undefined;
  #openHandler: OpenHandler | undefined;
  #hasDevTools = false;

  readonly navigationHistory = {
    canGoBack: () => this.steps.back > 0,
    canGoForward: () => this.steps.forward > 0,
    goBack: () => this.#view?.moveInHistory(-1),
    goForward: () => this.#view?.moveInHistory(1),
  };

  constructor(readonly options: BrowserWindowConstructorOptions) {
    super();
    app.emit('web-contents-created', {}, this);
    this.#view = app.engine?.open(this);
  }

  get view() {
    return this.#view;
  }

  reload = () => void this.#view?.reload();
  getURL = () => this.mainFrame.url;
  isDestroyed = () => this.isGone;

  async loadURL(url: string) {
    try {
      await this.#view?.load(url);
    } catch (error) {
      const { code, description } = loadFailure(error);
      this.emit('did-fail-load', {}, code, description, url, true);
      throw Object.assign(new Error(`${description} (${code}) loading '${url}'`), {
        code: description,
        errno: code,
        url,
      });
    }
    if (this.#view) return;
    this.mainFrame = makeFrame(url);
    this.emit('did-finish-load', {});
  }

  send(channel: string, ...args: unknown[]) {
    if (this.isGone) throw new TypeError('Object has been destroyed');
    const copies = structuredClone(args);
    this.sent.push({ channel, args: copies });
    this.#view?.send(channel, copies);
  }

  setWindowOpenHandler(handler: OpenHandler) {
    this.#openHandler = handler;
  }
  /** Called when the page wants to open a window. The host has to refuse that; otherwise an error is logged. */
  askForWindow(url: string, frameName = '') {
    const action = this.#openHandler?.({ url, frameName }).action ?? 'allow';
    if (action === 'allow')
      console.error(`A page may open ${new URL(url).origin}: the host must refuse that.`);
  }

  /** Returns false if the host prevents the navigation. */
  mayNavigate(url: string, isRedirect = false) {
    const event = cancelableEvent({ url, isMainFrame: true, isSameDocument: false, frame: this.mainFrame });
    this.emit(isRedirect ? 'will-redirect' : 'will-navigate', event, url);
    return !event.defaultPrevented;
  }

  isDevToolsOpened = () => this.#hasDevTools;
  openDevTools() {
    this.#hasDevTools = this.options.webPreferences?.devTools !== false;
  }
  closeDevTools() {
    this.#hasDevTools = false;
  }
  toggleDevTools() {
    if (this.#hasDevTools) this.closeDevTools();
    else this.openDevTools();
  }
}

const FAILURES: Record<string, number> = {
  ERR_ABORTED: -3,
  ERR_FILE_NOT_FOUND: -6,
  ERR_CONNECTION_REFUSED: -102,
  ERR_NAME_NOT_RESOLVED: -105,
  ERR_INTERNET_DISCONNECTED: -106,
};

function loadFailure(error: unknown) {
  const description = error instanceof Error ? error.message : String(error);
  return { description, code: FAILURES[description] ?? -2 };
}
