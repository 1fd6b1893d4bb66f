// npm run dev: hot reload on port 3000; the local service answers /api and /control.
import { buildService } from './build.mjs';
import { install, main, startService, tool } from './tools.mjs';

await main(async () => {
  await install();
  await buildService();
  const { port, settings } = await startService([], 'ignore');
  // The service uses another port if 4300 is taken, so the page gets the actual address.
  await tool('vite', [], { env: { ...process.env, ...settings, SERVICE_PORT: String(port) } });
});
