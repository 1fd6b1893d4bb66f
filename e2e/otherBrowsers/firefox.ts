/*
 * Launches a headless Firefox with a throwaway profile and drives one tab over a WebSocket that
 * speaks WebDriver BiDi. startFirefox writes the preferences, starts the program, takes the
 * socket's address from what it prints and opens a session. The methods of the returned Browser
 * then send their commands through the ask function that connect supplies. The session has to
 * exist before the tab, and the tab's context id goes into the later commands that concern the
 * page.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { type Browser, startProgram } from './browser';

const SETTINGS = {
  'browser.aboutwelcome.enabled': false,
  'browser.shell.checkDefaultBrowser': false,
  'datareporting.policy.dataSubmissionEnabled': false,
  // Headless Firefox detects no mouse, so these settings simulate one.
  'ui.primaryPointerCapabilities': 6,
  'ui.allPointerCapabilities': 6,
};

type Answer = { id: number; type: string; result: never; error: string; message: string };

/** Opens a connection and matches each response to its request. */
async function connect(address: string) {
  const socket = new WebSocket(address);
  await new Promise((resolve, reject) => {
    socket.addEventListener('open', resolve);
    socket.addEventListener('error', () => reject(new Error(`Nobody answers at ${address}`)));
  });
  // Requests that still await an answer, by id. A message without a known id, such as an event,
  // finds no entry and is ignored.
  const waiting = new Map<number, (answer: Answer) => void>();
  socket.addEventListener('message', ({ data }) => {
    const answer = JSON.parse(String(data)) as Answer;
    waiting.get(answer.id)?.(answer);
    waiting.delete(answer.id);
  });
  let last = 0;
  const ask = async <T>(method: string, params: object = {}): Promise<T> => {
    const id = (last += 1);
    // The entry is stored before the message leaves, so an answer can't arrive unnoticed.
    const answer = new Promise<Answer>(resolve => waiting.set(id, resolve));
    socket.send(JSON.stringify({ id, method, params }));
    const { type, result, error, message } = await answer;
    if (type === 'error') throw new Error(`${method}: ${error}, ${message}`);
    return result;
  };
  return { ask, end: () => socket.close() };
}

/** Controls Firefox through WebDriver BiDi, which needs no separate driver. */
export async function startFirefox(): Promise<Browser> {
  const profile = mkdtempSync(path.join(tmpdir(), 'firefox-'));
  const lines = Object.entries(SETTINGS).map(([name, value]) => `user_pref("${name}", ${value});\n`);
  writeFileSync(path.join(profile, 'user.js'), lines.join(''));
  // Port 0 lets the system pick a free port, so the address is only known from the program's
  // output.
  const { program, place } = await startProgram(
    [
      process.env.FIREFOX_PATH ?? 'firefox',
      '--headless',
      '--no-remote',
      '--remote-debugging-port=0',
      '--profile',
      profile,
    ],
    /WebDriver BiDi listening on (ws:\S+)/,
  );
  const { ask, end } = await connect(`${place}/session`);
  await ask('session.new', { capabilities: {} });
  // Unlike the first tab, a new one has the focus.
  const { context } = await ask<{ context: string }>('browsingContext.create', { type: 'tab' });
  return {
    open: url => ask('browsingContext.navigate', { context, url, wait: 'complete' }),
    resize: (width, height) => ask('browsingContext.setViewport', { context, viewport: { width, height } }),
    // The page itself awaits the expression and turns it into JSON, so the answer is one plain
    // string. An undefined result has no JSON and arrives here as null.
    async evaluate(expression) {
      const answer = await ask<{ result?: { value?: string }; exceptionDetails?: { text: string } }>(
        'script.evaluate',
        {
          expression: `(async () => JSON.stringify(await (${expression})))()`,
          target: { context },
          awaitPromise: true,
        },
      );
      if (answer.exceptionDetails) throw new Error(answer.exceptionDetails.text);
      return JSON.parse(answer.result?.value ?? 'null');
    },
    act: actions => ask('input.performActions', { context, actions }),
    takePicture: async () =>
      (await ask<{ data: string }>('browsingContext.captureScreenshot', { context })).data,
    async close() {
      // The listener is added before the request to close, because the program could otherwise
      // exit unnoticed and the wait would never end. The profile is removed last, when Firefox no
      // longer writes to it.
      const hasEnded = new Promise(resolve => program.once('exit', resolve));
      await ask('browser.close').catch(() => {});
      end();
      await hasEnded;
      rmSync(profile, { recursive: true, force: true });
    },
  };
}
