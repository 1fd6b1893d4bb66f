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
  const [{ port }] = await once(service, 'message');
  await tool('vite', [], { env: { ...process.env, SERVICE_PORT: String(port) } });
});
