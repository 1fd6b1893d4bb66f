import { EventEmitter } from 'node:events';
import type { WebContents } from './webContents';

export type Frame = { url: string; origin: string; parent: Frame | null; top: Frame | null };
type Message = { sender: WebContents | undefined; senderFrame: Frame | null };
type Handler = (event: Message, ...args: unknown[]) => unknown;

/** `parent` is the page around an embedded frame. */
export function makeFrame(url: string, parent: Frame | null = null): Frame {
  const frame: Frame = { url, origin: originOf(url), parent, top: null };
  frame.top = parent?.top ?? frame;
  return frame;
}

function originOf(url: string) {
  const { protocol, origin } = URL.canParse(url) ? new URL(url) : { protocol: '', origin: 'null' };
  return protocol === 'file:' ? 'file://' : origin;
}

class IpcMain extends EventEmitter {
  #handlers = new Map<string, Handler>();

  handle(channel: string, handler: Handler) {
    if (this.#handlers.has(channel))
      throw new Error(`Attempted to register a second handler for '${channel}'`);
    this.#handlers.set(channel, handler);
  }
  removeHandler(channel: string) {
    this.#handlers.delete(channel);
  }
  answers = (channel: string) => this.#handlers.has(channel);

  /** Runs the handler for a page's request. Arguments and result are copied, as in Electron. */
  async answer(channel: string, event: Message, args: unknown[]) {
    const handler = this.#handlers.get(channel);
    if (!handler) throw new Error(`No handler registered for '${channel}'`);
    return structuredClone(await handler(event, ...structuredClone(args)));
  }
}

export const ipcMain = new IpcMain();
