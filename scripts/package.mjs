// npm run package -- --linux: builds a package of the desktop application, with the settings of the environment and
// .env.
import { install, main, npm, readSettings } from './tools.mjs';

const NEEDED = [
  'API_URL',
  'CLIENT_ID',
  'ACCOUNT_ORVALIA_URL',
  'ASSET_BASE_URL',
  'PUBLIC_BASE_URL',
  'SERVICE_DOMAIN',
];
/** Without these, electron-builder only warns, but macOS refuses to open the application. */
const NOTARISING = ['APPLE_API_KEY', 'APPLE_API_KEY_ID', 'APPLE_API_ISSUER'];

await main(async () => {
  const wanted = process.argv.slice(2);
  const settings = readSettings();
  const needed = [...NEEDED];
  // The Mac App Store distributes the updates, and checks packages itself.
  if (!wanted.includes('mas')) needed.push('UPDATE_URL', ...(wanted.includes('--mac') ? NOTARISING : []));
  const missing = needed.filter(name => !settings[name]);
  if (missing.length)
    throw new Error(`A package needs these settings, in .env or the environment: ${missing.join(', ')}.`);
  if (settings.OFFLINE_KEY && !/^[\da-f]{34}$/i.test(settings.OFFLINE_KEY))
    throw new Error('OFFLINE_KEY must be 34 hexadecimal digits: the application would not start.');
  await install();
  // electron-builder.yml uses UPDATE_URL for all packages, and electron-builder fails if it is undefined.
  Object.assign(process.env, { UPDATE_URL: '' }, settings);
  await npm(['exec', '--yes', '--', 'electron-builder@26', ...wanted]);
});
