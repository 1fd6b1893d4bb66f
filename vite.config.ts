import { readFileSync, writeFileSync } from 'node:fs';
import { resolve } from 'node:path';
import react from '@vitejs/plugin-react';
import { defineConfig, loadEnv, type Plugin } from 'vite';
import { PAGE_SETTINGS } from './scripts/build.mjs';
import { withPolicy } from './scripts/pagePolicy.mjs';
import { countries } from './scripts/countries.mjs';

const given = loadEnv('', process.cwd(), '');
const pageSettings = Object.fromEntries(
  PAGE_SETTINGS.flatMap(name => (given[name] ? [[name, given[name]]] : [])),
);

const publicBaseUrl = given.PUBLIC_BASE_URL || 'http://localhost:4300';

/** Writes the page's settings into its HTML file, from which the page reads them. */
const settings: Plugin = {
  name: 'settings',
  transformIndexHtml: html =>
    html
      .replaceAll('%PUBLIC_BASE_URL%', publicBaseUrl)
      .replace('%SETTINGS%', () => JSON.stringify(pageSettings).replaceAll('<', '\\u003c')),
};

/** Pages for search engines, with their change frequency and priority. */
const SITE_MAP = [
  ['/', 'daily', 1],
  ['/login', 'monthly', 0.8],
  ['/signup', 'monthly', 0.8],
  ['/pricing', 'weekly', 0.9],
  ['/get-app', 'monthly', 0.7],
];

const siteMap: Plugin = {
  name: 'site-map',
  apply: 'build',
  generateBundle() {
    const urls = SITE_MAP.map(
      ([path, frequency, priority]) =>
        `  <url><loc>${publicBaseUrl}${path}</loc><changefreq>${frequency}</changefreq><priority>${priority}</priority></url>\n`,
    );
    const source = `<?xml version="1.0" encoding="UTF-8"?>
<urlset xmlns="http://www.sitemaps.org/schemas/sitemap/0.9">
${urls.join('')}</urlset>
`;
    this.emitFile({ type: 'asset', fileName: 'sitemap.xml', source });
  },
};

/**
 * The desktop loads index.html from a `file:` URL, which needs relative URLs. On a web server, URLs have to start at
 * the root, whatever the page's path is: so the build gets a second HTML file, web.html. Only these two files get the
 * complete Content-Security-Policy: it would forbid the inline scripts that the development server adds.
 */
const webEntry: Plugin = {
  name: 'web-entry',
  apply: 'build',
  writeBundle({ dir = '' }, bundle) {
    const html = readFileSync(resolve(dir, 'index.html'), 'utf8');
    // Preloads the fonts that every page needs. Otherwise, Safari never loads a font again if the user left the page
    // while it was loading.
    const fonts = Object.keys(bundle)
      .filter(name => /\/poppins-latin-[456]00-.*\.woff2$/.test(name))
      .map(name => `\n    <link rel="preload" as="font" type="font/woff2" crossorigin href="./${name}">`);
    // Inserted after the referrer rule: the requests of earlier tags would send the whole URL as referrer.
    const web = html.replace(/<meta name="referrer".*/, `$&\n    <base href="/">${fonts.join('')}`);
    writeFileSync(resolve(dir, 'web.html'), withPolicy(web, pageSettings, 'web'));
    writeFileSync(resolve(dir, 'index.html'), withPolicy(html, pageSettings, 'desktop'));
  },
};

const inLibrary = (name: string, file: string, change: (code: string) => string): Plugin => ({
  name,
  apply: 'build',
  transform: (code, id) =>
    id.replaceAll('\\', '/').endsWith(file) ? { code: change(code), map: null } : undefined,
});

/**
 * Ant Design's inputs import this file to find out whether they are in a form. Its own import would load the whole form
 * library on the sign-in page.
 */
const formsOnDemand = inLibrary('forms-on-demand', '/antd/es/form/context.js', code =>
  code.replace('@rc-component/form', '@rc-component/form/es/FormContext'),
);

/**
 * Hides Ant Design's icons from screen readers: their labels are always English ("close-circle"), and the buttons
 * around them have labels.
 */
const silentIcons = inLibrary('silent-icons', '/@ant-design/icons/es/components/AntdIconLight.js', code =>
  code.replace('"aria-label": icon.name', '"aria-hidden": true'),
);

/** Components that are loaded right after the signed-in layout: the home page and everything around the pages. */
const AROUND =
  /[\\/](HomePage|Search|AccountMenu|LibraryPanel|ZonesPanel|PlayingBar|PlaybackSync|SystemControls|PaymentDueBanner|GuideCard|ProductTour|StationRecommendationModal)\.tsx$/;

/**
 * Chunks of the build. Each group takes the modules that the groups before it have left. Without groups there would be
 * a chunk for each combination of pages that share modules, and most pages would load about a hundred.
 */
const files = [
  { name: 'start', tags: ['$initial' as const] },
  { name: 'signIn', test: /shell.LoginPage\.tsx$/ },
  { name: 'frame', test: /shell.AppLayout\.tsx$/ },
  { name: 'shared', minShareCount: 14 },
  { name: 'around', test: AROUND },
  { name: 'libraryPages', test: /[\\/](PlaylistView|StationPage)\.tsx$/ },
];

const service = `http://localhost:${process.env.SERVICE_PORT ?? 4300}`;

export default defineConfig({
  root: 'web',
  base: './',
  publicDir: '../assets',
  plugins: [settings, siteMap, webEntry, countries, formsOnDemand, silentIcons, react()],
  server: {
    port: 3000,
    proxy: { '/api': service, '/control': service },
  },
  build: {
    outDir: '../build',
    emptyOutDir: false,
    manifest: true,
    chunkSizeWarningLimit: 2000,
    rolldownOptions: { output: { codeSplitting: { groups: files } } },
  },
});
