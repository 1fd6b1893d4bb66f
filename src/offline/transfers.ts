import { createWriteStream, existsSync, renameSync, type WriteStream } from 'node:fs';
import { rm } from 'node:fs/promises';
import { pipeline } from 'node:stream/promises';
import { setTimeout as pause } from 'node:timers/promises';
import { isHttpsUrl } from './ids';
import { createXorTransform } from './scramble';
import { isPermanentError, openRequest } from './serviceRequest';

export class DownloadError extends Error {
  constructor(
    message: string,
    /** Retrying won't help. */
    readonly isPermanent: boolean,
  ) {
    super(message);
  }
}

export const cancelled = () => new Error('Download cancelled');

export const isDiskFull = (error: unknown): boolean =>
  error instanceof Error && (('code' in error && error.code === 'ENOSPC') || isDiskFull(error.cause));

/** Running transfers by destination path. */
const transfers = new Map<string, Promise<void>>();

type FileRequest = { url: string; dest: string; isScrambled: boolean; signal: AbortSignal };

/** Resolves when the transfer has ended or the signal is aborted. */
const settled = (transfer: Promise<void>, signal: AbortSignal) =>
  new Promise<void>(resolve => {
    const end = () => {
      signal.removeEventListener('abort', end);
      resolve();
    };
    signal.addEventListener('abort', end);
    transfer.then(end, end);
  });

/**
 * If another item is already downloading the file, waits for that download. If that fails or is cancelled, downloads
 * the file itself.
 */
export async function downloadFile(file: FileRequest): Promise<void> {
  const { url, dest, signal } = file;
  for (let other = transfers.get(dest); other && !signal.aborted; other = transfers.get(dest)) {
    await settled(other, signal);
  }
  if (signal.aborted) throw cancelled();
  if (existsSync(dest)) return;
  if (!isHttpsUrl(url)) throw new DownloadError('Refusing to download from a non-HTTPS URL', true);
  const transfer = fetchFile(file).finally(() => transfers.delete(dest));
  transfers.set(dest, transfer);
  await transfer;
}

const BUSY_CODES = ['EACCES', 'EBUSY', 'EPERM'];
const MOVE_TRIES = 10;
const MOVE_PAUSE_MS = 200;

/** Renames a file. Retries, because Windows refuses while a virus scanner reads the new file. */
async function move(file: string, dest: string, signal: AbortSignal) {
  for (let left = MOVE_TRIES; ; left--) {
    try {
      return renameSync(file, dest);
    } catch (error) {
      const { code = '' } = error as NodeJS.ErrnoException;
      if (left === 1 || !BUSY_CODES.includes(code)) throw error;
    }
    await pause(MOVE_PAUSE_MS, null, { signal });
  }
}

/** Writes to a temporary file and renames it when it is complete. */
async function fetchFile({ url, dest, isScrambled, signal }: FileRequest) {
  const partial = `${dest}.tmp`;
  let output: WriteStream | undefined;
  try {
    const response = await openRequest(url, { signal, timeoutMessage: 'Download timed out' });
    const { statusCode, statusMessage } = response;
    if (statusCode !== 200) {
      response.resume();
      const message = `Server responded with ${statusCode}: ${statusMessage}`;
      throw new DownloadError(message, isPermanentError(statusCode));
    }
    output = createWriteStream(partial, { flush: true });
    if (isScrambled) await pipeline(response, createXorTransform(), output, { signal });
    else await pipeline(response, output, { signal });
    signal.throwIfAborted();
    await move(partial, dest, signal);
  } catch (error) {
    // Wait until the file is closed: the next transfer writes to the same path.
    if (output && !output.closed) await new Promise<void>(resolve => output?.once('close', resolve));
    await rm(partial, { force: true });
    throw signal.aborted ? cancelled() : error;
  }
}

/** Calls `worker` for each element, at most `limit` at a time. `worker` has to handle its errors itself. */
export async function runWithConcurrency<T>(
  list: readonly T[],
  limit: number,
  worker: (element: T, index: number) => Promise<void>,
) {
  const rest = list.entries();
  const work = async () => {
    for (const [index, element] of rest) await worker(element, index);
  };
  await Promise.all(Array.from({ length: limit }, work));
}
