// npm start: serves the page and the local service on one port.
import path from 'node:path';
import { pathToFileURL } from 'node:url';
import { buildPage, buildService } from './build.mjs';
import { install, main, ROOT } from './tools.mjs';

await main(async () => {
  await install();
  await Promise.all([buildPage(), buildService()]);
  process.env.PAGE_DIR ??= path.join(ROOT, 'build');
  const { runService } = await import(pathToFileURL(path.join(ROOT, 'build/service.mjs')).href);
  await runService(process.argv.slice(2));
});
