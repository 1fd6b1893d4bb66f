import { appendFileSync, closeSync, mkdirSync, openSync, renameSync, statSync } from 'node:fs';
import path from 'node:path';
import { app } from 'electron';

export const MAX_LOG_FILE_BYTES = 5 * 1024 * 1024;

type Level = 'INFO' | 'WARN' | 'ERROR';

/** URLs can contain session tokens in their query and hash, so these parts are never logged. */
export const loggedUrl = (url: unknown) => String(url).replace(/[?#][^]*$/, '');

/** Chromium's messages contain complete URLs. */
const withoutSecrets = (message: string) => message.replace(/\b\w+:\/\/[^\s'"]+/g, loggedUrl);

function rotateLogIfNeeded(logPath: string) {
  try {
    if (statSync(logPath).size >= MAX_LOG_FILE_BYTES) renameSync(logPath, `${logPath}.1`);
  } catch {
    // There is no log file yet, or the file can't be renamed and keeps growing.
  }
}

const describeError = (error: unknown) => (error instanceof Error && error.stack) || String(error);

function describe(value: unknown): string {
  if (typeof value === 'string') return value;
  if (value instanceof Error) return describeError(value);
  try {
    return JSON.stringify(value) ?? String(value);
  } catch {
    return String(value);
  }
}

/** Copies the host's console output to the log file. Returns a function that stops it. */
export function initFileLogger(): () => void {
  try {
    const folder = path.join(app.getPath('userData'), 'logs');
    const logPath = path.join(folder, 'orvalia.log');
    mkdirSync(folder, { recursive: true });
    rotateLogIfNeeded(logPath);
    const file = openSync(logPath, 'a');
    let offeredBytes = 0;

    // Synchronous, so that the last lines before a crash reach the file.
    const writeLine = (level: Level, message: string) => {
      const line = `[${new Date().toISOString()}] [${level}] ${message}\n`;
      offeredBytes += Buffer.byteLength(line);
      if (offeredBytes > MAX_LOG_FILE_BYTES) return;
      try {
        appendFileSync(file, line);
      } catch {
        // A full disk must not stop the music.
      }
    };

    const { log, info, warn, error } = console;
    const wrapConsole =
      (level: Level, print: typeof console.log): typeof console.log =>
      (...values) => {
        try {
          writeLine(level, values.map(describe).join(' '));
        } catch {
          // One of the values can't be converted to text.
        }
        print(...values);
      };
    console.log = wrapConsole('INFO', log);
    console.info = wrapConsole('INFO', info);
    console.warn = wrapConsole('WARN', warn);
    console.error = wrapConsole('ERROR', error);

    const onException = (reason: unknown) =>
      writeLine('ERROR', `uncaughtException: ${describeError(reason)}`);
    const onRejection = (reason: unknown) =>
      writeLine('ERROR', `unhandledRejection: ${describeError(reason)}`);
    process.on('uncaughtException', onException);
    process.on('unhandledRejection', onRejection);

    writeLine('INFO', `Log file initialized at ${logPath}`);
    return () => {
      Object.assign(console, { log, info, warn, error });
      process.off('uncaughtException', onException);
      process.off('unhandledRejection', onRejection);
      closeSync(file);
    };
  } catch (error) {
    console.error('Failed to init file logger:', error);
    return () => {};
  }
}

const PAGE_LEVELS = ['debug', 'info', 'warning', 'error'];

type PageMessage = { level: string | number; message: string; lineNumber: number; sourceId: string };

/** Installed builds only copy warnings and errors, which keeps the log small and free of user data. */
export function copyPageConsole({ level, message, lineNumber, sourceId }: PageMessage, isDev: boolean) {
  const word = typeof level === 'number' ? PAGE_LEVELS[level] : level;
  if (!isDev && (word === 'debug' || word === 'info')) return;
  console.log(
    `Renderer console [${word}] (${loggedUrl(sourceId)}:${lineNumber}): ${withoutSecrets(message)}`,
  );
}
