/*
 * Gives a test a newly started host that works in a temporary folder. The order matters: the
 * process-wide values are replaced first, then the modules are loaded anew, and `./main` comes
 * last, once the app knows its folder. Platform, console, environment and process listeners are
 * shared with later tests, so each test has to call `stop` when it is done.
 */
import { cpSync, mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { vi } from 'vitest';

type Options = { platform?: NodeJS.Platform; isStoreBuild?: boolean; env?: Record<string, string> };

const HOST_EVENTS = ['uncaughtException', 'unhandledRejection', 'exit'];

/** Starts a new host on the runtime in `desktop/`, without a browser, and pretends that it runs on `platform`. */
export async function startHost({ platform = 'linux', isStoreBuild = false, env = {} }: Options = {}) {
  const folder = mkdtempSync(path.join(os.tmpdir(), 'orvalia-host-'));
  const pictures = path.join(folder, 'build/host/assets');
  mkdirSync(pictures, { recursive: true });
  cpSync('package.json', path.join(folder, 'package.json'));
  for (const name of ['logo.png', 'trayicon.png']) writeFileSync(path.join(pictures, name), '');

  // The console is copied, as its methods are overwritten below and a mere reference would show
  // the replacements.
  const before = { platform: process.platform, console: { ...console } };
  const listeners = HOST_EVENTS.map(event => process.rawListeners(event));
  Object.defineProperty(process, 'platform', { value: platform });
  // Plain Node has no `mas` property. A newly defined one is fixed unless it is `configurable`,
  // and the next call of `startHost` would throw.
  Object.defineProperty(process, 'mas', { value: isStoreBuild, configurable: true });
  // `env` is spread last, so a test can also replace `DESKTOP_USER_DATA`.
  for (const [name, value] of Object.entries({ DESKTOP_USER_DATA: folder, ...env })) vi.stubEnv(name, value);
  for (const name of ['log', 'warn', 'error'] as const) console[name] = () => {};

  // Makes the imports below run their modules again. They have to be dynamic: static imports would
  // run before the platform and the environment are set.
  vi.resetModules();
  const { app } = await import('../desktop/app');
  const { ask } = await import('../desktop/channel');
  const { session } = await import('../desktop/permissions');
  app.setAppPath(folder);
  await import('./main');
  await app.whenReady();
  await Promise.resolve();

  const pageUrl = pathToFileURL(path.join(folder, 'build/index.html')).href;
  return {
    app,
    ask,
    session,
    pageUrl,
    /** Sends a message as the application's own page. */
    say: (channel: string, ...args: unknown[]) => ask('sendAs', { url: pageUrl, channel, args }),
    readLog: () => readFileSync(path.join(folder, 'logs/orvalia.log'), 'utf8'),
    stop() {
      Object.assign(console, before.console);
      Object.defineProperty(process, 'platform', { value: before.platform });
      HOST_EVENTS.forEach((event, i) => {
        for (const listener of process.rawListeners(event)) {
          // Removes just the listeners that were added since the start, and so keeps those of the
          // test runner. `rawListeners` also returns the wrappers of `once` listeners, which can
          // be compared and removed like the others.
          if (!listeners[i]?.includes(listener)) process.off(event, listener as () => void);
        }
      });
      vi.unstubAllEnvs();
      rmSync(folder, { recursive: true, force: true });
    },
  };
}
