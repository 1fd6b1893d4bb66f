import { EventEmitter } from 'node:events';
import { mkdtempSync, readFileSync, rmSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { dock } from './dock';
import type { Engine } from './engine';
import { cancelableEvent } from './events';
import { lockFolder } from './lock';

export const switches = new Map<string, string>();

class App extends EventEmitter {
  /** Open windows; each adds and removes itself. */
  readonly windows = new Set<{ close(): void }>();
  /** Chromium, while the application runs. Unit tests have no engine: their windows only exist in memory. */
  engine: Engine | undefined;

  readonly commandLine = {
    appendSwitch: (name: string, value = '') => {
      if (this.#isReady) throw new Error(`The switch ${name} comes too late: the engine runs already`);
      switches.set(name, value);
    },
    hasSwitch: (name: string) => switches.has(name),
    getSwitchValue: (name: string) => switches.get(name) ?? '',
  };

  #folder = process.cwd();
  #name: string | undefined;
  #paths = new Map<string, string>();
  #unlock: (() => void) | undefined;
  #ready: Promise<void> | undefined;
  #isReady = false;
  #quitting: 'no' | 'closing windows' | 'done' = 'no';

  get isPackaged() {
    return !process.env.DESKTOP_UNPACKAGED;
  }
  get dock() {
    return process.platform === 'darwin' ? dock : undefined;
  }
  get name() {
    return this.#name ?? this.#package().productName ?? this.#package().name ?? 'Electron';
  }

  getName = () => this.name;
  setName = (name: string) => void (this.#name = name);
  getVersion = () => this.#package().version ?? '0.0.0';
  getLocale = () => 'en-US';
  getAppPath = () => this.#folder;
  setAppPath = (folder: string) => void (this.#folder = folder);

  getPath(name: string): string {
    const usual: Record<string, string> = { home: os.homedir(), temp: os.tmpdir(), exe: process.execPath };
    const found = this.#paths.get(name) ?? (name === 'userData' ? this.#makeUserData() : usual[name]);
    if (found === undefined) throw new Error(`Failed to get '${name}' path`);
    return found;
  }
  setPath = (name: string, folder: string) => void this.#paths.set(name, folder);

  isReady = () => this.#isReady;

  /** Lets the host's main script finish first, so that Chromium starts with the host's switches. */
  whenReady() {
    return (this.#ready ??= new Promise<void>(resolve => setImmediate(resolve)).then(async () => {
      if (this.#quitting === 'done') return new Promise<void>(() => {});
      await this.engine?.start();
      this.#isReady = true;
      this.emit('ready');
    }));
  }

  needsReady(what: string) {
    if (!this.#isReady) throw new Error(`Cannot create ${what} before app is ready`);
  }

  disableHardwareAcceleration() {
    this.commandLine.appendSwitch('disable-gpu');
  }

  requestSingleInstanceLock() {
    const onSecondStart = () => this.emit('second-instance', {}, [], process.cwd(), undefined);
    this.#unlock ??= lockFolder(this.getPath('userData'), onSecondStart);
    return this.hasSingleInstanceLock();
  }
  hasSingleInstanceLock = () => this.#unlock !== undefined;
  releaseSingleInstanceLock() {
    this.#unlock?.();
    this.#unlock = undefined;
  }

  /** Fires "before-quit" and closes the windows, which may refuse. The application ends when all are closed. */
  quit() {
    if (this.#quitting !== 'no') return;
    const event = cancelableEvent();
    this.emit('before-quit', event);
    if (event.defaultPrevented) return;
    this.#quitting = 'closing windows';
    for (const window of this.windows) window.close();
    if (!this.windows.size) this.#end();
  }

  closePrevented() {
    if (this.#quitting === 'closing windows') this.#quitting = 'no';
  }

  windowClosed() {
    if (this.windows.size) return;
    if (this.#quitting === 'closing windows') this.#end();
    else if (this.#quitting === 'no' && !this.emit('window-all-closed')) this.quit();
  }

  #end() {
    const event = cancelableEvent();
    this.emit('will-quit', event);
    if (event.defaultPrevented) this.#quitting = 'no';
    else this.exit(0);
  }

  exit(code = 0) {
    if (this.#quitting === 'done') return;
    this.#quitting = 'done';
    this.emit('quit', {}, code);
    this.engine?.end(code);
  }

  /** Without DESKTOP_USER_DATA, the user's data are deleted when the process ends. */
  #makeUserData() {
    const given = process.env.DESKTOP_USER_DATA;
    const folder = given ?? mkdtempSync(path.join(os.tmpdir(), 'orvalia-'));
    if (!given) process.once('exit', () => rmSync(folder, { recursive: true, force: true }));
    this.setPath('userData', folder);
    return folder;
  }

  #package(): { name?: string; productName?: string; version?: string } {
    return JSON.parse(readFileSync(path.join(this.#folder, 'package.json'), 'utf8'));
  }
}

export const app = new App();
