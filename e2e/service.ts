/*
 * Starts the built service as a child process and controls it over HTTP or HTTPS from the tests.
 * `start` waits for the first message of the child, which tells its origin, and `control` then
 * carries the calls that reset data, set rules, and read or change records. Tests can thereby
 * prepare the service, let a page talk to it, and afterwards look at the requests it has logged.
 */
import { fork } from 'node:child_process';
import { once } from 'node:events';
import http from 'node:http';
import https from 'node:https';
import { text } from 'node:stream/consumers';
import type { Page } from 'playwright-core';

/**
 * An entry of the request log. `n` is the number that `requests` takes as `after` to skip older
 * entries.
 */
type LoggedRequest = {
  n: number;
  at: number;
  method: string;
  path: string;
  query: Record<string, string | string[]>;
  headers: Record<string, string>;
  body: unknown;
  status: number;
  user?: string;
};

/**
 * Tells the service how to answer requests to a path. It is sent as JSON, so a body can't contain
 * functions or the like. `hold` is the name that `release` needs later.
 */
export type Rule = {
  method?: string;
  path: string;
  times?: number;
  status?: number;
  body?: unknown;
  headers?: Record<string, string>;
  delayMs?: number;
  bytesPerSecond?: number;
  hold?: string;
  drop?: boolean;
};

export type SeededUser = 'location' | 'location-admin' | 'brand-admin' | 'reseller' | 'super-admin' | 'new';

type Started = {
  origin: string;
  /** Settings for a page of another origin that uses this service. */
  settings: Record<string, string>;
  certificate?: string;
};

/** A local service for tests, controlled through its control channel. */
export class LocalService {
  readonly origin: string;

  /**
   * Private, so that an instance only comes from `start`, when the child is running and its origin
   * is known.
   */
  private constructor(
    readonly started: Started,
    readonly stop: () => void,
  ) {
    this.origin = started.origin;
  }

  static async start({ tls = false } = {}) {
    // Port 0 lets the system choose a free port, so that several services can run side by side.
    // The `ipc` channel is what carries the first message.
    const child = fork('build/service.mjs', tls ? ['--tls'] : [], {
      env: { ...process.env, PORT: '0', PAGE_DIR: 'build' },
      stdio: ['ignore', 'ignore', 'inherit', 'ipc'],
    });
    // Without this, a child that ends early would leave `start` waiting forever. It also rejects
    // when the service is stopped later, which does no harm, because the race below has already
    // handled it.
    const hasEnded = once(child, 'exit').then(([code]) => {
      throw new Error(`The local service ended with ${code}. Is it built?`);
    });
    const [started] = await Promise.race([once(child, 'message'), hasEnded]);
    return new LocalService(started, () => child.kill());
  }

  async control<T = unknown>(method: string, path: string, body?: unknown): Promise<T> {
    // The certificate decides on the protocol and is also passed as the authority, so that Node
    // accepts it without it being installed.
    const request = (this.started.certificate ? https : http).request(`${this.origin}/control${path}`, {
      method,
      headers: { 'Content-Type': 'application/json' },
      ca: this.started.certificate,
    });
    request.end(body === undefined ? undefined : JSON.stringify(body));
    // `once` also rejects if the request emits an error, so a lost connection throws here.
    const [answer] = await once(request, 'response');
    const content = await text(answer);
    if (answer.statusCode >= 400)
      throw new Error(`${method} /control${path}: ${answer.statusCode} ${content}`);
    // The answer has to be JSON, as an empty one would throw. `T` is only what the caller claims,
    // and nothing checks it.
    return JSON.parse(content) as T;
  }

  reset = (options: { world?: 'demo' | 'empty' | 'large'; now?: string; answers?: 'sparse' } = {}) =>
    this.control('POST', '/reset', options);

  session = (user: SeededUser, lifetimes: { accessSeconds?: number; refreshSeconds?: number } = {}) =>
    this.control<Record<string, string>>('POST', '/session', { user, ...lifetimes });

  rule = (rule: Rule) => this.control('POST', '/rules', rule);
  clearRules = () => this.control('DELETE', '/rules');

  /**
   * Sends the responses that a rule holds back under this name. Removes all rules first, because they would also hold
   * back new requests.
   */
  async release(hold: string) {
    await this.clearRules();
    await this.control('POST', '/release', { hold });
  }

  records = <T = Record<string, unknown>>(collection: string) =>
    this.control<T[]>('GET', `/state/${collection}`);
  change = (collection: string, id: string, fields: object) =>
    this.control('PATCH', `/state/${collection}/${id}`, fields);

  /** Marks all tours as seen: they open by themselves and would cover what a test clicks. */
  async endTours(pages: Pick<Page, 'addInitScript'>) {
    const users = await this.records<{ id: string; productTours?: object }>('users');
    const productTours = { web: true, 'admin-dashboard': true };
    // Takes users with no tours at all, whether the field is missing or empty. Those with any
    // entry keep what they have.
    const newcomers = users.filter(user => Object.keys(user.productTours ?? {}).length === 0);
    await Promise.all(newcomers.map(({ id }) => this.change('users', id, { productTours })));
    // Runs before the scripts of each page that is opened afterwards, so this has to be called
    // before a page is loaded.
    await pages.addInitScript(
      ids => {
        try {
          localStorage.setItem('zone-selection-tour-dismissed', ids);
          localStorage.setItem('remote-device-tour-dismissed', ids);
        } catch {
          // Some embedded pages have no storage.
        }
      },
      JSON.stringify(users.map(({ id }) => id)),
    );
  }

  /** The requests so far. `pattern` is matched against "METHOD /path". */
  async requests(pattern: RegExp = /./, after = 0) {
    const { requests } = await this.control<{ requests: LoggedRequest[] }>('GET', `/requests?after=${after}`);
    // Filters here and not in the service. Don't pass a pattern with the `g` flag: `test` would
    // remember its position and miss entries.
    return requests.filter(({ method, path }) => pattern.test(`${method} ${path}`));
  }
}
