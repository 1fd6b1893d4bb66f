/*
 * Boots the host process: the top level registers the offline scheme, then starts or quits
 * depending on the instance lock. `start` first does what can't wait until Electron is ready, such
 * as logging and command-line switches, and leaves sessions, menus and windows to the `whenReady`
 * callback. One `OfflineManager` serves both the page's requests and the protocol, which reads
 * from its store.
 */
import { app, globalShortcut, protocol, session } from 'electron';
import { getIconPath, isDev, isMas } from './environment';
import { guardFiles, guardPermissions, lockDown } from './lockdown';
import { initFileLogger } from './log';
import { createAppMenu, createTray } from './menus';
import { OfflineManager } from './offline/OfflineManager';
import { initIPC } from './offline/offlineRequests';
import { offlineScheme, registerProtocol } from './offline/offlineScheme';
import { isTrustedSender } from './ownPages';
import { registerMiniPlayerMessages, registerPageReports } from './pageMessages';
import { startUpdates } from './updates';
import { allowQuitting, createWindow, getMainWindow, showOrCreateMainWindow } from './windows';

const SEPARATOR = '-'.repeat(34);

/** The package for the Mac App Store has no entitlement for a just-in-time compiler, and renders without the GPU. */
function applyStoreSwitches() {
  console.log('MAS mode enabled');
  app.commandLine.appendSwitch('js-flags', '--jitless');
  app.commandLine.appendSwitch(
    'disable-features',
    'V8CodeCache,CodeCache,RendererCodeIntegrity,Vulkan,SkiaRenderer',
  );
  // Like the switches, this only has an effect before Electron is ready.
  app.disableHardwareAcceleration();
  for (const name of ['disable-gpu', 'disable-software-rasterizer', 'disable-gpu-compositing']) {
    app.commandLine.appendSwitch(name);
  }
}

function writeBanner() {
  const lines = [
    'Starting Orvalia',
    SEPARATOR,
    `Version: ${app.getVersion()}`,
    SEPARATOR,
    `Node: ${process.versions.node}`,
    `Chrome: ${process.versions.chrome}`,
    `Electron: ${process.versions.electron}`,
    SEPARATOR,
    `Platform: ${process.platform}`,
    `Arch: ${process.arch}`,
    SEPARATOR,
    `App Path: ${app.getAppPath()}`,
    SEPARATOR,
  ];
  for (const line of lines) console.log(line);
}

function start() {
  // Comes first so that the banner and all later console output reach the log file.
  initFileLogger();
  if (isMas) applyStoreSwitches();
  writeBanner();
  // Registered before any window exists, so that the first window's contents are locked down too.
  app.on('web-contents-created', (_event, contents) => lockDown(contents));
  app.dock?.setIcon(getIconPath());
  const offlineManager = new OfflineManager(app.getPath('userData'));
  registerMiniPlayerMessages();

  void app.whenReady().then(() => {
    // The guards, request handlers and protocol precede `createWindow`, because the page may need
    // them as soon as it loads.
    guardPermissions(session.defaultSession);
    guardFiles(session.defaultSession);
    initIPC(offlineManager, isTrustedSender);
    registerProtocol(offlineManager.store);
    createAppMenu();
    createWindow();
    createTray();
    registerPageReports();
    if (isDev) {
      globalShortcut.register('Cmd+Alt+I', () => getMainWindow()?.webContents.toggleDevTools());
    }
    // Showing may create a window, which Electron permits only once it is ready.
    app.on('activate', showOrCreateMainWindow);
    void startUpdates();
  });

  app.on('before-quit', allowQuitting);
  app.on('window-all-closed', () => app.quit());
  app.on('second-instance', showOrCreateMainWindow);
}

// Electron accepts privileged schemes only before it is ready, so this can't move into the
// `whenReady` callback.
protocol.registerSchemesAsPrivileged([offlineScheme]);
app.setName('Orvalia');
// Two instances would overwrite each other's offline copies. The Mac App Store's sandbox forbids the lock, but macOS
// itself starts an application only once.
if (isMas || app.requestSingleInstanceLock()) start();
else app.quit();
