// Runs before the browser tests, so that one of them can also be started alone.
import { findBrowser } from '../scripts/browser.mjs';
import { buildHost, buildPage, buildService } from '../scripts/build.mjs';

export async function setup() {
  await Promise.all([buildPage(), buildService(), buildHost(), findBrowser({ hasWindows: false })]);
}
