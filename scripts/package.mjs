// npm run package -- --linux: a package of the desktop application, with the settings of the environment and .env.
import { install, main, npm, readSettings } from './tools.mjs';

const NEEDED = [
  'API_URL',
  'CLIENT_ID',
  'ACCOUNT_ORVALIA_URL',
  'ASSET_BASE_URL',
  'PUBLIC_BASE_URL',
  'SERVICE_DOMAIN',
];

await main(async () => {
  const wanted = process.argv.slice(2);
  const settings = readSettings();
  // The store brings its own updates.
  const needed = wanted.includes('mas') ? NEEDED : [...NEEDED, 'UPDATE_URL'];
  const missing = needed.filter(name => !settings[name]);
  if (missing.length)
    throw new Error(`A package needs these settings, in .env or the environment: ${missing.join(', ')}.`);
  await install();
  Object.assign(process.env, settings);
  await npm(['exec', '--yes', '--', 'electron-builder@26', ...wanted]);
});
