/*
 * Turns three DevTools protocol events into a single kind of event on the page's contents. Each
 * listener reduces its payload to a name, a text and a place, which `report` maps to a level and
 * emits.
 */
import type { Session } from './chromium';
import type { WebContents } from './webContents';

/**
 * The position here is the numeric level that gets emitted: 'warning' gives 2. A name found
 * neither here nor in NAMES, such as 'log', counts as 'info', which gives 1.
 */
const LEVELS = ['debug', 'info', 'warning', 'error'];
const NAMES: Record<string, string> = { verbose: 'debug', assert: 'error' };

/** Emits Electron's "console-message" for the page's console output, failed requests and uncaught errors. */
export function watchConsole(session: Session, contents: WebContents) {
  // `line` counts from 0 but is emitted counting from 1, so the default of -1 becomes 0 when no
  // place is known.
  const report = (name: string, message: string, sourceId = '', line = -1) => {
    const known = NAMES[name] ?? name;
    const level = LEVELS.includes(known) ? known : 'info';
    const details = { level, message, lineNumber: line + 1, sourceId, frame: contents.mainFrame };
    contents.emit('console-message', details, LEVELS.indexOf(level), message, line + 1, sourceId);
  };
  session.on('Runtime.consoleAPICalled', ({ type, args, stackTrace }) => {
    const [place] = stackTrace?.callFrames ?? [];
    const text = args.map(({ type, value, description }) =>
      type === 'object' && value === undefined && description === 'Object'
        ? '[object Object]'
        : String(value ?? description ?? value),
    );
    report(type, text.join(' '), place?.url, place?.lineNumber);
  });
  session.on('Log.entryAdded', ({ entry }) => report(entry.level, entry.text, entry.url, entry.lineNumber));
  session.on('Runtime.exceptionThrown', ({ exceptionDetails: { text, exception, url, lineNumber } }) =>
    report('error', exception?.description ? `${text} ${exception.description}` : text, url, lineNumber),
  );
}
