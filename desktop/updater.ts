import { EventEmitter } from 'node:events';
import { app } from './app';
import { autoUpdater as platformUpdater } from './system';

/** Replaces `electron-updater`: tests fire its events, and nothing is downloaded. */
class Updater extends EventEmitter {
  feed: unknown;
  checks = 0;

  setFeedURL(feed: unknown) {
    this.feed = feed;
  }
  async checkForUpdates() {
    this.checks++;
    return null;
  }

  /** Like the real updater, closes all windows first and fires "before-quit" afterwards. */
  quitAndInstall() {
    platformUpdater.emit('before-quit-for-update');
    const windows = [...app.windows];
    if (!windows.length) return app.quit();
    app.once('window-all-closed', () => app.quit());
    for (const window of windows) window.close();
  }
}

export const autoUpdater = new Updater();
