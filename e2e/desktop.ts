import { test as base } from 'vitest';
import { DesktopApp, prepareDesktop, type StartOptions, type Surroundings } from './desktopApp';
import { alsoSparse } from './harness';

type Desktop = Pick<Surroundings, 'service' | 'page'> & {
  start(options?: StartOptions): Promise<DesktopApp>;
  stop(): Promise<unknown>;
};

/** Each worker has an HTTPS service. Each test starts with new data and starts its own applications. */
export const test = base.extend<{
  desktop: Desktop;
  answers: 'sparse' | undefined;
  $worker: Surroundings;
}>({
  $worker: [
    // oxlint-disable-next-line no-empty-pattern -- the test runner reads the names of the fixtures here
    async ({}, use) => {
      const surroundings = await prepareDesktop();
      await use(surroundings);
      await surroundings.stop();
    },
    { scope: 'worker' },
  ],
  answers: undefined,
  desktop: async ({ $worker, answers }, use) => {
    const { service, page } = $worker;
    await Promise.all([service.reset({ answers }), service.clearRules()]);
    const started: DesktopApp[] = [];
    await use({
      service,
      page,
      async start(options = {}) {
        const app = await DesktopApp.start($worker, options);
        started.push(app);
        return app;
      },
      async stop() {
        await Promise.all(started.map(app => app.stop()));
        const wrong = (await service.requests()).filter(({ status }) => status === 400);
        if (wrong.length) throw new Error(`The service knows no such request: ${JSON.stringify(wrong)}`);
      },
    });
  },
});

export const testAlsoSparse = alsoSparse<{ desktop: Desktop }>(test, test.extend({ answers: 'sparse' }));
