/*
 * Runs the app, windows, menus, IPC and message boxes through the calls a host makes, while `ask`
 * plays the part of the user or the page. All tests share one app that becomes ready once, so what
 * must happen before that is checked in `beforeAll`. They also share the `events` log, whose order
 * is what the window tests compare. Tests that reach "will-quit" cancel it, because the app has to
 * outlive them.
 */
import { app, BrowserWindow, dialog, ipcMain, Menu, protocol } from 'electron';
import { autoUpdater } from 'electron-updater';
import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { ask } from './channel';

const events: string[] = [];

beforeAll(async () => {
  expect(() => new BrowserWindow()).toThrow('before app is ready');
  await app.whenReady();
});

beforeEach(() => {
  for (const window of BrowserWindow.getAllWindows()) window.destroy();
  // Emptied in place, because the listeners push into this same array.
  events.length = 0;
});

/** Like the host's window on macOS: until "before-quit", closing it only hides it. */
function openHidingWindow() {
  let isQuitting = false;
  // The window raises the width to `minWidth`, so it starts at 780 rather than 300.
  const window = new BrowserWindow({ minWidth: 780, width: 300 });
  window.on('close', event => {
    events.push('close');
    if (isQuitting) return;
    event.preventDefault();
    window.hide();
  });
  window.on('closed', () => events.push('closed'));
  app.once('before-quit', () => {
    events.push('before-quit');
    isQuitting = true;
  });
  // `announce` lets a test permit closing without a "before-quit" event.
  return { window, announce: () => (isQuitting = true) };
}

it('fires "before-quit" first, and quits when all windows are closed', async () => {
  const { window } = openHidingWindow();
  await ask('closeWindow');
  expect(window.isVisible()).toBe(false);
  app.once('will-quit', event => {
    events.push('will-quit');
    event.preventDefault(); // keeps the application running for the next test
  });
  await ask('quit');
  // The first 'close' is the refused one from `closeWindow`. Then "before-quit" sets `isQuitting`,
  // so the second 'close' goes through and 'closed' follows.
  await vi.waitFor(() => expect(events).toEqual(['close', 'before-quit', 'close', 'closed', 'will-quit']));
});

it('closes all windows before it restarts for an update', async () => {
  const { announce } = openHidingWindow();
  autoUpdater.quitAndInstall();
  expect(events).toEqual(['close']); // the window has refused to close, so the update isn't installed
  announce();
  app.once('will-quit', event => event.preventDefault());
  autoUpdater.quitAndInstall();
  // The first 'close' is left over from the refused attempt. Here "before-quit" comes last, since
  // `quitAndInstall` only quits once "window-all-closed" has fired.
  await vi.waitFor(() => expect(events).toEqual(['close', 'close', 'closed', 'before-quit']));
});

it('finds menu items by their labels and keys, but clicks no disabled ones', async () => {
  const chosen: string[] = [];
  const item = (label: string, more: object) => ({ label, click: () => void chosen.push(label), ...more });
  const template = [
    { type: 'separator' as const },
    item('Off', { enabled: false, accelerator: 'CmdOrCtrl+N' }),
    item('Shown', { accelerator: 'Space', registerAccelerator: false }),
    { type: 'separator' as const },
    { type: 'separator' as const },
    item('On', { accelerator: 'Shift+CmdOrCtrl+N' }),
  ];
  Menu.setApplicationMenu(Menu.buildFromTemplate([{ label: 'File', submenu: template }]));
  // Six entries shrink to four: the leading separator is dropped and the two adjacent ones count
  // as one.
  expect((await ask('menu')).items).toMatchObject([{ label: 'File', items: { length: 4 } }]);
  await expect(ask('click', { where: 'menu', path: ['File', 'Off'] })).rejects.toThrow('disabled');
  expect(await ask('accelerator', { keys: 'CmdOrCtrl+N' })).toBe('none');
  // With `registerAccelerator: false` the key is only displayed, so pressing it must not click the
  // item.
  expect(await ask('accelerator', { keys: 'Space' })).toBe('none');
  // The keys match although the modifiers are in another order and `CmdOrCtrl` is written as
  // `Ctrl`.
  expect(await ask('accelerator', { keys: 'Ctrl+Shift+N' })).toBe('On');
  expect(chosen).toEqual(['On']);
});

it('copies arguments, and tells the host which frame has sent them', async () => {
  ipcMain.handle('who', (event, value: unknown) => [event.senderFrame?.url ?? null, value]);
  // NaN shows that arguments are cloned rather than sent as JSON, which would turn it into null.
  const args = [{ duration: NaN, title: undefined }];
  expect(await ask('sendAs', { url: 'file:///page', channel: 'who', args })).toEqual([
    'file:///page',
    args[0],
  ]);
  expect(await ask('sendAs', { channel: 'who' })).toEqual([null, undefined]);
  await expect(ask('sendAs', { channel: 'who', args: [() => {}] })).rejects.toThrow('could not be cloned');
  await expect(ask('sendAs', { channel: 'nobody' })).resolves.toBeUndefined();
});

it('keeps a message box open until a button is clicked', async () => {
  // Not awaited yet: the promise stays pending until the `answer` request below, so awaiting it
  // here would hang.
  const answer = dialog.showMessageBox({ message: 'Restart?', buttons: ['Restart', 'Later'] });
  expect(await ask('dialogs')).toMatchObject([{ message: 'Restart?' }]);
  await ask('answer', { button: 'Later' });
  // The response is the index of the button, and 'Later' is at 1.
  expect(await answer).toMatchObject({ response: 1 });
});

it('only accepts URL schemes before it is ready', () => {
  expect(() => protocol.registerSchemesAsPrivileged([{ scheme: 'late' }])).toThrow('before app is ready');
});
