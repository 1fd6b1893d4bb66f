import type { LocalService, SeededUser } from '../service';
import { until } from '../until';
import type { Browser, PointerStep } from './browser';

type Place = { x: number; y: number };

/** Runs in the page. Scrolls to the element with this name and returns its centre. */
async function findInPage(selector: string, name: string): Promise<Place | null> {
  const nameOf = (element: Element) =>
    element instanceof HTMLInputElement
      ? element.labels?.[0]?.textContent || element.placeholder
      : (element.getAttribute('aria-label') ?? element.textContent);
  const found = [...document.querySelectorAll(selector)].find(
    element => element.getClientRects().length > 0 && nameOf(element)?.includes(name),
  );
  found?.scrollIntoView({ block: 'center', inline: 'center' });
  await new Promise(resolve => setTimeout(resolve, 200));
  const box = found?.getBoundingClientRect();
  return box ? { x: Math.round(box.x + box.width / 2), y: Math.round(box.y + box.height / 2) } : null;
}

/** Uses the application in Firefox or WebKit, with mouse and keyboard. */
export class BrowserUser {
  constructor(
    readonly browser: Browser,
    readonly service: LocalService,
  ) {}

  /** Opens a page for a signed-in user who has seen the tours. */
  async open(path: string, user: SeededUser, { width = 1400, height = 900 } = {}) {
    const { browser, service } = this;
    const users = await service.records<{ id: string }>('users');
    const items = {
      token: JSON.stringify(await service.session(user)),
      'zone-selection-tour-dismissed': JSON.stringify(users.map(({ id }) => id)),
    };
    await browser.resize(width, height);
    await browser.open(`${service.origin}/favicon.ico`);
    await this.run(entries => {
      localStorage.clear();
      for (const [name, value] of Object.entries(entries)) localStorage.setItem(name, value);
    }, items);
    await browser.open(service.origin + path);
  }

  /** Runs a function in the page. It can only use its arguments and the page's globals. */
  run<Result, Given extends unknown[]>(work: (...given: Given) => Result, ...given: Given) {
    const expression = `(${work})(...${JSON.stringify(given)})`;
    return this.browser.evaluate(expression) as Promise<Awaited<Result>>;
  }

  /** Finds an element by its CSS selector and a part of its label or text. */
  find = (selector: string, name = '') =>
    until(`${selector} "${name}"`, () => this.run(findInPage, selector, name), 15_000);

  private point = (...actions: PointerStep[]) =>
    this.browser.act([{ type: 'pointer', id: 'mouse', parameters: { pointerType: 'mouse' }, actions }]);

  async press(selector: string, name?: string) {
    const place = await this.find(selector, name);
    await this.point(
      { type: 'pointerMove', ...place, duration: 50 },
      { type: 'pointerDown', button: 0 },
      { type: 'pause', duration: 30 },
      { type: 'pointerUp', button: 0 },
    );
  }

  async drag(from: Place, to: Place) {
    const steps = Array.from({ length: 10 }, (_, step) => (step + 1) / 10);
    await this.point(
      { type: 'pointerMove', ...from, duration: 50 },
      { type: 'pointerDown', button: 0 },
      ...steps.map(share => ({
        type: 'pointerMove' as const,
        x: Math.round(from.x + (to.x - from.x) * share),
        y: Math.round(from.y + (to.y - from.y) * share),
        duration: 40,
      })),
      { type: 'pause', duration: 200 },
      { type: 'pointerUp', button: 0 },
    );
  }

  async type(text: string) {
    const actions = [...text].flatMap(value => [
      { type: 'keyDown' as const, value },
      { type: 'keyUp' as const, value },
    ]);
    await this.browser.act([{ type: 'key', id: 'keys', actions }]);
  }
}
