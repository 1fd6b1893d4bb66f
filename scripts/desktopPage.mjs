// The entry document for a desktop application that runs against a local service.
import { readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { withSettings } from './pagePolicy.mjs';
import { ROOT } from './tools.mjs';

/** Writes a copy beside the built one, so that several runs share a build. Gives the value of ORVALIA_PAGE. */
export function writeDesktopPage(settings) {
  const entry = readFileSync(path.join(ROOT, 'build/index.html'), 'utf8');
  const page = `build/desktop-${new URL(settings.API_URL).port}.html`;
  writeFileSync(path.join(ROOT, page), withSettings(entry, settings, 'desktop'));
  return page;
}
