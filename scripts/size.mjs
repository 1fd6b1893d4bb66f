// Checks how much script two screens load before they are shown: the start file, the screen's own file, and all their
// static imports.
import { readFileSync } from 'node:fs';
import path from 'node:path';
import { gzipSync } from 'node:zlib';
import { ROOT } from './tools.mjs';

const SCREENS = [
  { name: 'sign-in page', files: ['index', 'signIn'], bound: 311 },
  { name: 'signed-in frame', files: ['index', 'frame'], bound: 330 },
];

const build = path.join(ROOT, 'build');
const manifest = JSON.parse(readFileSync(path.join(build, '.vite/manifest.json'), 'utf8'));

/** Returns the manifest keys of these files, and of all files that they import statically. */
function needed(keys, seen = new Set()) {
  for (const key of keys) {
    if (seen.has(key)) continue;
    seen.add(key);
    needed(manifest[key].imports ?? [], seen);
  }
  return seen;
}

function findKey(name) {
  const key = Object.keys(manifest).find(each => manifest[each].name === name);
  if (!key) throw new Error(`The build has no file called ${name}.`);
  return key;
}

const kilobytes = key =>
  gzipSync(readFileSync(path.join(build, manifest[key].file)), { level: 9 }).length / 1000;

for (const { name, files, bound } of SCREENS) {
  const size = [...needed(files.map(findKey))].reduce((sum, key) => sum + kilobytes(key), 0);
  console.log(`${name}: ${size.toFixed(0)} kB of script, at most ${bound} kB`);
  if (size > bound) process.exitCode = 1;
}
