import { mkdirSync } from 'node:fs';
import { chromium, type Browser, type BrowserContextOptions, type Page } from 'playwright-core';
import { test as base } from 'vitest';
import { findSeriousProblems } from './accessibility';
import { LocalService, type Rule, type SeededUser } from './service';

export { until } from './until';

const FLAGS = [
  '--autoplay-policy=no-user-gesture-required',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-quic',
  '--disable-sync',
  '--no-first-run',
  // Tests are too short to benefit from optimised code. With lazy source positions, the browser would parse a whole
  // file again to tell where a request comes from.
  '--js-flags=--no-opt --no-maglev --no-enable-lazy-source-positions',
];

/** Errors that are expected in every test: a 404 means that the user isn't a reseller. */
const USUAL_REFUSALS = /^404 GET \/reseller\/(users|summary)$/;

type OpenOptions = { width?: number; height?: number } & Pick<
  BrowserContextOptions,
  'locale' | 'reducedMotion' | 'hasTouch' | 'isMobile' | 'bypassCSP' | 'userAgent'
>;

/** A page of the application, and its service. */
export class App {
  private readonly problems: string[] = [];
  private readonly expected: RegExp[] = [USUAL_REFUSALS];
  private readonly seen = new Set<string>();
  private opened: Page | undefined;

  constructor(
    readonly service: LocalService,
    private readonly browser: Browser,
  ) {}

  get page() {
    if (!this.opened) throw new Error('Open a page first');
    return this.opened;
  }

  /** Opens the page, for a signed-in `user` or a signed-out one. Tours are hidden unless the test needs them. */
  async open(
    path = '/',
    { user, hasTours = false, ...options }: OpenOptions & { user?: SeededUser; hasTours?: boolean } = {},
  ) {
    const { width = 1300, height = 800, ...rest } = options;
    // Animations take a quarter of the CPU time that is needed to open a page.
    const still = { reducedMotion: 'reduce' } as const;
    const context = await this.browser.newContext({ viewport: { width, height }, ...still, ...rest });
    if (!hasTours) await this.service.endTours(context);
    // Some tests read the resource timings, of which browsers only keep the first 250.
    await context.addInitScript(() => performance.setResourceTimingBufferSize(2_000));
    // Failed responses are collected here, because the service's log may contain late requests of the previous test.
    context.on('response', answer => {
      if (answer.status() < 400) return;
      const path = new URL(answer.url()).pathname.replace(/^\/api\//, '/');
      this.problems.push(`${answer.status()} ${answer.request().method()} ${path}`);
    });
    const page = (this.opened = await context.newPage());
    page.on('pageerror', error => this.problems.push(`page error: ${error.stack ?? error.message}`));
    page.on('console', message => {
      // The browser logs this for every failed request. The response, noted above, tells more.
      if (message.type() === 'error' && !message.text().startsWith('Failed to load resource'))
        this.problems.push(`console: ${message.text()}`);
    });
    if (user) {
      const session = JSON.stringify(await this.service.session(user));
      await context.addInitScript(
        ([token, origin]) => {
          if (location.origin !== origin || sessionStorage.getItem('signed in by the test')) return;
          sessionStorage.setItem('signed in by the test', 'yes');
          localStorage.setItem('token', token);
        },
        [session, this.service.origin] as const,
      );
    }
    await page.goto(this.service.origin + path);
    return page;
  }

  /** Changes the service's responses. The errors that this causes are expected. */
  async rule(rule: Rule) {
    if ((rule.status ?? 200) >= 400 || rule.drop) {
      const path = rule.path
        .replace(/[.?+^$()[\]{}|]/g, '\\$&')
        .replace(/:\w+/g, '[^/]+')
        .replace(/\*$/, '.*');
      this.expected.push(new RegExp(`^\\d+ \\w+ ${path}$`));
    }
    await this.service.rule(rule);
  }

  /** Ignores problems that match: a console message, or "404 GET /path". */
  expect = (pattern: RegExp) => this.expected.push(pattern);

  /** Checks the accessibility of the page in its current state. */
  async checkAccessibility() {
    const problems = await findSeriousProblems(this.page);
    for (const problem of problems) if (!this.seen.has(problem)) this.problems.push(problem);
    for (const problem of problems) this.seen.add(problem);
  }

  async finish(name: string, hasFailed: boolean) {
    if (!this.opened) return;
    if (!hasFailed) await this.checkAccessibility();
    const problems = this.problems.filter(problem => !this.expected.some(pattern => pattern.test(problem)));
    if (hasFailed || problems.length) {
      mkdirSync('e2e/failures', { recursive: true });
      await this.page
        .screenshot({ path: `e2e/failures/${name.replace(/[^\w]+/g, '-')}.png` })
        .catch(() => {});
    }
    // An open page would go on sending requests, which the next test would count.
    await Promise.all(this.browser.contexts().map(context => context.close()));
    if (problems.length) throw new Error(`The page reported:\n${[...new Set(problems)].join('\n')}`);
  }
}

/** Each worker has a service and a browser. Each test starts with new data. */
export const test = base.extend<{
  app: App;
  answers: 'sparse' | undefined;
  $worker: { service: LocalService; browser: Browser };
}>({
  $worker: [
    // oxlint-disable-next-line no-empty-pattern -- the test runner reads the names of the fixtures here
    async ({}, use) => {
      const [service, browser] = await Promise.all([
        LocalService.start(),
        chromium.launch({ executablePath: process.env.BROWSER_PATH, args: FLAGS }),
      ]);
      await use({ service, browser });
      await browser.close();
      service.stop();
    },
    { scope: 'worker' },
  ],
  answers: undefined,
  app: async ({ $worker: { service, browser }, answers }, use) => {
    await Promise.all([service.reset({ answers }), service.clearRules()]);
    await use(new App(service, browser));
  },
});

type Test<C> = (name: string, walk: (context: C) => Promise<void>) => void;

/** For the most important tests: runs them a second time with sparse responses, see service/README.md. */
export const alsoSparse =
  <C>(test: Test<C>, testSparse: Test<C>): Test<C> =>
  (name, walk) => {
    test(name, walk);
    testSparse(`${name} (sparse answers)`, walk);
  };

export const testAlsoSparse = alsoSparse<{ app: App }>(test, test.extend({ answers: 'sparse' }));
