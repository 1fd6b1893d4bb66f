import { spawn, type ChildProcess } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { connect, type Socket } from 'node:net';
import os from 'node:os';
import path from 'node:path';
import { createInterface } from 'node:readline';
import { chromium, type Browser, type Page } from 'playwright-core';
import type { Ask } from '../desktop/channel';
import { writeDesktopPage } from '../scripts/desktopPage.mjs';
import { LocalService, type SeededUser } from './service';
import { until } from './until';

/** Shared by all applications that a test worker starts. */
export type Surroundings = { service: LocalService; folder: string; page: string; stop(): Promise<void> };

/** Starts an HTTPS service and writes a page that uses it. */
export async function prepareDesktop(): Promise<Surroundings> {
  const service = await LocalService.start({ tls: true });
  const folder = mkdtempSync(path.join(os.tmpdir(), 'orvalia-'));
  writeFileSync(path.join(folder, 'certificate.pem'), service.started.certificate ?? '');
  const page = writeDesktopPage(service.started.settings);
  const stop = async () => {
    service.stop();
    rmSync(page);
    // If a host was killed, its browser still writes to the folder for a moment. Unlike `rmSync`, `rm` starts again
    // with the whole folder at each retry.
    await rm(folder, { recursive: true, force: true, maxRetries: 10 });
  };
  return { service, folder, page, stop };
}

export type StartOptions = {
  platform?: 'darwin' | 'win32' | 'linux';
  isStoreBuild?: boolean;
  /** Starts an unpackaged application, which loads its page from this URL. */
  devServer?: string;
  /** Signs this user in. */
  user?: SeededUser;
  /** Folder of the user's data, to continue with those of an earlier run. */
  userData?: string;
  env?: Record<string, string>;
};

/** A running desktop application, in which `desktop/` replaces Electron. */
export class DesktopApp {
  /** Sends a request through the test channel: see desktop/README.md. */
  readonly ask: Ask;

  private constructor(
    readonly userData: string,
    private readonly host: ChildProcess,
    private browser: Browser,
    private readonly connectBrowser: () => Promise<Browser>,
    private readonly service: LocalService,
    socket: Socket,
    /** Starts the application a second time while this one is running. Resolves to its exit code. */
    readonly startAgain: () => Promise<number>,
  ) {
    this.ask = makeAsk(socket);
  }

  static async start({ service, folder, page }: Surroundings, options: StartOptions) {
    const { platform, isStoreBuild, devServer, userData = mkdtempSync(path.join(folder, 'user-')) } = options;
    const channel = path.join(folder, `${path.basename(userData)}.sock`);
    const env = {
      ...process.env,
      ...service.started.settings,
      SERVICE_DOMAIN: 'localhost',
      NODE_EXTRA_CA_CERTS: path.join(folder, 'certificate.pem'),
      ORVALIA_PAGE: page,
      DESKTOP_HEADLESS: '1',
      DESKTOP_USER_DATA: userData,
      ...(platform && { DESKTOP_PLATFORM: platform }),
      ...(isStoreBuild && { DESKTOP_STORE_BUILD: '1' }),
      ...(devServer && { DESKTOP_UNPACKAGED: '1', DEV_SERVER_URL: devServer }),
      ...options.env,
    };
    const spawnHost = (more: NodeJS.ProcessEnv = {}) =>
      spawn('desktop/electron', ['--ignore-certificate-errors', '.'], { env: { ...env, ...more } });

    const portFile = path.join(userData, 'DevToolsActivePort');
    rmSync(portFile, { force: true });
    const host = spawnHost({ DESKTOP_CHANNEL: channel });
    let output = '';
    for (const stream of [host.stdout, host.stderr]) stream.on('data', text => (output += text));
    const port = await until('the start of the host', async () => {
      if (host.exitCode !== null) throw new Error(`The host ended with ${host.exitCode}:\n${output}`);
      return existsSync(portFile) && readFileSync(portFile, 'utf8').split('\n')[0];
    });
    const connectBrowser = () => chromium.connectOverCDP(`http://127.0.0.1:${port}`);
    const browser = await connectBrowser();
    const startAgain = async () => Number((await once(spawnHost(), 'exit'))[0]);
    const app = new DesktopApp(
      userData,
      host,
      browser,
      connectBrowser,
      service,
      connect(channel),
      startAgain,
    );
    if (options.user) await app.signIn(options.user);
    return app;
  }

  /** The page of the main window or the mini player, once its document has been parsed. */
  async page(name: 'main' | 'mini' = 'main'): Promise<Page> {
    const page = await until(`the ${name} window`, async () =>
      this.browser
        .contexts()
        .flatMap(context => context.pages())
        .find(
          page =>
            /^(file|https?):/.test(page.url()) && page.url().includes('/mini-player') === (name === 'mini'),
        ),
    );
    // A navigation before the document is parsed would abort the loading, even if the host refused the navigation.
    await until(`the document of the ${name} window`, () =>
      page.evaluate(() => document.readyState !== 'loading'),
    );
    return page;
  }

  private async signIn(user: SeededUser) {
    const page = await this.page();
    await page.waitForURL(/#\/login/);
    await this.service.endTours(page);
    const token = JSON.stringify(await this.service.session(user));
    // A reload would stay on the sign-in page, so the URL has to change, too.
    await page.evaluate(token => {
      localStorage.setItem('token', token);
      history.replaceState(null, '', '#/');
    }, token);
    await page.reload();
  }

  /** Ends the process of the main window's page, and waits until the host has loaded it again. */
  async crashPage() {
    const countLoads = () => this.log.split('HTML file loaded').length;
    const loads = countLoads();
    const page = await this.page();
    const session = await page.context().newCDPSession(page);
    session.send('Page.crash').catch(() => {});
    await until('the reloaded page', async () => countLoads() > loads);
    // Playwright can't use a page after a crash, so it has to connect again.
    await this.browser.close();
    this.browser = await this.connectBrowser();
  }

  get log() {
    return readFileSync(path.join(this.userData, 'logs/orvalia.log'), 'utf8');
  }

  get isRunning() {
    return this.host.exitCode === null && this.host.signalCode === null;
  }

  /** Waits for the end of the application. Returns its exit code. */
  async ended() {
    await until('the end of the host', async () => !this.isRunning);
    return this.host.exitCode;
  }

  /** Ends the application like a crash or a power cut. */
  kill() {
    this.host.kill('SIGKILL');
  }

  /** Quits the application, unless it has already ended. */
  async stop() {
    if (!this.isRunning) return;
    await this.ask('quit');
    await this.ended().finally(() => this.kill());
  }
}

function makeAsk(socket: Socket): Ask {
  const waiting: ((line: string) => void)[] = [];
  createInterface(socket).on('line', line => waiting.shift()?.(line));
  socket.on('error', () => {});
  return async (name, ...details) => {
    socket.write(`${JSON.stringify([name, ...details])}\n`);
    const { value, error } = JSON.parse(await new Promise<string>(resolve => waiting.push(resolve)));
    if (error !== undefined) throw new Error(error);
    return value;
  };
}
