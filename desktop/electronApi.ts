// The module "electron" for the host: only the parts that it uses.
export { app } from './app';
export { ipcMain } from './ipc';
export { Menu, nativeImage, Tray } from './menus';
export { session } from './permissions';
export { protocol } from './scheme';
export { autoUpdater, dialog, globalShortcut, net, shell } from './system';
export { BrowserWindow } from './windows';
