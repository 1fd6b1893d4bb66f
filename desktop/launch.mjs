// Runs a host as Electron's binary would: `launch.mjs [switches] <folder>`.
import { readFileSync } from 'node:fs';
import Module, { createRequire } from 'node:module';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import { rolldown } from 'rolldown';

const require = createRequire(import.meta.url);
const here = path.dirname(fileURLToPath(import.meta.url));
const isHeadless =
  Boolean(process.env.DESKTOP_HEADLESS) ||
  (process.platform === 'linux' && !process.env.DISPLAY && !process.env.WAYLAND_DISPLAY);
const browserPath =
  process.env.BROWSER_PATH ?? (await (await import('../scripts/browser.mjs')).findBrowser());

// Bundling takes 50 ms, so it is done at every start, and the code is never out of date.
const bundle = await rolldown({ input: path.join(here, 'start.ts'), platform: 'node' });
const { output } = await bundle.generate({ format: 'cjs', sourcemap: 'inline' });
const runtime = new Module(path.join(here, 'start.cjs'));
runtime.paths = Module._nodeModulePaths(here);
runtime._compile(output[0].code, runtime.id);
const { start, electron, updater } = runtime.exports;

const replacements = { electron, 'electron-updater': updater };
const load = Module._load;
Module._load = (request, ...rest) => replacements[request] ?? load(request, ...rest);

const { version: electronVersion } = JSON.parse(
  readFileSync(require.resolve('electron/package.json'), 'utf8'),
);
const folder = start({ browserPath, isHeadless, electronVersion, args: process.argv.slice(2) });
const { main } = JSON.parse(readFileSync(path.join(folder, 'package.json'), 'utf8'));
require(path.join(folder, main));
