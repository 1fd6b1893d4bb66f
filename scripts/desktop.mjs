// npm run desktop: the desktop application against a local service of its own.
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { findBrowser } from './browser.mjs';
import { buildHost, buildPage, buildService } from './build.mjs';
import { writeDesktopPage } from './desktopPage.mjs';
import { install, main, ROOT, run, startService, tool } from './tools.mjs';

const FOLDER = path.join(ROOT, 'build/desktop');

/** Returns whether Electron's binary is installed. If it is missing, tries to download it. */
const hasElectron = () =>
  run(process.execPath, ['node_modules/electron/install.js'], { quiet: true }).then(
    () => true,
    () => false,
  );

function writeCertificate(certificate) {
  const file = path.join(FOLDER, 'certificate.pem');
  mkdirSync(FOLDER, { recursive: true });
  writeFileSync(file, certificate);
  return file;
}

/** An unpackaged build loads its page from the development server. */
async function startPageServer(settings) {
  const { createServer } = await import('vite');
  Object.assign(process.env, settings);
  const server = await createServer({ logLevel: 'warn', server: { port: 3000 } });
  await server.listen();
  return server.resolvedUrls.local[0];
}

async function startReplacement(settings) {
  if (process.platform === 'win32')
    throw new Error(
      'Electron could not be downloaded, and its replacement in desktop/ runs on Linux and macOS only.',
    );
  await findBrowser();
  // The user's data are kept for the next start, as on a real desktop.
  const userData = path.join(FOLDER, 'user');
  mkdirSync(userData, { recursive: true });
  const port = path.join(userData, 'DevToolsActivePort');
  rmSync(port, { force: true });
  if (process.platform === 'linux' && !process.env.DISPLAY && !process.env.WAYLAND_DISPLAY)
    announce(port).catch(() => {});
  const page = writeDesktopPage(settings);
  process.once('exit', () => rmSync(page, { force: true }));
  return {
    ELECTRON_OVERRIDE_DIST_PATH: path.join(ROOT, 'desktop'),
    DESKTOP_USER_DATA: userData,
    ORVALIA_PAGE: page,
  };
}

async function announce(file) {
  while (!existsSync(file)) await new Promise(resolve => setTimeout(resolve, 100));
  const [port] = readFileSync(file, 'utf8').split('\n');
  console.log(`There is no display. The windows can be looked at through http://127.0.0.1:${port}/json/list`);
}

await main(async () => {
  await install();
  const [isReal] = await Promise.all([hasElectron(), buildService(), buildPage(), buildHost()]);
  const { settings, certificate } = await startService(['--tls']);
  const page = isReal
    ? { DEV_SERVER_URL: await startPageServer(settings) }
    : await startReplacement(settings);
  // The host trusts the service's certificate through NODE_EXTRA_CA_CERTS, which Chromium doesn't read.
  await tool('electron', ['--ignore-certificate-errors', '.'], {
    env: {
      ...process.env,
      ...settings,
      ...page,
      SERVICE_DOMAIN: 'localhost',
      NODE_EXTRA_CA_CERTS: writeCertificate(certificate),
    },
  });
  process.exit();
});
