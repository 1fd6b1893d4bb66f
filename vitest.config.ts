import { readdirSync, readFileSync } from 'node:fs';
import path from 'node:path';
import { defineConfig } from 'vitest/config';
import { countries } from './scripts/countries.mjs';

type TestFile = { name: string; code: string };

const files: TestFile[] = ['web', 'service', 'src', 'scripts', 'desktop']
  .flatMap(folder =>
    readdirSync(folder, { recursive: true, encoding: 'utf8' }).map(name => path.posix.join(folder, name)),
  )
  .filter(name => /\.test\.tsx?$/.test(name))
  .map(name => ({ name, code: readFileSync(name, 'utf8') }));

/**
 * Tests whose modules can't be shared: host and session gate never stop once they are started, and requests that a test
 * leaves unanswered block the queue of `settleAll`.
 */
const needsOwnModules = ({ name, code }: TestFile) =>
  /^(src|desktop)\/|\bsettleAll\./.test(name) ||
  /\b(vi\.(mock|doMock|resetModules)|startSessionGate)\(/.test(code);
const needsPage = ({ code }: TestFile) => code.startsWith('// @vitest-environment happy-dom');

const group = (name: string, isolate: boolean, belongs: (file: TestFile) => boolean) => ({
  extends: true as const,
  test: { name, isolate, include: files.filter(belongs).map(file => file.name) },
});

export default defineConfig({
  plugins: [countries],
  test: {
    // Importing takes longer than testing, so most test files share their modules.
    projects: [
      group('own modules', true, needsOwnModules),
      group('page', false, file => !needsOwnModules(file) && needsPage(file)),
      group('plain', false, file => !needsOwnModules(file) && !needsPage(file)),
    ],
    setupFiles: 'web/core/testSetup.ts',
    // Tests take longer on a busy machine. `web/core/testSetup.ts` sets the limits of `waitFor` and `findBy…`.
    testTimeout: 60_000,
    hookTimeout: 60_000,
    expect: { poll: { timeout: 30_000 } },
    // Bundling Ant Design saves half a second per test file.
    deps: {
      optimizer: {
        client: { enabled: true, include: ['antd'] },
        ssr: { enabled: true, include: ['antd'] },
      },
    },
    restoreMocks: true,
    unstubGlobals: true,
    alias: {
      electron: path.resolve('desktop/electronApi.ts'),
      'electron-updater': path.resolve('desktop/updater.ts'),
    },
  },
});
