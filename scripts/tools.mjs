// Functions for all commands. This file can't import packages: `install` may not have run yet.
import { spawn, spawnSync } from 'node:child_process';
import { existsSync, readFileSync, statSync } from 'node:fs';
import { createRequire } from 'node:module';
import path from 'node:path';
import { fileURLToPath } from 'node:url';
import util from 'node:util';

export const ROOT = path.dirname(path.dirname(fileURLToPath(import.meta.url)));
process.chdir(ROOT);

const require = createRequire(import.meta.url);
const started = new Set();

function start(command, args, options) {
  const child = spawn(command, args, { cwd: ROOT, windowsHide: true, ...options });
  started.add(child);
  child.once('exit', () => started.delete(child));
  return child;
}

/** Runs a program, and rejects if it fails. With `quiet`, its output is returned, and only shown if it fails. */
export function run(command, args, { quiet = false, ...options } = {}) {
  return new Promise((resolve, reject) => {
    const child = start(command, args, { stdio: quiet ? ['ignore', 'pipe', 'pipe'] : 'inherit', ...options });
    let output = '';
    for (const stream of [child.stdout, child.stderr]) stream?.on('data', text => (output += text));
    child.once('error', reject);
    child.once('exit', (code, signal) => {
      if (code === 0) return resolve(output);
      const program = [path.basename(command), ...args].join(' ').slice(0, 120);
      reject(new Error(`${output}\n${program} ended with ${signal ?? code}`.trim()));
    });
  });
}

/** Runs the command of an installed package with Node itself, so that no shell is needed. */
export function tool(name, args, options) {
  const file = require.resolve(`${name}/package.json`);
  const { bin } = JSON.parse(readFileSync(file, 'utf8'));
  const script = typeof bin === 'string' ? bin : (bin[name] ?? Object.values(bin)[0]);
  return run(process.execPath, [path.join(path.dirname(file), script), ...args], options);
}

/**
 * Starts the local service, which ends with this command. Resolves to its first message: its address and the settings
 * for a page.
 */
export function startService(args = [], output = 'inherit') {
  const service = start(process.execPath, ['build/service.mjs', ...args], {
    stdio: ['ignore', output, 'inherit', 'ipc'],
  });
  return new Promise((resolve, reject) => {
    service.once('exit', () => reject(new Error('The local service did not start.')));
    service.once('message', message => {
      service.unref();
      service.channel?.unref();
      resolve(message);
    });
  });
}

/** Runs npm, if possible the one that has started this command, because that needs no shell. */
export function npm(args) {
  const file = process.env.npm_execpath;
  if (file?.endsWith('npm-cli.js')) return run(process.execPath, [file, ...args]);
  return run('npm', args, { shell: process.platform === 'win32' });
}

/** The environment overrides the .env file, as in the page's build. */
export function readSettings() {
  const file = path.join(ROOT, '.env');
  return { ...(existsSync(file) && util.parseEnv(readFileSync(file, 'utf8'))), ...process.env };
}

/** The versions that Vite requires. */
const isNodeNewEnough = ([major, minor]) =>
  major > 22 || (major === 22 && minor >= 12) || (major === 20 && minor >= 19);

/** Installs the packages if the lock file has changed since the last installation. */
export async function install() {
  if (!isNodeNewEnough(process.versions.node.split('.').map(Number)))
    throw new Error(`Orvalia needs Node 20.19, 22.12 or newer, and this is ${process.version}.`);
  const installed = path.join(ROOT, 'node_modules/.package-lock.json');
  const lock = path.join(ROOT, 'package-lock.json');
  if (existsSync(installed) && statSync(installed).mtimeMs >= statSync(lock).mtimeMs) return;
  console.log('Installing packages …');
  const args = ['ci', '--no-audit', '--no-fund', '--loglevel=error'];
  try {
    await npm(args);
  } catch (error) {
    throw new Error('The packages could not be installed. Check the network connection and try again.', {
      cause: error,
    });
  }
}

/** Stops all child processes. On Windows, `kill` would leave their own children running. */
function stopAll() {
  for (const child of started) {
    if (process.platform === 'win32') spawnSync('taskkill', ['/pid', String(child.pid), '/t', '/f']);
    else child.kill();
  }
}

/** Ends this command when npm is stopped. The shell between the two doesn't forward signals. */
function endWithNpm() {
  const { ppid } = process;
  if (process.env.npm_lifecycle_event)
    setInterval(() => process.ppid !== ppid && process.exit(), 300).unref();
}

/** Runs a command. If it fails, prints the error's message only. Leaves no process running. */
export async function main(work) {
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.once(signal, () => process.exit(130));
  process.once('exit', stopAll);
  endWithNpm();
  try {
    await work();
  } catch (error) {
    console.error(`\n${error instanceof Error ? error.message : error}`);
    process.exit(1);
  }
}
