import { fromText, toText } from './clone';

// The scripts of a window run in two isolated worlds. The preload script can reach the host; the page only gets what
// the preload script exposes. The functions here are injected into the window as source text.

type Run = (...args: unknown[]) => unknown;
type Crossing =
  | { value: unknown }
  | { run: number }
  | { promise: Crossing }
  | { list: Crossing[] }
  | { record: [string, Crossing][] };

/**
 * Connects one world with the other. They exchange DOM events, which are synchronous and carry copied data. A function
 * can't be copied: it stays in its world, and the other world calls it by its number. Function 0 of the preload script
 * returns what it exposes.
 */
function joinWorlds(here: string, there: string) {
  const functions: Run[] = [];
  let answer: { value?: Crossing; error?: string } | undefined;

  const give = (value: unknown): Crossing => {
    if (typeof value === 'function') return { run: functions.push(value as Run) - 1 };
    if (value instanceof Promise) {
      const settle = (done: Run, failed: Run) =>
        void value.then(done, (error: unknown) =>
          failed(error instanceof Error ? error.message : String(error)),
        );
      return { promise: give(settle) };
    }
    if (Array.isArray(value)) return { list: value.map(give) };
    if (typeof value !== 'object' || value === null) return { value };
    return { record: Object.entries(value).map(([name, part]) => [name, give(part)]) };
  };

  const take = (crossing: Crossing): unknown => {
    if ('run' in crossing) return (...args: unknown[]) => call(crossing.run, args);
    if ('list' in crossing) return crossing.list.map(take);
    if ('record' in crossing)
      return Object.fromEntries(crossing.record.map(([name, part]) => [name, take(part)]));
    if (!('promise' in crossing)) return crossing.value;
    const settle = take(crossing.promise) as Run;
    return new Promise((done, failed) =>
      settle(done, (message: unknown) => failed(new Error(String(message)))),
    );
  };

  const say = (detail: object) => dispatchEvent(new CustomEvent(there, { detail }));

  function call(number: number, args: unknown[]) {
    answer = undefined;
    say({ number, args: args.map(give) });
    // Events are synchronous, so `answer` is set when `say` returns. Nested calls also set `answer`, but end earlier.
    const { value, error } = answer ?? ({} as NonNullable<typeof answer>);
    if (error !== undefined) throw new Error(error);
    return value && take(value);
  }

  addEventListener(here, event => {
    const { detail } = event as CustomEvent;
    if (!('number' in detail)) {
      answer = detail;
      return;
    }
    try {
      say({ value: give(functions[detail.number]?.(...detail.args.map(take))) });
    } catch (error) {
      say({ error: error instanceof Error ? error.message : String(error) });
    }
  });
  return { give, call };
}

type Listener = (event: object, ...args: unknown[]) => void;

/**
 * Runs the preload script with what Electron's sandbox offers: `require('electron')` with two members, and a small
 * `process`.
 */
function runBridgeScript(
  { give }: { give: Run },
  { toText, fromText }: { toText(value: unknown): string; fromText(text: string): unknown },
  process: object,
  script: (require: Run, process: object, module: object, exports: object) => void,
) {
  const host = globalThis as unknown as { tellHost(text: string): void; hearHost(text: string): void };
  const { tellHost } = host;
  const exposed: Record<string, unknown> = {};
  const listeners = new Map<string, Listener[]>();
  const waiting = new Map<number, (answer: { value?: unknown; error?: string }) => void>();
  let lastRequest = 0;

  host.hearHost = text => {
    const message = fromText(text) as {
      channel: string;
      args: unknown[];
      request?: number;
      value?: unknown;
      error?: string;
    };
    if (message.request === undefined)
      for (const listener of listeners.get(message.channel) ?? []) listener({}, ...message.args);
    else waiting.get(message.request)?.(message);
  };

  const on = (channel: string, listener: Listener) =>
    void listeners.set(channel, [...(listeners.get(channel) ?? []), listener]);
  const off = (channel: string, listener: Listener) =>
    void listeners.set(
      channel,
      (listeners.get(channel) ?? []).filter(other => other !== listener),
    );
  const ipcRenderer = {
    on,
    off,
    removeListener: off,
    removeAllListeners: (channel: string) => void listeners.delete(channel),
    send: (channel: string, ...args: unknown[]) => tellHost(toText({ channel, args })),
    invoke(channel: string, ...args: unknown[]) {
      const request = ++lastRequest;
      return new Promise((done, failed) => {
        waiting.set(request, ({ value, error }) => {
          waiting.delete(request);
          if (error === undefined) done(value);
          else failed(new Error(`Error invoking remote method '${channel}': ${error}`));
        });
        tellHost(toText({ channel, args, request }));
      });
    },
  };
  const contextBridge = {
    exposeInMainWorld: (name: string, value: unknown) => void (exposed[name] = value),
  };
  const require: Run = name => {
    if (name === 'electron') return { contextBridge, ipcRenderer };
    throw new Error(`module not found: ${String(name)}`);
  };

  give(() => exposed);
  try {
    const module = { exports: {} };
    script(require, process, module, module.exports);
  } catch (error) {
    const { message, stack } = error instanceof Error ? error : new Error(String(error));
    tellHost(toText({ failure: { message, stack } }));
  }
}

/** Adds everything that the preload script exposes to the page's `window`, as read-only properties. */
function exposeToPage({ call }: { call(number: number, args: unknown[]): unknown }) {
  const freeze = (value: unknown): unknown => {
    if (typeof value === 'object' && value !== null) Object.values(Object.freeze(value)).forEach(freeze);
    return value;
  };
  for (const [name, value] of Object.entries(call(0, []) ?? {}))
    Object.defineProperty(window, name, { value: freeze(value), enumerable: true });
}

/**
 * The scripts for both worlds. In embedded frames they do nothing. `secret` hides the events between them from the
 * page.
 */
export function makeWorlds(script: string, process: object, secret: string) {
  const [bridge, page] = [`bridge-${secret}`, `page-${secret}`].map(name => JSON.stringify(name));
  const inTopFrame = (code: string) => `if (window === window.top) { ${code} }`;
  return {
    bridge: inTopFrame(`(${runBridgeScript})(
      (${joinWorlds})(${bridge}, ${page}),
      { toText: ${toText}, fromText: ${fromText} },
      ${JSON.stringify(process)},
      (require, process, module, exports) => { ${script}\n })`),
    page: inTopFrame(`(${exposeToPage})((${joinWorlds})(${page}, ${bridge}))`),
  };
}
