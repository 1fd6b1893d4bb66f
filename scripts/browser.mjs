// Finds an installed Chromium for the browser tests and for `desktop/`, or installs one.
import { existsSync } from 'node:fs';
import path from 'node:path';
import { run, tool } from './tools.mjs';

/** Chromium without a user interface: tests need a quarter less CPU time. */
const SHELL = 'chromium-headless-shell';
const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome', 'msedge'];
const USUAL_PLACES = {
  linux: ['/usr/bin/chromium', '/snap/bin/chromium', '/opt/google/chrome/chrome'],
  darwin: [
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
    '/Applications/Chromium.app/Contents/MacOS/Chromium',
    '/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge',
  ],
  win32: ['ProgramFiles', 'ProgramFiles(x86)', 'LocalAppData'].flatMap(name =>
    ['Google/Chrome/Application/chrome.exe', 'Microsoft/Edge/Application/msedge.exe'].map(file =>
      path.join(process.env[name] ?? '', file),
    ),
  ),
};

/** Returns the path of the first of these programs in the PATH. */
export function installedProgram(names) {
  const ending = process.platform === 'win32' ? '.exe' : '';
  return (process.env.PATH ?? '')
    .split(path.delimiter)
    .flatMap(folder => names.map(name => path.join(folder, name + ending)))
    .find(place => existsSync(place));
}

/** Installs Debian packages. Returns false on other systems, or without root rights. */
export async function installPackages(packages) {
  if (process.platform !== 'linux' || process.getuid() !== 0 || !existsSync('/usr/bin/apt-get')) return false;
  await run('apt-get', ['update', '-qq'], { quiet: true });
  await run('apt-get', ['install', '-y', '-qq', ...packages], {
    quiet: true,
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  });
  return true;
}

async function installedBrowser(names) {
  const { chromium } = await import('playwright-core');
  const places = [...(USUAL_PLACES[process.platform] ?? []), chromium.executablePath()];
  return installedProgram(names) ?? places.find(place => place && existsSync(place));
}

/** Some versions of Debian don't have the headless shell. */
const installShell = () => installPackages([SHELL]).catch(() => installPackages(['chromium']));

/** Returns the path of a Chromium. Also sets BROWSER_PATH, for programs that are started later. */
export async function findBrowser({ hasWindows = true } = {}) {
  const names = hasWindows ? NAMES : [SHELL, ...NAMES];
  const given = process.env.BROWSER_PATH;
  if (given && !existsSync(given)) throw new Error(`BROWSER_PATH names ${given}, which does not exist.`);
  let found = given || (await installedBrowser(names));
  if (!found) {
    console.log('Installing a browser for the tests …');
    try {
      if (!(await (hasWindows ? installPackages(['chromium']) : installShell())))
        await tool('playwright-core', ['install', 'chromium'], { quiet: true });
    } catch {
      // The error below tells what to do.
    }
    found = await installedBrowser(names);
  }
  if (!found)
    throw new Error(
      'The browser tests need Chromium, and none could be installed. Install it (on Debian: apt-get install chromium) or name one in BROWSER_PATH.',
    );
  process.env.BROWSER_PATH = found;
  return found;
}
