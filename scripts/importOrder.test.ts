import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterEach, expect, it } from 'vitest';
import { findImportFaults } from './importOrder.mjs';

const folder = mkdtempSync(path.join(tmpdir(), 'orvalia-imports-'));
afterEach(() => rmSync(folder, { recursive: true }));

function write(files: Record<string, string>) {
  for (const [name, code] of Object.entries(files)) {
    const file = path.join(folder, 'web', name);
    mkdirSync(path.dirname(file), { recursive: true });
    writeFileSync(file, code);
  }
}

it('finds wrong arrows, save those of types, and circles, save those of later imports', () => {
  write({
    '../src/host.ts': '',
    'texts/language.ts': '',
    'core/store.ts': `import { t } from '../texts/language';\nimport type { Page } from '../shell/Page';`,
    'core/config.ts': `export { Page } from '../shell/Page';`,
    'kit/Icon.tsx': `import { PRIMARY } from '../core/config';\nimport {\n  store,\n  type Store,\n} from '../core/store';`,
    'shell/Page.tsx': `import { start } from '../../src/host';\nconst load = () => import('./Other');`,
    'shell/Other.tsx': `import { type Part } from './Page';\nimport './Third';`,
    'shell/Third.tsx': `import { Other } from './Other';`,
    'zones/card.ts': `import type { Zone } from './zone';`,
    'zones/zone.ts': `import { type Card } from './card';`,
  });
  expect(findImportFaults(path.join(folder, 'web')).toSorted()).toEqual([
    'circle: shell/Other.tsx → shell/Third.tsx → shell/Other.tsx',
    'circle: zones/card.ts → zones/zone.ts → zones/card.ts',
    'core/config.ts → shell/Page.tsx: shell stands to the right of core',
    'kit/Icon.tsx → core/store.ts: kit takes only plain helpers from core',
    'shell/Page.tsx → ../src/host.ts: the page takes only types from there',
  ]);
});
