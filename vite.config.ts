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

/** The only place where the page's settings enter it. */
const settings: Plugin = {
  name: 'settings',
  transformIndexHtml: html =>
    html
      .replaceAll('%PUBLIC_BASE_URL%', publicBaseUrl)
      .replace('%SETTINGS%', () => JSON.stringify(pageSettings).replaceAll('<', '\\u003c')),
};

/** Pages that search engines may list, with how often they change and how much they matter. */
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
 * A file address needs relative addresses, a web server needs them to start at the root whatever the
 * path of the page is: the same build gets a second entry document. The development server writes scripts into
 * the markup, so only what is built has the whole policy.
 */
const webEntry: Plugin = {
  name: 'web-entry',
  apply: 'build',
  writeBundle({ dir = '' }, bundle) {
    const html = readFileSync(resolve(dir, 'index.html'), 'utf8');
    // Every page needs these letters. Safari also loses those for good that it still waits for when a page is left.
    const fonts = Object.keys(bundle)
      .filter(name => /\/poppins-latin-[456]00-.*\.woff2$/.test(name))
      .map(name => `\n    <link rel="preload" as="font" type="font/woff2" crossorigin href="./${name}">`);
    // What stands before this rule is asked for with the whole address as referrer.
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
 * Every part of the component library asks this file whether it stands in a form; its import of one
 * small piece would bring the whole library of forms to the sign-in page.
 */
const formsOnDemand = inLibrary('forms-on-demand', '/antd/es/form/context.js', code =>
  code.replace('@rc-component/form', '@rc-component/form/es/FormContext'),
);

/** The library's icons stand in buttons that say what they do; the icons' names ("close-circle") are always English. */
const silentIcons = inLibrary('silent-icons', '/@ant-design/icons/es/components/AntdIconLight.js', code =>
  code.replace('"aria-label": icon.name', '"aria-hidden": true'),
);

/** What the frame fetches as soon as it has arrived: the home page and all that stands around every page. */
const AROUND =
  /[\\/](HomePage|Search|AccountMenu|LibraryPanel|ZonesPanel|PlayingBar|PlaybackSync|SystemControls|PaymentDueBanner|GuideCard|ProductTour|StationRecommendationModal)\.tsx$/;

/**
 * Each group takes from what those before it have left. Without them all that pages share falls into a file for each
 * mix of pages that use it, and most pages come in a hundred files.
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
