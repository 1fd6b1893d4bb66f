import { rmSync } from 'node:fs';
import { createServer } from 'node:net';
import { createInterface } from 'node:readline';
import { app } from './app';
import { dock } from './dock';
import { ipcMain, makeFrame } from './ipc';
import { Menu, Tray } from './menus';
import { openedUrls, questions, shortcuts } from './system';
import { autoUpdater } from './updater';
import { BrowserWindow } from './windows';

type Place = 'menu' | 'dock' | 'tray';

const menuAt = (where: Place) =>
  ({ menu: Menu.current, dock: dock.menu, tray: Tray.current?.menu })[where] ?? undefined;

function trayIcon() {
  if (!Tray.current) throw new Error('There is no tray icon');
  return Tray.current;
}

function windowOf(id?: number) {
  const window = BrowserWindow.getAllWindows().find(window => id === undefined || window.id === id);
  if (!window) throw new Error(id === undefined ? 'There is no window' : `There is no window ${id}`);
  return window;
}

/** The requests of the test channel. README.md describes them. */
const requests = {
  windows: () =>
    BrowserWindow.getAllWindows().map(window => ({
      id: window.id,
      options: window.options,
      title: window.getTitle(),
      url: window.webContents.getURL(),
      size: window.getSize(),
      isVisible: window.isVisible(),
      isMinimized: window.isMinimized(),
      isFocused: window.isFocused(),
      hasDevTools: window.webContents.isDevToolsOpened(),
      targetId: window.webContents.view?.targetId(),
    })),
  menu: () => ({ items: Menu.current?.describe() ?? [], rebuilds: Menu.rebuilds }),
  dock: () => ({ items: dock.menu?.describe() ?? [], rebuilds: dock.rebuilds, icon: dock.icon }),
  tray() {
    const { menu, rebuilds, toolTip, image } = trayIcon();
    const { path, size, isTemplateImage } = image;
    return { items: menu?.describe() ?? [], rebuilds, toolTip, image: { path, size, isTemplateImage } };
  },

  click({ where, path }: { where: Place; path: string[] }) {
    const menu = menuAt(where);
    if (!menu) throw new Error(`There is no ${where} menu`);
    menu.find(path).click();
  },
  /**
   * Presses keys. Returns the label of the menu item that they triggered, or the keys if they are a global shortcut.
   */
  accelerator({ keys }: { keys: string }) {
    const item = Menu.current?.findByKeys(keys);
    item?.click();
    if (!item) shortcuts.get(keys)?.();
    return item?.label ?? (shortcuts.has(keys) ? keys : 'none');
  },
  trayClick: () => void trayIcon().emit('click'),
  activate: () => void app.emit('activate', {}, BrowserWindow.getAllWindows().length > 0),
  closeWindow: ({ id }: { id?: number } = {}) => windowOf(id).close(),
  resize: ({ id, width, height }: { id?: number; width: number; height: number }) =>
    windowOf(id).setSize(width, height),
  quit: () => app.quit(),

  dialogs: () => [...questions.values()],
  answer({ id, button }: { id?: number; button: string }) {
    const question = [...questions.values()].find(question => id === undefined || question.id === id);
    const response = question?.buttons?.indexOf(button) ?? -1;
    if (!question || response < 0) throw new Error(`No open question has a button "${button}"`);
    question.answer(response);
  },
  opened: () => openedUrls,

  /** Sends a message as if from a frame with this URL. Without a URL, the frame no longer exists. */
  sendAs({ url, channel, args = [] }: { url?: string; channel: string; args?: unknown[] }) {
    const event = {
      sender: BrowserWindow.getAllWindows()[0]?.webContents,
      senderFrame: url === undefined ? null : makeFrame(url),
    };
    if (ipcMain.answers(channel)) return ipcMain.answer(channel, event, args);
    ipcMain.emit(channel, event, ...structuredClone(args));
    return undefined;
  },
  /** Fires events that tests can't cause otherwise, such as "unresponsive" or those of the updater. */
  fire({ target, event, args = [] }: { target: Target; event: string; args?: unknown[] }) {
    const emitter = { app, updater: autoUpdater, window: undefined, page: undefined }[target];
    const heard = (emitter ?? (target === 'page' ? windowOf().webContents : windowOf())).emit(event, ...args);
    if (!heard) throw new Error(`Nobody listens for "${event}"`);
  },
  /** CPU time in seconds, of the host and this runtime, but not of Chromium. */
  cpuSeconds() {
    const { user, system } = process.cpuUsage();
    return (user + system) / 1e6;
  },
  network: ({ isOffline }: { isOffline: boolean }) => app.engine?.setOffline(isOffline),
};

type Target = 'app' | 'updater' | 'window' | 'page';
type Requests = typeof requests;
type RequestName = keyof Requests;
export type Ask = <Name extends RequestName>(
  name: Name,
  ...details: Parameters<Requests[Name]>
) => Promise<Awaited<ReturnType<Requests[Name]>>>;

/** The channel for tests that run in the host's own process. */
export const ask: Ask = async (name, ...details) => Reflect.apply(requests[name], undefined, details);

/** The channel for other processes. Each request is one line of JSON, [name, details], and so is each response. */
export function openChannel(socketPath: string) {
  rmSync(socketPath, { force: true });
  const server = createServer(socket => {
    createInterface(socket).on('line', async line => {
      const [name, details] = JSON.parse(line);
      try {
        if (!(name in requests)) throw new Error(`There is no request "${name}"`);
        const value = await Reflect.apply(requests[name as RequestName], undefined, [details]);
        socket.write(`${JSON.stringify({ value })}\n`);
      } catch (error) {
        socket.write(`${JSON.stringify({ error: error instanceof Error ? error.message : error })}\n`);
      }
    });
    socket.on('error', () => {});
  });
  server.listen(socketPath);
  server.unref();
  process.once('exit', () => rmSync(socketPath, { force: true }));
}
