// Builds page, service and host, each only if its sources or settings have changed since the last build.
import { createHash } from 'node:crypto';
import {
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  writeFileSync,
} from 'node:fs';
import path from 'node:path';
import { readSettings, ROOT, tool } from './tools.mjs';

function* filesBelow(source) {
  const place = path.join(ROOT, source);
  if (!existsSync(place)) return;
  if (statSync(place).isFile()) return yield source;
  for (const entry of readdirSync(place, { withFileTypes: true }))
    yield* filesBelow(path.join(source, entry.name));
}

function fingerprint(sources, settings) {
  const hash = createHash('sha256').update(JSON.stringify(settings));
  for (const file of sources.flatMap(source => [...filesBelow(source)])) {
    const { size, mtimeMs } = statSync(path.join(ROOT, file));
    hash.update(`${file}:${size}:${mtimeMs}\n`);
  }
  return hash.digest('hex');
}

async function whenChanged(name, sources, settings, work) {
  const stamp = path.join(ROOT, 'build', `${name}.stamp`);
  const now = fingerprint([...sources, 'package-lock.json', '.env'], settings);
  if (existsSync(stamp) && readFileSync(stamp, 'utf8') === now) return;
  rmSync(stamp, { force: true });
  await work();
  mkdirSync(path.dirname(stamp), { recursive: true });
  writeFileSync(stamp, now);
}

export const PAGE_SETTINGS =
  'API_URL CLIENT_ID ACCOUNT_ORVALIA_URL ASSET_BASE_URL PUBLIC_BASE_URL DESKTOP_TAG STATE_KEY TRUSTPILOT_INTEGRATION_KEY REVIEW_SCRIPT_URL ELEVENLABS_AGENT_ID ASSISTANT_SCRIPT_URL ASSISTANT_SCRIPT_HASH CRASH_DSN ANALYTICS_ID RECORDING_ID PRICING_SCRIPT_URL GEO_URL_1 GEO_URL_2 ADDRESS_LOOKUP_URL ADDRESS_LOOKUP_KEY CAST_RECEIVER_ID MOBILE_APP_SCHEME MOBILE_PACKAGE WEBSITE_URL HELP_URL DOWNLOAD_URL APPLE_STORE_URL GOOGLE_STORE_URL MICROSOFT_STORE_URL X_URL LINKEDIN_URL INSTAGRAM_URL YOUTUBE_URL FACEBOOK_URL PINTEREST_URL SLACK_HOOKS_URL SOUND_HOSTS'.split(
    ' ',
  );
const HOST_SETTINGS =
  'SERVICE_DOMAIN API_URL OFFLINE_API_URL UPDATE_URL OFFLINE_KEY DEV_SERVER_URL PUBLIC_BASE_URL WEBSITE_URL HELP_URL'.split(
    ' ',
  );

const settingsOf = names => names.map(name => process.env[name] ?? null);

export const buildPage = () =>
  whenChanged(
    'page',
    ['web', 'assets', 'vite.config.ts', 'scripts/countries.mjs', 'scripts/pagePolicy.mjs'],
    settingsOf(PAGE_SETTINGS),
    async () => {
      const began = Date.now();
      // Vitest sets NODE_ENV to "test", which would result in a development build.
      const env = { ...process.env, NODE_ENV: 'production' };
      await tool('vite', ['build', '--logLevel', 'warn'], { quiet: true, env });
      // Old files are deleted last: a page that is being served stays complete if the build fails.
      const assets = path.join(ROOT, 'build/assets');
      for (const file of readdirSync(assets).map(name => path.join(assets, name)))
        if (statSync(file).mtimeMs < began) rmSync(file);
    },
  );

const bundle = (input, output, ...more) =>
  tool('rolldown', [input, '--file', output, '--platform', 'node', '--log-level', 'warn', ...more], {
    quiet: true,
  });

export const buildService = () =>
  whenChanged('service', ['service', 'scripts/pagePolicy.mjs', 'web/texts/languages.ts'], [], () =>
    bundle('service/main.ts', 'build/service.mjs', '--format', 'esm', '--external', 'selfsigned'),
  );

function hostSettings() {
  const given = readSettings();
  return Object.fromEntries(HOST_SETTINGS.flatMap(name => (given[name] ? [[name, given[name]]] : [])));
}

const HOST_PICTURES = {
  'icon-512x512.png': 'logo.png',
  'tray.png': 'trayicon.png',
  'tray@2x.png': 'trayicon@2x.png',
};

export const buildHost = () =>
  whenChanged('host', ['src', 'assets/icons'], settingsOf(HOST_SETTINGS), async () => {
    const bundleHost = (input, output, ...more) =>
      bundle(input, output, '--format', 'cjs', '--external', 'electron', ...more);
    const settings = `const BUILT_SETTINGS = ${JSON.stringify(hostSettings())};`;
    const updater = ['--external', 'electron-updater', '--no-dynamicImportInCjs'];
    await Promise.all([
      bundleHost('src/main.ts', 'build/host/main.cjs', ...updater, '--intro', settings),
      bundleHost('src/preload.ts', 'build/host/preload.cjs'),
      // Bundled, so that the application's packages don't need the updater's dependencies.
      bundleHost('node_modules/electron-updater/out/main.js', 'build/updater/index.js'),
    ]);
    for (const [from, to] of Object.entries(HOST_PICTURES))
      cpSync(path.join(ROOT, 'assets/icons', from), path.join(ROOT, 'build/host/assets', to));
  });
