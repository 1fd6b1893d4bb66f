import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';

const MODULE = 'virtual:countries';
/** Size of a grid cell in degrees. The map shows no finer detail, even at its largest scale. */
const CELL = 0.02;

/** The shapes of all countries, without names and on a coarser grid: the compressed file is a third smaller. */
function cutCountries() {
  const file = createRequire(import.meta.url).resolve('world-atlas/countries-50m.json');
  const { type, arcs, transform, objects } = JSON.parse(readFileSync(file, 'utf8'));
  const [scale, origin] = [transform.scale, transform.translate];
  const cutArc = steps => {
    const place = [0, 0];
    const cells = steps.map(step =>
      step.map((by, axis) => Math.round(((place[axis] += by) * scale[axis] + origin[axis]) / CELL)),
    );
    const kept = cells.filter(([x, y], at) => at === 0 || x !== cells[at - 1][0] || y !== cells[at - 1][1]);
    if (kept.length === 1) kept.push(kept[0]);
    return kept.map(([x, y], at) => (at === 0 ? [x, y] : [x - kept[at - 1][0], y - kept[at - 1][1]]));
  };
  const geometries = objects.countries.geometries.map(shape => ({ type: shape.type, arcs: shape.arcs }));
  return {
    type,
    transform: { scale: [CELL, CELL], translate: [0, 0] },
    arcs: arcs.map(cutArc),
    objects: { countries: { type: 'GeometryCollection', geometries } },
  };
}

/** Provides the module `virtual:countries`. */
export const countries = {
  name: 'countries',
  resolveId: id => (id === MODULE ? `\0${MODULE}` : undefined),
  // Browsers parse JSON text faster than the same data as code.
  load: id =>
    id === `\0${MODULE}`
      ? `export default JSON.parse(${JSON.stringify(JSON.stringify(cutCountries()))})`
      : undefined,
};
