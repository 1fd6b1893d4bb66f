import { app, autoUpdater as platformUpdater, dialog, type MessageBoxOptions } from 'electron';
import type { ProgressInfo, UpdateInfo } from 'electron-updater';
import { hostConfig } from './config';
import { isLinux, isMac, isMas } from './environment';
import { t } from './menus';
import { allowQuitting, getMainWindow } from './windows';

/**
 * The part of `electron-updater` that the host uses. It verifies the checksum of each download and, on Windows and
 * macOS, the publisher's signature.
 */
type Updater = {
  setFeedURL(feed: { provider: 'generic'; url: string }): void;
  /** Also downloads the new version. Both promises may reject. */
  checkForUpdates(): Promise<{ downloadPromise?: Promise<unknown> | null } | null>;
  quitAndInstall(): void;
  on(event: 'checking-for-update', listener: () => void): unknown;
  on(event: 'update-available' | 'update-not-available', listener: (info: UpdateInfo) => void): unknown;
  on(event: 'update-downloaded', listener: (info: UpdateInfo) => void): unknown;
  on(event: 'error', listener: (error: Error) => void): unknown;
  on(event: 'download-progress', listener: (progress: ProgressInfo) => void): unknown;
};

/** Folder of the update feed. All Windows builds share one, whatever their processor. */
const getFeedFolder = () => (isLinux ? 'linux' : isMac ? 'mac' : 'win64');

function listen(updater: Updater) {
  updater.on('checking-for-update', () => console.log('Checking for updates...'));
  updater.on('update-available', info => console.log('Update available:', info));
  updater.on('update-not-available', info => console.log('Update not available:', info));
  updater.on('error', error => console.error('Error in auto-updater:', error));
  updater.on('download-progress', ({ bytesPerSecond, percent, transferred, total }) =>
    console.log(`Download speed: ${bytesPerSecond} - Downloaded ${percent}% (${transferred}/${total})`),
  );
  updater.on('update-downloaded', async info => {
    console.log('Update downloaded:', info);
    if (await wantsRestart()) updater.quitAndInstall();
  });
  platformUpdater.on('before-quit-for-update', () => {
    // macOS closes the windows before it fires `before-quit`. Without this they would only hide.
    allowQuitting();
    // On Linux the new version starts before this one has ended. If it didn't get the lock, it would quit at once.
    app.releaseSingleInstanceLock();
  });
}

/** Not `showMessageBoxSync`: the host has to keep running, as nobody may be at a shop's computer to answer. */
async function wantsRestart() {
  const options: MessageBoxOptions = {
    type: 'question',
    title: t('updateAvailable'),
    message: t('updateQuestion'),
    detail: t('updateStopsMusic'),
    buttons: [t('restart'), t('later')],
    defaultId: 0,
    cancelId: 1,
  };
  const window = getMainWindow();
  const { response } = await (window?.isVisible()
    ? dialog.showMessageBox(window, options)
    : dialog.showMessageBox(options));
  return response === 0;
}

/** Checks once for a new version, and downloads it. */
export async function startUpdates() {
  // HTTPS only, because the download will be executed.
  if (isMas || !hostConfig.UPDATE_URL.startsWith('https://')) return;
  const { autoUpdater } = await import('electron-updater');
  const updater: Updater = autoUpdater;
  const url = new URL(`/app/${getFeedFolder()}/`, hostConfig.UPDATE_URL).href;
  updater.setFeedURL({ provider: 'generic', url });
  listen(updater);
  try {
    await (
      await updater.checkForUpdates()
    )?.downloadPromise;
  } catch {
    // The updater's "error" event has logged it.
  }
}
