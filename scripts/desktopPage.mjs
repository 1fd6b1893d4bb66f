// The entry document for a desktop application that runs against a local service.
import { readFileSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { withPolicy } from './pagePolicy.mjs';
import { ROOT } from './tools.mjs';

/** Writes a copy beside the built one, so that several runs share a build. Gives the value of ORVALIA_PAGE. */
export function writeDesktopPage(settings) {
  const entry = readFileSync(path.join(ROOT, 'build/index.html'), 'utf8');
  let all = settings;
  const copy = entry.replace(/(<script id="settings"[^>]*>)([^<]*)/, (_, start, built) => {
    all = { ...JSON.parse(built.trim() || '{}'), ...settings };
    return start + JSON.stringify(all).replaceAll('<', '\\u003c');
  });
  const page = `build/desktop-${new URL(settings.API_URL).port}.html`;
  writeFileSync(path.join(ROOT, page), withPolicy(copy, all, 'desktop'));
  return page;
}
