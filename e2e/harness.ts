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
  // No test lives long enough to gain from the faster code that the browser makes of ours, and it reads a whole file
  // again to tell us the line that asked for something.
  '--js-flags=--no-opt --no-maglev --no-enable-lazy-source-positions',
];

/** Answers that a healthy page gets too: "not a reseller" is told by a 404. */
const USUAL_REFUSALS = /^404 GET \/reseller\/(users|summary)$/;

type OpenOptions = { width?: number; height?: number } & Pick<
  BrowserContextOptions,
  'locale' | 'reducedMotion' | 'hasTouch' | 'isMobile' | 'bypassCSP' | 'userAgent'
>;

/** The application as a user has it before them, with the service behind it. */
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

  /** Opens the page; signed in when a user is named, and without tours unless they are asked for. */
  async open(
    path = '/',
    { user, hasTours = false, ...options }: OpenOptions & { user?: SeededUser; hasTours?: boolean } = {},
  ) {
    const { width = 1300, height = 800, ...rest } = options;
    // What moves takes a quarter of the work of opening a page.
    const still = { reducedMotion: 'reduce' } as const;
    const context = await this.browser.newContext({ viewport: { width, height }, ...still, ...rest });
    if (!hasTours) await this.service.endTours(context);
    // Tests look up what was fetched, and browsers forget all after the first 250.
    await context.addInitScript(() => performance.setResourceTimingBufferSize(2_000));
    // Counted here and not in the service's log, which also holds latecomers of the test before.
    context.on('response', answer => {
      if (answer.status() < 400) return;
      const path = new URL(answer.url()).pathname.replace(/^\/api\//, '/');
      this.problems.push(`${answer.status()} ${answer.request().method()} ${path}`);
    });
    const page = (this.opened = await context.newPage());
    page.on('pageerror', error => this.problems.push(`page error: ${error.stack ?? error.message}`));
    page.on('console', message => {
      // The browser's own line for every refused request; the answer itself tells more.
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

  /** Changes the service's answers; the refusals that follow count as expected. */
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

  /** Lets the test pass although the page reports this: a console line, or "404 GET /path". */
  expect = (pattern: RegExp) => this.expected.push(pattern);

  /** Looks at the page as it stands now with the eyes of assistive technology. */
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
    // A page that was left open would go on asking, and the next test counts requests.
    await Promise.all(this.browser.contexts().map(context => context.close()));
    if (problems.length) throw new Error(`The page reported:\n${[...new Set(problems)].join('\n')}`);
  }
}

/** Each worker has a service and a browser, each test a fresh world. */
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

/** For the main roads: they also lead on where the service tells no more than it has to. */
export const inBothWorlds =
  <C>(test: Test<C>, testSparse: Test<C>): Test<C> =>
  (name, walk) => {
    test(name, walk);
    testSparse(`${name} (sparse answers)`, walk);
  };

export const testRoad = inBothWorlds<{ app: App }>(test, test.extend({ answers: 'sparse' }));
