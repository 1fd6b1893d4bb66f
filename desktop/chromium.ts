import { spawn } from 'node:child_process';
import { EventEmitter } from 'node:events';
import type { Readable, Writable } from 'node:stream';
import type { CDPSession } from 'playwright-core';

/** A session of the DevTools protocol, with the browser, the page of a window, or a frame from another site. */
export type Session = Pick<CDPSession, 'send' | 'on'>;

type Reply = {
  id?: number;
  sessionId?: string;
  method: string;
  params: object;
  result: object;
  error?: { message: string };
};
type Waiting = { method: string; resolve(result: object): void; reject(error: Error): void };

const FLAGS = [
  '--remote-debugging-pipe',
  // A second connection, for test tools. Its port is written to the file DevToolsActivePort.
  '--remote-debugging-port=0',
  '--no-startup-window',
  '--no-first-run',
  '--no-default-browser-check',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-sync',
  '--disable-quic',
  // Electron's defaults. Without the first one, `file:` pages can't load modules.
  '--allow-file-access-from-files',
  '--autoplay-policy=no-user-gesture-required',
];

/** Starts Chromium and controls it through a pipe, so that it ends with this process. */
export function startChromium(file: string, args: string[]) {
  const needsNoSandbox = process.getuid?.() === 0 ? ['--no-sandbox'] : [];
  const child = spawn(file, [...FLAGS, ...needsNoSandbox, ...args], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
    // Ctrl+C must only reach the host, which then closes the windows in order.
    detached: true,
  });
  const [input, output] = [child.stdio[3] as Writable, child.stdio[4] as Readable];
  input.on('error', () => {});

  const sessions = new Map<string | undefined, EventEmitter>();
  const waiting = new Map<number, Waiting>();
  let lastId = 0;
  let rest = Buffer.alloc(0);
  output.on('data', (data: Buffer) => {
    rest = Buffer.concat([rest, data]);
    for (let end; (end = rest.indexOf(0)) >= 0; rest = rest.subarray(end + 1))
      receive(JSON.parse(rest.toString('utf8', 0, end)));
  });

  function receive({ id, sessionId, method, params, result, error }: Reply) {
    if (id === undefined) return void sessions.get(sessionId)?.emit(method, params);
    const call = waiting.get(id);
    waiting.delete(id);
    if (error) call?.reject(new Error(`${call.method}: ${error.message}`));
    else call?.resolve(result);
  }

  function session(sessionId?: string) {
    const events = new EventEmitter();
    sessions.set(sessionId, events);
    const end = {
      send: (method: string, params = {}) =>
        new Promise<object>((resolve, reject) => {
          waiting.set(++lastId, { method, resolve, reject });
          input.write(`${JSON.stringify({ id: lastId, sessionId, method, params })}\0`);
        }),
      on: (method: string, listener: (params: object) => void) => {
        events.on(method, listener);
        return end;
      },
    };
    return end as unknown as Session;
  }

  const ended = new Promise<void>(resolve => {
    child.once('exit', () => resolve());
    child.once('error', () => resolve());
  });
  return { browser: session(), session, ended, kill: () => child.kill('SIGKILL') };
}

export type Chromium = ReturnType<typeof startChromium>;

/** For requests whose result isn't needed: the window may be closed by then. */
export const ignoreErrors = (work: Promise<unknown>) => void work.catch(() => {});
