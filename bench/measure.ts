import type { Browser } from 'playwright-core';
import type { LocalService } from '../e2e/service';

export type Bench = { service: LocalService; browser: Browser };

export type Result = {
  measure: string;
  value: number;
  unit: string;
  /** The value without our code, measured in the same run. */
  baseline?: number;
  /** The maximum that is still fast enough. */
  bound: number;
};

/**
 * Many measures end when something has been painted. For these, the page reads the clock in a `user-blocking` task,
 * which runs right after the next frame. A timer could run later, after other work of the page.
 */
export type Measure = { name: string; take(bench: Bench): Promise<Result[]> };

export const median = (values: number[]) =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? NaN;
