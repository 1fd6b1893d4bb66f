/*
 * Offers system services that work in memory. What the host opens, asks or registers lands in
 * exported collections, where other code can read it and act on it.
 */
import { EventEmitter } from 'node:events';
import type { MessageBoxOptions } from 'electron';
import { app } from './app';
import { BrowserWindow } from './windows';

/** URLs that the host wanted to open in the system's browser. Nothing is opened; tests read them here. */
export const openedUrls: string[] = [];

export const shell = {
  openExternal: async (url: string) => {
    openedUrls.push(url);
  },
};

export const net = { fetch };

/** Electron's own updater. `electron-updater` fires "before-quit-for-update" on it before a restart. */
export const autoUpdater = new EventEmitter();

type Answer = { response: number; checkboxChecked: boolean };
type Question = MessageBoxOptions & { id: number; parent?: number; answer(response: number): void };

/**
 * Message boxes that are still open, by id. Calling a question's `answer` is what settles the
 * host's promise.
 */
export const questions = new Map<number, Question>();
let lastQuestion = 0;

function showMessageBox(parent: BrowserWindow | MessageBoxOptions, given?: MessageBoxOptions) {
  // The parent window is optional, so the options are either the first or the second argument.
  const options = parent instanceof BrowserWindow ? given : parent;
  if (!options) throw new TypeError('A message box needs options');
  return new Promise<Answer>(resolve => {
    const id = ++lastQuestion;
    const answer = (response: number) => {
      // Removed before the promise resolves, so the host never sees an answered question still
      // listed as open.
      questions.delete(id);
      resolve({ response, checkboxChecked: false });
    };
    questions.set(id, {
      ...options,
      id,
      parent: parent instanceof BrowserWindow ? parent.id : undefined,
      answer,
    });
  });
}

export const dialog = { showMessageBox };

export const shortcuts = new Map<string, () => void>();
export const globalShortcut = {
  // Registering the same keys again replaces the earlier action, and the result is true in that
  // case too.
  register(keys: string, act: () => void) {
    app.needsReady('a global shortcut');
    shortcuts.set(keys, act);
    return true;
  },
  isRegistered: (keys: string) => shortcuts.has(keys),
  unregister: (keys: string) => void shortcuts.delete(keys),
  unregisterAll: () => shortcuts.clear(),
};
