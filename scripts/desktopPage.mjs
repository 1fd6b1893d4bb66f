// Prepares the page for a desktop application that runs against a local service.
import { readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { withSettings } from './pagePolicy.mjs';
import { ROOT } from './tools.mjs';

/**
 * Writes a copy of the built HTML file with these settings, so that several runs can share a build. Returns its path,
 * for the host's setting ORVALIA_PAGE.
 */
export function writeDesktopPage(settings) {
  const entry = readFileSync(path.join(ROOT, 'build/index.html'), 'utf8');
  const page = `build/desktop-${new URL(settings.API_URL).port}.html`;
  writeFileSync(path.join(ROOT, page), withSettings(entry, settings, 'desktop'));
  return page;
}
