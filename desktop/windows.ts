/*
 * Keeps the state of each window and passes size and visibility on to the page's view, if there is
 * one. Showing, hiding, minimising and restoring go through `#change`, which updates the fields,
 * then the view, and emits events last. Closing runs from `close` through `destroy` to `#closed`,
 * the one place where a window leaves the shared sets. The static fields hold all open windows and
 * the focused one.
 */
import { EventEmitter } from 'node:events';
import type { BrowserWindowConstructorOptions } from 'electron';
import { app } from './app';
import { cancelableEvent } from './events';
import { WebContents } from './webContents';

type Size = { width: number; height: number };

export class BrowserWindow extends EventEmitter {
  static #all = new Set<BrowserWindow>();
  static #focused: BrowserWindow | null = null;
  static getAllWindows = () => [...BrowserWindow.#all];
  static getFocusedWindow = () => BrowserWindow.#focused;
  static fromWebContents = (contents: WebContents) =>
    BrowserWindow.getAllWindows().find(window => window.webContents === contents) ?? null;

  readonly id: number;
  readonly webContents: WebContents;
  #title: string;
  #size: Size;
  #isVisible: boolean;
  #isMinimized = false;
  #isMaximized = false;
  #isFullScreen = false;
  #isDestroyed = false;

  constructor(readonly options: BrowserWindowConstructorOptions = {}) {
    super();
    // Checked before `WebContents` is created, because that already opens a page in the engine.
    app.needsReady('BrowserWindow');
    this.#title = options.title ?? app.name;
    this.#size = this.#clamp({ width: options.width ?? 800, height: options.height ?? 600 });
    this.#isVisible = options.show ?? true;
    this.webContents = new WebContents(options);
    this.id = this.webContents.id;
    // The host can cancel the event to keep its own title; the page's title is only stored
    // afterwards.
    this.webContents.on('title', (title: string) => {
      const event = cancelableEvent();
      this.emit('page-title-updated', event, title, true);
      if (!event.defaultPrevented) this.#title = title;
    });
    // When there is a view, this event is what completes `destroy`.
    this.webContents.on('gone', () => this.#closed());
    BrowserWindow.#all.add(this);
    app.windows.add(this);
    this.#apply();
    // Set directly, without a "focus" event: nobody can be listening to this window yet.
    if (this.#isVisible) BrowserWindow.#focused = this;
  }

  loadURL = (url: string) => this.webContents.loadURL(url);
  isDestroyed = () => this.#isDestroyed;
  isVisible = () => this.#isVisible && !this.#isDestroyed;
  isMinimized = () => this.#isMinimized;
  isMaximized = () => this.#isMaximized;
  isFullScreen = () => this.#isFullScreen;
  isFocused = () => BrowserWindow.#focused === this;
  getTitle = () => this.#title;
  setTitle = (title: string) => void (this.#title = title);
  getSize = () => [this.#size.width, this.#size.height];

  setSize(width: number, height: number) {
    this.#size = this.#clamp({ width, height });
    this.#apply();
  }
  show() {
    this.#change({ isVisible: true });
    this.focus();
  }
  hide() {
    this.#change({ isVisible: false });
  }
  maximize() {
    this.#isMaximized = true;
  }
  unmaximize() {
    this.#isMaximized = false;
  }
  minimize() {
    this.#change({ isMinimized: true });
  }
  restore() {
    this.#change({ isMinimized: false });
  }
  /** Like Electron, fires the event a moment later. */
  setFullScreen(isFullScreen: boolean) {
    // Setting the current value again fires no event.
    if (isFullScreen === this.#isFullScreen) return;
    this.#isFullScreen = isFullScreen;
    queueMicrotask(() => this.emit(isFullScreen ? 'enter-full-screen' : 'leave-full-screen'));
  }
  /** Like Electron, doesn't show a hidden window or restore a minimised one. */
  focus() {
    // Showing a window that is still minimised therefore doesn't focus it.
    if (!this.#isVisible || this.#isMinimized || this.#isDestroyed) return;
    BrowserWindow.#focused = this;
    this.webContents.view?.focus();
    this.emit('focus');
  }

  close() {
    if (this.#isDestroyed) return;
    const event = cancelableEvent();
    this.emit('close', event);
    // Listeners run synchronously within `emit`, so a refusal must come before they return. One
    // that calls `preventDefault` after an `await` is too late.
    if (event.defaultPrevented) app.closePrevented();
    else this.destroy();
  }

  /** Closes the window without a "close" event. Like in Electron, it is gone a moment later. */
  destroy() {
    const { view } = this.webContents;
    // Closing the view doesn't run `#closed` directly; that waits for "gone". Without a view, a
    // microtask takes its place, so callers can't rely on the window being gone when this returns.
    if (view) view.close();
    else queueMicrotask(() => this.#closed());
  }

  #closed() {
    // `destroy` may be called twice before the window is gone. This check keeps "closed" and the
    // app's `windowClosed` to one call per window.
    if (this.#isDestroyed) return;
    // From here on `webContents.send` throws, as do `show`, `hide`, `minimize` and `restore`.
    this.#isDestroyed = this.webContents.isGone = true;
    if (BrowserWindow.#focused === this) BrowserWindow.#focused = null;
    // The window leaves both sets before the events fire, so a "closed" listener no longer finds
    // it in `getAllWindows`. The app is told last, after the listeners have run.
    BrowserWindow.#all.delete(this);
    app.windows.delete(this);
    this.webContents.emit('destroyed');
    this.emit('closed');
    app.windowClosed();
  }

  /**
   * A part that isn't given keeps its current value: `hide` passes only `isVisible` and leaves
   * `isMinimized` alone.
   */
  #change({ isVisible = this.#isVisible, isMinimized = this.#isMinimized }) {
    if (this.#isDestroyed) throw new TypeError('Object has been destroyed');
    const before = [this.#isVisible, this.#isMinimized];
    [this.#isVisible, this.#isMinimized] = [isVisible, isMinimized];
    if (!isVisible || isMinimized) {
      // Focus goes to no window rather than to another one.
      if (BrowserWindow.#focused === this) BrowserWindow.#focused = null;
    }
    this.#apply();
    // Compared with the earlier state, so hiding a hidden window emits nothing.
    if (isVisible !== before[0]) this.emit(isVisible ? 'show' : 'hide');
    if (isMinimized !== before[1]) this.emit(isMinimized ? 'minimize' : 'restore');
  }

  #apply() {
    const { view } = this.webContents;
    view?.resize(this.#size.width, this.#size.height);
    // The view knows no hidden state here, so a hidden window is minimised too.
    view?.show(this.#isVisible && !this.#isMinimized ? 'normal' : 'minimized');
  }

  #clamp({ width, height }: Size): Size {
    // Missing limits don't restrict anything. The maximum is applied last and wins a conflict:
    // width 300 with a minimum of 500 and a maximum of 400 gives 400.
    const { minWidth = 0, maxWidth = Infinity, minHeight = 0, maxHeight = Infinity } = this.options;
    return {
      width: Math.min(Math.max(width, minWidth), maxWidth),
      height: Math.min(Math.max(height, minHeight), maxHeight),
    };
  }
}
