import type { Browser } from 'playwright-core';
import type { LocalService } from '../e2e/service';

export type Bench = { service: LocalService; browser: Browser };

export type Result = {
  measure: string;
  value: number;
  unit: string;
  /** What the same run gives without our code. */
  baseline?: number;
  /** The most that is still fast enough. */
  bound: number;
};

/**
 * Pages note the time in a task that blocks the user: it comes right behind the frame that is being prepared, where a
 * timer would also count what the page does after that.
 */
export type Measure = { name: string; take(bench: Bench): Promise<Result[]> };

export const median = (values: number[]) =>
  values.toSorted((a, b) => a - b)[Math.floor(values.length / 2)] ?? NaN;
