// npm run dev: hot reload on port 3000; the local service answers /api and /control.
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { buildService } from './build.mjs';
import { install, main, ROOT, tool } from './tools.mjs';

await main(async () => {
  await install();
  await buildService();
  const service = fork('build/service.mjs', [], { cwd: ROOT, stdio: ['ignore', 'ignore', 'inherit', 'ipc'] });
  process.once('exit', () => service.kill());
  const [{ port, settings }] = await once(service, 'message');
  // The service may have had to take another port than the usual one: the page must ask this one.
  await tool('vite', [], { env: { ...process.env, ...settings, SERVICE_PORT: String(port) } });
});
