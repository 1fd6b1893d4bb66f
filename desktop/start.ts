/*
 * Makes a Node process look like Electron's main process, using the command line and environment
 * variables. The app's path and engine are set before `whenReady` is called, whose promise isn't
 * awaited, so the folder is returned at once.
 */
import path from 'node:path';
import { app } from './app';
import { openChannel } from './channel';
import { makeEngine } from './chromiumEngine';

export * as electron from './electronApi';
export * as updater from './updater';

type Start = { browserPath: string; isHeadless: boolean; electronVersion: string; args: string[] };

/**
 * Prepares this process for the host and returns the host's folder, from which launch.mjs then loads the main script.
 */
export function start({ browserPath, isHeadless, electronVersion, args }: Start) {
  // The first argument without leading dashes is the folder: ['--a', 'host'] gives 'host', and
  // without one it is the current directory. Arguments with dashes go to the engine.
  const folder = path.resolve(args.find(arg => !arg.startsWith('--')) ?? '.');
  const { DESKTOP_PLATFORM: platform, DESKTOP_STORE_BUILD, DESKTOP_CHANNEL } = process.env;
  const versions = { ...process.versions, electron: electronVersion, chrome: 'installed' };
  const pretended = {
    versions,
    ...(platform && { platform }),
    ...(DESKTOP_STORE_BUILD && { mas: true }),
  };
  // Properties such as `process.platform` are read-only, so plain assignment wouldn't replace
  // them.
  for (const [name, value] of Object.entries(pretended))
    Object.defineProperty(process, name, { value, enumerable: true });

  app.setAppPath(folder);
  app.engine = makeEngine({ browserPath, isHeadless, args: args.filter(arg => arg.startsWith('--')) });
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => app.quit());
  if (DESKTOP_CHANNEL) openChannel(DESKTOP_CHANNEL);
  void app.whenReady();
  return folder;
}
