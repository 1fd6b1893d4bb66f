/*
 * Runs the file logger against a real temporary folder set as `userData`, then reads back what it
 * wrote. `console.log`, `warn` and `error` are mocked first, so the logger wraps the mocks and the
 * test output stays quiet. Each test has to call `start`, because `afterEach` calls the `stop`
 * that it stores.
 */
import {
  existsSync,
  mkdtempSync,
  readFileSync,
  rmSync,
  truncateSync,
  writeFileSync,
  mkdirSync,
} from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { app } from 'electron';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { copyPageConsole, initFileLogger, MAX_LOG_FILE_BYTES } from './log';

let folder: string;
let stop: () => void;
const logPath = () => path.join(folder, 'logs/orvalia.log');
const lines = () => readFileSync(logPath(), 'utf8').trimEnd().split('\n');
const start = () => (stop = initFileLogger());

beforeEach(() => {
  folder = mkdtempSync(path.join(os.tmpdir(), 'orvalia-log-'));
  // One test writes an old log file before the logger runs, so its folder must already exist.
  mkdirSync(path.dirname(logPath()));
  app.setPath('userData', folder);
  for (const name of ['log', 'warn', 'error'] as const) vi.spyOn(console, name).mockImplementation(() => {});
});
afterEach(() => {
  // Closes the file before its folder is deleted; Windows can refuse to remove open files.
  stop();
  rmSync(folder, { recursive: true, force: true });
});

it('writes all console output, with the stack of errors', () => {
  start();
  const circle: { self?: object } = {};
  // `JSON.stringify` throws on a cycle, so the logger falls back to `String`, giving `[object
  // Object]`.
  circle.self = circle;
  console.warn('a', { b: 1 }, undefined, circle, new Error('no reason lost'));
  const line = lines().find(line => line.includes('[WARN]'));
  expect(line).toMatch(
    /^\[\d{4}-\d\d-\d\dT[\d:]{8}\.\d{3}Z\] \[WARN\] a \{"b":1\} undefined \[object Object\] Error: no reason lost/,
  );
});

it.each([
  { bytes: MAX_LOG_FILE_BYTES, isMoved: true },
  { bytes: MAX_LOG_FILE_BYTES - 1, isMoved: false },
])('starts a new file if the old one has $bytes bytes: $isMoved', ({ bytes, isMoved }) => {
  writeFileSync(logPath(), '');
  // Extends the empty file to the wanted size without writing 5 MiB from here.
  truncateSync(logPath(), bytes);
  start();
  expect(existsSync(`${logPath()}.1`)).toBe(isMoved);
});

it('writes no more than the maximum size during one run', () => {
  start();
  // With its prefix this line exceeds the limit. Dropped bytes count too, so `short` is also
  // dropped and only the logger's opening line remains.
  console.log('x'.repeat(MAX_LOG_FILE_BYTES));
  console.log('short');
  expect(lines()).toHaveLength(1);
});

it('copies warnings and errors of the page, and in development all of its output', () => {
  start();
  const message = {
    message: "Refused 'https://a.example/?token=secret'",
    lineNumber: 7,
    sourceId: 'file:///a.js?token=secret#x',
  };
  copyPageConsole({ ...message, level: 'info' }, false);
  // Numbers index debug, info, warning, error: 1 is dropped as info, 3 is copied as error.
  copyPageConsole({ ...message, level: 1 }, false);
  copyPageConsole({ ...message, level: 'warning' }, false);
  copyPageConsole({ ...message, level: 3 }, false);
  copyPageConsole({ ...message, level: 'debug' }, true);
  // Even errors are copied through `console.log`, hence `[INFO]`. Lines without the marker, such
  // as the opening one, yield nothing.
  const copies = lines().flatMap(line => line.split('[INFO] Renderer console ')[1] ?? []);
  expect(copies).toEqual(
    ['warning', 'error', 'debug'].map(level => `[${level}] (file:///a.js:7): Refused 'https://a.example/'`),
  );
});
