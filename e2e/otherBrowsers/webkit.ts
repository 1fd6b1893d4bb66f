/*
 * Starts a virtual screen and WebKit's driver, and translates the methods of Browser into
 * WebDriver's HTTP requests. The order is fixed: the driver needs the number of the screen, and
 * the session can only be created once the driver answers. The session's id is then part of the
 * path of each command.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { createServer } from 'node:net';
import { until } from '../until';
import { type Browser, startProgram } from './browser';

/**
 * Listening on port 0 makes the system choose a free port. The address is read before the server
 * closes, because a closed server has none.
 */
async function findFreePort() {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const address = server.address();
  server.close();
  return typeof address === 'object' ? (address?.port ?? 0) : 0;
}

/** Starts WebKit, Safari's engine, on a virtual screen and controls it through WebDriver. */
export async function startWebKit(): Promise<Browser> {
  // Xvfb picks a free display itself and writes its number to descriptor 3: "99" followed by a
  // line break leads to the display ":99".
  const screen = await startProgram(
    ['Xvfb', '-displayfd', '3', '-screen', '0', '1600x1000x24', '-nolisten', 'tcp'],
    /(\d+)\n/,
  );
  const port = await findFreePort();
  const driver = spawn('WebKitWebDriver', [`--port=${port}`], {
    env: {
      ...process.env,
      DISPLAY: `:${screen.place}`,
      GDK_BACKEND: 'x11',
      LANG: 'en_US.UTF-8',
      // With a Linux sound server, WebKit starts preloaded sound too late.
      PULSE_SERVER: 'none',
    },
    stdio: 'ignore',
  });
  const ask = async <T>(method: 'GET' | 'POST' | 'DELETE', path: string, body?: object): Promise<T> => {
    const content = body && { body: JSON.stringify(body) };
    const answer = await fetch(`http://127.0.0.1:${port}${path}`, { method, ...content });
    const { value } = (await answer.json()) as { value: T & { error?: string; message?: string } };
    if (!answer.ok) throw new Error(`${method} ${path}: ${value.error}, ${value.message}`);
    return value;
  };
  // Until the driver listens, the request is rejected, and null makes the wait go on.
  await until('the driver of WebKit', () => ask('GET', '/status').catch(() => null));
  const { sessionId } = await ask<{ sessionId: string }>('POST', '/session', { capabilities: {} });
  const session = `/session/${sessionId}`;
  return {
    open: url => ask('POST', `${session}/url`, { url }),
    async resize(width, height) {
      await ask('POST', `${session}/window/rect`, { width, height });
    },
    // An asynchronous script ends when it calls the function that WebDriver passes as the last
    // argument. As args is empty, that is arguments[0].
    evaluate: expression =>
      ask('POST', `${session}/execute/async`, {
        script: `const done = arguments[0]; Promise.resolve(${expression}).then(done)`,
        args: [],
      }),
    act: actions => ask('POST', `${session}/actions`, { actions }),
    takePicture: () => ask('GET', `${session}/screenshot`),
    async close() {
      // A failure here is ignored so that both programs are still stopped.
      await ask('DELETE', session).catch(() => {});
      driver.kill();
      screen.program.kill();
    },
  };
}
