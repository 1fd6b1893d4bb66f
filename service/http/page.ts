import { readFile } from 'node:fs/promises';
import path from 'node:path';
import { withSettings } from '../../scripts/pagePolicy.mjs';
import { bytes, text, type Answer } from './answer';

const TYPES: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.map': 'application/json',
  '.mjs': 'text/javascript; charset=utf-8',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.wasm': 'application/wasm',
  '.webmanifest': 'application/manifest+json',
  '.webp': 'image/webp',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
  '.xml': 'application/xml',
};

/** Headers that every web server has to send with the HTML file. README.md lists them, too. */
const DOCUMENT_HEADERS = {
  'Cache-Control': 'no-cache',
  'Content-Security-Policy': "frame-ancestors 'self'",
  'Cross-Origin-Opener-Policy': 'same-origin-allow-popups',
  'X-Content-Type-Options': 'nosniff',
};

/**
 * Settings for a page that uses this service. `origin` is for the page and the API, `filesOrigin` for sound, covers and
 * the sign-in form.
 */
export const localSettings = (origin: string, filesOrigin: string) => ({
  API_URL: `${origin}/api`,
  PUBLIC_BASE_URL: origin,
  ASSET_BASE_URL: filesOrigin,
  ACCOUNT_ORVALIA_URL: filesOrigin,
  WEBSITE_URL: `${filesOrigin}/site`,
  HELP_URL: `${filesOrigin}/help`,
  PRICING_SCRIPT_URL: `${filesOrigin}/pricing-table.js`,
  GEO_URL_1: `${filesOrigin}/geo/country_code`,
  GEO_URL_2: `${filesOrigin}/geo/countryCode`,
  ADDRESS_LOOKUP_URL: `${filesOrigin}/geo/addresses`,
  SOUND_HOSTS: filesOrigin,
});
export type LocalSettings = ReturnType<typeof localSettings>;

/** Serves the files of the built page, and its HTML file for all paths of the page's own router. */
export async function servePage(
  folder: string,
  pathname: string,
  accept: string,
  settings: LocalSettings,
): Promise<Answer> {
  const root = path.resolve(folder);
  const place = path.join(root, path.normalize(decodePath(pathname)));
  const type = TYPES[path.extname(place)];
  const content = type && place.startsWith(root + path.sep) ? await readFile(place).catch(() => null) : null;
  if (type && content) {
    const hasHash = /-[\w-]{8}\.\w+$/.test(place);
    return bytes(content, {
      'Content-Type': type,
      'Cache-Control': hasHash ? 'max-age=31536000, immutable' : 'no-cache',
    });
  }
  // A missing file must be a 404, not the HTML file.
  if (path.extname(place) && !accept.includes('text/html'))
    return text(`There is no file ${pathname}.`, 'text/plain', 404);
  const entry = await readFile(path.join(root, 'web.html'), 'utf8').catch(() => null);
  return entry === null
    ? text('The page is not built yet: "npm start" builds and serves it.', 'text/plain', 404)
    : text(withSettings(entry, settings, 'web'), 'text/html', 200, DOCUMENT_HEADERS);
}

function decodePath(pathname: string) {
  try {
    return decodeURIComponent(pathname);
  } catch {
    return pathname;
  }
}
