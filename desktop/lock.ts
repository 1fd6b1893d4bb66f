import { readFileSync, rmSync, unwatchFile, watchFile, writeFileSync } from 'node:fs';
import path from 'node:path';

const KNOCK_MS = 200;

/**
 * Returns a function that releases the lock. If another process has the lock, returns undefined, and that process calls
 * its own `onSecondStart`.
 */
export function lockFolder(folder: string, onSecondStart: () => void) {
  const lock = path.join(folder, 'first-start');
  const knock = path.join(folder, 'second-start');
  try {
    writeFileSync(lock, String(process.pid), { flag: 'wx' });
  } catch {
    const owner = Number(readFileSync(lock, 'utf8'));
    if (owner !== process.pid && isRunning(owner)) {
      writeFileSync(knock, String(process.pid));
      return undefined;
    }
    writeFileSync(lock, String(process.pid));
  }
  watchFile(knock, { interval: KNOCK_MS, persistent: false }, ({ mtimeMs }) => mtimeMs && onSecondStart());
  const release = () => {
    process.off('exit', release);
    unwatchFile(knock);
    for (const file of [lock, knock]) rmSync(file, { force: true });
  };
  process.once('exit', release);
  return release;
}

function isRunning(pid: number) {
  try {
    return process.kill(pid, 0);
  } catch {
    return false;
  }
}
