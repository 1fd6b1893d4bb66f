// The script that a screen needs before it shows: the start module, the screen's own, and all that both import at once.
import { existsSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { gzipSync } from 'node:zlib';
import { ROOT } from './tools.mjs';

const SCREENS = [
  { name: 'sign-in page', modules: ['index.html', 'shell/LoginPage.tsx'], bound: 340 },
  { name: 'signed-in frame', modules: ['index.html', 'shell/AppLayout.tsx'], bound: 460 },
];

const build = path.join(ROOT, 'build');
const manifest = JSON.parse(readFileSync(path.join(build, '.vite/manifest.json'), 'utf8'));

function needed(keys, seen = new Set()) {
  for (const key of keys) {
    if (seen.has(key) || !manifest[key]) continue;
    seen.add(key);
    needed(manifest[key].imports ?? [], seen);
  }
  return seen;
}

const kilobytes = key => {
  const file = path.join(build, manifest[key].file);
  return existsSync(file) && file.endsWith('.js')
    ? gzipSync(readFileSync(file), { level: 9 }).length / 1000
    : 0;
};

for (const { name, modules, bound } of SCREENS) {
  const size = [...needed(modules)].reduce((sum, key) => sum + kilobytes(key), 0);
  console.log(`${name}: ${size.toFixed(0)} kB of script, at most ${bound} kB`);
  if (size > bound) process.exitCode = 1;
}
