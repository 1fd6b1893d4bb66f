/*
 * Runs the measures one after another with a shared service and browser, then prints their results
 * as a table. Names given on the command line select measures; without names all of them run.
 * `take` surrounds each one with a fresh service state, a time limit and the closing of its pages.
 * The exit code is 1 if a measure fails or a value exceeds its bound.
 */
import { chromium } from 'playwright-core';
import { LocalService } from '../e2e/service';
import { chain } from './chain';
import { desktop } from './desktop';
import { lists } from './lists';
import { locations } from './locations';
import type { Measure, Result } from './measure';
import { pages } from './pages';
import { changes, playback } from './playback';
import { playlist } from './playlist';
import { resets } from './resets';
import { schedule } from './schedule';
import { tracks } from './tracks';

const MEASURES: Measure[] = [
  resets,
  pages,
  lists,
  tracks,
  playlist,
  schedule,
  locations,
  chain,
  playback,
  changes,
  desktop,
];

/**
 * The error message in `take` states this limit in words, so both have to change together.
 */
const LONGEST_MS = 120_000;

const chosen = process.argv.slice(2);
/**
 * Checked before the service and the browser start, so a mistyped name leaves nothing to stop.
 */
const unknown = chosen.filter(name => !MEASURES.some(measure => measure.name === name));
if (unknown.length) {
  console.error(`No measure is called ${unknown.join(', ')}: ${MEASURES.map(({ name }) => name).join(', ')}`);
  process.exit(1);
}
/**
 * The autoplay flag matters because measures press buttons by script, which the browser doesn't
 * count as a user's gesture: `play()` could be rejected without it.
 */
const [service, browser] = await Promise.all([
  LocalService.start(),
  chromium.launch({
    executablePath: process.env.BROWSER_PATH,
    args: ['--autoplay-policy=no-user-gesture-required', '--disable-background-networking'],
  }),
]);

/**
 * 4.26 becomes "4.3 ms" and 41.6 becomes "42 ms". Without a unit, `trim` removes the space.
 */
const show = (value: number | undefined, unit = '') =>
  value === undefined ? '' : `${value < 10 ? value.toFixed(1) : Math.round(value)} ${unit}`.trim();

/** If a measure fails, its error is printed, and the others continue. */
async function take(measure: Measure): Promise<Result[]> {
  const tooLong = new Promise<never>((_, reject) => {
    // `unref` lets the process end although timers of finished measures are still waiting.
    setTimeout(() => reject(new Error('more than two minutes')), LONGEST_MS).unref();
  });
  try {
    await Promise.all([service.reset(), service.clearRules()]);
    // The race doesn't stop a measure that takes too long. Closing the contexts below makes its
    // remaining calls to the page fail.
    return await Promise.race([measure.take({ service, browser }), tooLong]);
  } catch (error) {
    const [reason] = String(error).split('\n');
    console.error(`${measure.name} can't be measured: ${reason}`);
    process.exitCode = 1;
    return [];
  } finally {
    await Promise.all(browser.contexts().map(context => context.close()));
  }
}

try {
  const results: Result[] = [];
  for (const measure of MEASURES) {
    // The order is that of `MEASURES`, not that of the arguments.
    if (chosen.length && !chosen.includes(measure.name)) continue;
    console.log(`Measuring ${measure.name} …`);
    results.push(...(await take(measure)));
  }
  // The texts of the results are the keys of the table, so two equal ones would overwrite each
  // other.
  console.table(
    Object.fromEntries(
      results.map(({ measure, value, baseline, bound, unit }) => [
        measure,
        {
          value: show(value, unit),
          baseline: show(baseline, unit),
          'at most': show(bound, unit),
          holds: value <= bound ? 'yes' : 'NO',
        },
      ]),
    ),
  );
  // Sets the code instead of calling `process.exit`, which would skip the `finally` block.
  if (results.some(({ value, bound }) => value > bound)) process.exitCode = 1;
} finally {
  await browser.close();
  service.stop();
}
