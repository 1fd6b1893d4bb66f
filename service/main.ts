import { realpathSync } from 'node:fs';
import { createServer, type RequestListener, type Server } from 'node:http';
import { createServer as createTlsServer } from 'node:https';
import type { AddressInfo } from 'node:net';
import { fileURLToPath } from 'node:url';
import { localSettings, type LocalSettings } from './http/page';
import { seededUsers } from './http/externalPages';
import { RequestLog } from './http/requestLog';
import { Rules } from './http/rules';
import { makeService } from './http/service';
import { startWorld } from './runningWorld';

interface ServiceOptions {
  port: number; // 0 = any free port; if the port is in use, the next free one is taken
  pageDir?: string; // folder of the built page
  tls?: boolean; // HTTPS, with a new certificate
}

export interface RunningService {
  origin: string; // of page and API
  port: number;
  settings: LocalSettings; // for a page of another origin that uses this service
  certificate?: string; // HTTPS clients have to trust it
  users: () => ReturnType<typeof seededUsers>; // the users to sign in as
  stop: () => void;
}

const HOSTS = ['127.0.0.1', '::1']; // only for this machine; for "localhost", browsers may use either address
const IDLE_MS = 120_000; // longer than most polling intervals, or connections may close just as they are used
const TRIES = 200;

export async function startService({ port, pageDir = 'build', tls = false }: ServiceOptions) {
  const scheme = tls ? 'https' : 'http';
  const address = { origin: '', filesOrigin: '', pageDir };
  const state = { live: startWorld(), log: new RequestLog(), rules: new Rules() };
  const answer = makeService(state, () => address);
  const listener: RequestListener = (request, response) => {
    answer(request, response).catch((error: unknown) => {
      // If the client has closed the connection, the error is expected.
      if (!request.destroyed) console.error(error);
      response.destroy();
    });
  };
  const certificate = tls ? await makeCertificate() : undefined;
  const make = () => {
    const server = tls ? createTlsServer(certificate ?? {}, listener) : createServer(listener);
    server.keepAliveTimeout = IDLE_MS;
    return server;
  };

  const { servers, taken } = await listenOnFreePort(make, port);
  address.origin = `${scheme}://localhost:${taken}`;
  address.filesOrigin = `${scheme}://127.0.0.1:${taken}`;
  const running: RunningService = {
    origin: address.origin,
    port: taken,
    settings: localSettings(address.origin, address.filesOrigin),
    certificate: certificate?.cert,
    users: () => seededUsers(state.live.world),
    stop: () => {
      for (const server of servers) {
        server.close();
        server.closeAllConnections();
      }
    },
  };
  return running;
}

async function listenOnFreePort(make: () => Server, wanted: number) {
  for (let i = 0; i < TRIES; i++) {
    const servers: Server[] = [];
    let taken = wanted && wanted + i;
    for (const host of HOSTS) {
      const server = make();
      const failure = await listen(server, taken, host);
      if (!failure) {
        servers.push(server);
        taken = (server.address() as AddressInfo).port;
      } else if (failure === 'EADDRINUSE') break;
      else if (host === HOSTS[0]) throw new Error(`Port ${taken} cannot be opened: ${failure}`);
      // If only "::1" fails, the machine has no IPv6 and doesn't need it.
      if (host === HOSTS.at(-1)) return { servers, taken };
    }
    for (const server of servers) server.close();
  }
  throw new Error(`No free port from ${wanted} on.`);
}

const listen = (server: Server, port: number, host: string) =>
  new Promise<string | undefined>(resolve => {
    server.once('error', (error: NodeJS.ErrnoException) => resolve(error.code ?? error.message));
    server.listen(port, host, () => resolve(undefined));
  });

async function makeCertificate() {
  const { generate } = await import('selfsigned');
  const { private: key, cert } = await generate([{ name: 'commonName', value: 'localhost' }], {
    keySize: 2048,
    extensions: [
      {
        name: 'subjectAltName',
        altNames: [
          { type: 2, value: 'localhost' },
          { type: 7, ip: '127.0.0.1' },
        ],
      },
    ],
  });
  return { key, cert };
}

/** Runs the service as a program. `--tls` enables HTTPS. */
export async function runService(args: string[]) {
  const wanted = Number(process.env.PORT || 4300);
  if (!Number.isInteger(wanted) || wanted < 0 || wanted > 65535)
    throw new Error('PORT must be a number up to 65535.');
  const service = await startService({
    port: wanted,
    pageDir: process.env.PAGE_DIR,
    tls: args.includes('--tls'),
  });
  if (wanted && service.port !== wanted)
    console.log(`Port ${wanted} is in use, so this is port ${service.port}.`);
  console.log(`Ready: ${service.origin}`);
  for (const { name, label, email, password } of service.users())
    console.log(`  ${label.padEnd(15)} ${email}, password "${password}" (${name})`);
  // If another program has started the service, the service ends with that program.
  process.once('disconnect', () => process.exit());
  const { origin, port, settings, certificate } = service;
  process.send?.({ origin, port, settings, certificate });
  return service;
}

const isProgram =
  process.argv[1] !== undefined && realpathSync(process.argv[1]) === fileURLToPath(import.meta.url);
if (isProgram)
  runService(process.argv.slice(2)).catch((error: unknown) => {
    console.error(error instanceof Error ? error.message : error);
    process.exitCode = 1;
  });
