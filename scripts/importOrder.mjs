// Checks the imports in web/: files may only import from their own folder and from folders that come earlier in ORDER.
// Circular imports are errors, too.
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { ROOT } from './tools.mjs';

const ORDER = [
  'texts',
  'core',
  'kit',
  'playback',
  'media',
  'library',
  'browse',
  'content',
  'zones',
  'account',
  'monitoring',
  'shell',
];
// The only files of `core` that `kit` may import: it must not depend on the store.
const KIT_MAY_TAKE = /^core\/(config|comparable|pages\/(routes|anchors|openPage))\.ts$/;

const isSource = file => /\.tsx?$/.test(file) && !/(\.test\.|^core\/(testSetup|store\/testStore))/.test(file);
const placeOf = file => ORDER.findIndex(folder => file.startsWith(`${folder}/`));

/** `isType` marks type imports, `isLater` dynamic ones. */
function importsOf(folder, file) {
  const code = readFileSync(path.join(folder, file), 'utf8').replace(/^\s*(\/\/|\*).*$/gm, '');
  const targets = [];
  for (const [, names = '', target] of code.matchAll(
    /^(?:import|export)\s+(?:([^'";]*?)\s+from\s+)?['"](\.[^'"]+)['"]/gm,
  ))
    targets.push({ target, isType: /^(type\b|\{(\s*type\s+[^,}]+,?)+\s*\}$)/.test(names) });
  for (const [, target] of code.matchAll(/\bimport\(\s*['"](\.[^'"]+)['"]\s*\)/g))
    targets.push({ target, isLater: true });
  return targets.flatMap(({ target, ...kind }) => {
    const place = path.posix.join(path.posix.dirname(file), target);
    const found = ['', '.ts', '.tsx']
      .map(ending => place + ending)
      .find(name => /\.\w+$/.test(name) && existsSync(path.join(folder, name)));
    return found && isSource(found) ? [{ target: found, ...kind }] : [];
  });
}

export function findImportFaults(folder) {
  const files = readdirSync(folder, { recursive: true })
    .map(file => String(file).replaceAll('\\', '/'))
    .filter(isSource);
  const graph = new Map(files.map(file => [file, importsOf(folder, file)]));
  const faults = [];

  for (const [file, imports] of graph) {
    const from = placeOf(file);
    if (from < 0) faults.push(`${file}: stands in no folder of the order`);
    // Types may be imported from all folders and from the host: the store's type includes the player's state, for
    // example.
    for (const { target } of imports.filter(({ isType }) => !isType)) {
      const to = placeOf(target);
      if (target.startsWith('../')) faults.push(`${file} → ${target}: the page takes only types from there`);
      if (to > from) faults.push(`${file} → ${target}: ${ORDER[to]} stands to the right of ${ORDER[from]}`);
      if (ORDER[from] === 'kit' && ORDER[to] === 'core' && !KIT_MAY_TAKE.test(target))
        faults.push(`${file} → ${target}: kit takes only plain helpers from core`);
    }
  }

  const state = new Map();
  const visit = (file, trail) => {
    if (state.get(file) === 'done') return;
    if (state.get(file) === 'open') {
      faults.push(`circle: ${[...trail.slice(trail.indexOf(file)), file].join(' → ')}`);
      return;
    }
    state.set(file, 'open');
    for (const { target, isLater } of graph.get(file) ?? []) if (!isLater) visit(target, [...trail, file]);
    state.set(file, 'done');
  };
  for (const file of files) visit(file, []);
  return faults;
}

if (process.argv[1] && path.resolve(process.argv[1]) === path.join(ROOT, 'scripts/importOrder.mjs')) {
  const faults = findImportFaults(path.join(ROOT, 'web'));
  if (faults.length) {
    console.error(faults.join('\n'));
    process.exit(1);
  }
}
