// Builds what the browser tests need, so that a single test file can be started, too.
import { findBrowser } from '../scripts/browser.mjs';
import { buildHost, buildPage, buildService } from '../scripts/build.mjs';

export async function setup() {
  await Promise.all([buildPage(), buildService(), buildHost(), findBrowser({ hasWindows: false })]);
}
