/*
 * Answers requests for the offline scheme from files on disk. The host picks the tracks or images
 * folder, and the path gives the file's id. For tracks, the Range header is turned into two
 * inclusive positions, which decide the status, the headers and the part that is read. The body is
 * a stream that opens the file on the first read and unscrambles tracks chunk by chunk, while
 * images go out unchanged and whole. A track's MIME type is worked out once and then kept in the
 * store's cache.
 */
import { open, stat, type FileHandle } from 'node:fs/promises';
import { protocol } from 'electron';
import { idOfTrack } from './assets';
import { isSafeId, safeJoin } from './ids';
import type { OfflineStore } from './OfflineStore';
import { xorBuffer } from './scramble';

/** Must be registered before Electron's "ready" event. */
export const offlineScheme = {
  scheme: 'orvalia-offline',
  // With `corsEnabled`, embedded pages of other origins could read the downloads.
  privileges: { standard: true, secure: true, supportFetchAPI: true, bypassCSP: true, stream: true },
};

const CHUNK_BYTES = 256 * 1024;
/**
 * Enough for the longest check below, which looks for "WAVE" in bytes 8 to 11.
 */
const SNIFFED_BYTES = 12;

const MIME_BY_EXTENSION: Record<string, string> = {
  m4a: 'audio/mp4',
  mp4: 'audio/mp4',
  mp3: 'audio/mpeg',
  aac: 'audio/aac',
  wav: 'audio/wav',
  ogg: 'audio/ogg',
  oga: 'audio/ogg',
  flac: 'audio/flac',
};

function inferMimeTypeFromUrl(fileUrl: string): string | undefined {
  if (!URL.canParse(fileUrl)) return undefined;
  // Only the path is searched, so a query doesn't matter: "/audio/t1.MP3?v=2" gives "mp3".
  const extension = /\.(\w+)$/.exec(new URL(fileUrl).pathname)?.[1]?.toLowerCase() ?? '';
  // A plain lookup would also find inherited properties, for example for the extension
  // "constructor".
  return Object.hasOwn(MIME_BY_EXTENSION, extension) ? MIME_BY_EXTENSION[extension] : undefined;
}

/**
 * Expects the unscrambled start of a file. Shorter input gives undefined, as does an unknown
 * format.
 */
export function inferMimeTypeFromData(bytes: Uint8Array): string | undefined {
  if (bytes.length < SNIFFED_BYTES) return undefined;
  // Latin-1 turns each byte into exactly one character, so positions in the text are byte offsets.
  const text = Buffer.from(bytes).toString('latin1');
  const [first = 0, second = 0] = bytes;
  // An MP3 without an ID3 tag starts with a frame header, whose first eleven bits are all set.
  if (text.startsWith('ID3') || (first === 0xff && second >= 0xe0)) return 'audio/mpeg';
  if (text.slice(4, 8) === 'ftyp') return 'audio/mp4';
  if (text.startsWith('RIFF') && text.slice(8, 12) === 'WAVE') return 'audio/wav';
  if (text.startsWith('OggS')) return 'audio/ogg';
  return undefined;
}

type Range = { start: number; end: number };

/** Returns undefined for the whole file. Both ends are inclusive. */
function parseRange(header: string | null, total: number): Range | 'unsatisfiable' | undefined {
  // A malformed header or a list of several ranges doesn't match, and then the whole file is sent.
  const [, first, last] = /^bytes=(\d*)-(\d*)$/i.exec(header?.trim() ?? '') ?? [];
  if (!first && !last) return undefined;
  // With a total of 1000, "bytes=-200" gives 800 to 999, "bytes=200-" gives 200 to 999, and
  // "bytes=200-5000" is cut to 200 to 999. A suffix longer than the file starts at 0.
  const start = first ? Number(first) : Math.max(0, total - Number(last));
  const end = first && last ? Math.min(Number(last), total - 1) : total - 1;
  // Also catches "bytes=-0", where start equals the total, and every range of an empty file.
  return start > end || start >= total ? 'unsatisfiable' : { start, end };
}

/** Reads the file while the response is consumed, so that a seek only reads what is played. */
function readRange(filePath: string, { start, end }: Range, isScrambled: boolean) {
  let file: FileHandle | undefined;
  let position = start;
  return new ReadableStream<Uint8Array>(
    {
      async pull(stream) {
        try {
          file ??= await open(filePath);
          // `end` is inclusive, hence the 1. The last chunk is shorter, so nothing after the range
          // is sent.
          const length = Math.min(CHUNK_BYTES, end + 1 - position);
          const { bytesRead, buffer } = await file.read(Buffer.allocUnsafe(length), 0, length, position);
          // The buffer isn't cleared when allocated, so the part that the read didn't fill must
          // not get out.
          const bytes = buffer.subarray(0, bytesRead);
          // The key depends on the place in the file, so `position` may only advance after this
          // line.
          if (bytesRead) stream.enqueue(isScrambled ? xorBuffer(bytes, position) : bytes);
          position += bytesRead;
          // The file stays open for the next pull. A read of zero bytes ends the stream too, in
          // case the file has become shorter than expected.
          if (bytesRead && position <= end) return;
          stream.close();
        } catch (error) {
          stream.error(error);
        }
        await file?.close();
      },
      // Runs when the reader stops early. There is no file to close if nothing has been read yet.
      cancel: () => file?.close(),
    },
    // With 0, the file is opened when the response is read, not before.
    { highWaterMark: 0 },
  );
}

function findTrackSourceUrl(store: OfflineStore, trackId: string): string | undefined {
  for (const { tracks } of store.allEntries()) {
    // The same track may be in several entries. One without a URL doesn't end the search.
    const url = tracks.find(track => idOfTrack(track) === trackId)?.file;
    if (url) return url;
  }
  return undefined;
}

async function readStart(filePath: string) {
  const file = await open(filePath);
  try {
    const { bytesRead, buffer } = await file.read(Buffer.alloc(SNIFFED_BYTES), 0, SNIFFED_BYTES, 0);
    // These bytes come from the start of the file, so the default offset of 0 is the right one.
    return xorBuffer(buffer.subarray(0, bytesRead));
  } finally {
    await file.close();
  }
}

/**
 * The URL's extension comes first because it needs no disk access. The file is only opened if that
 * gives nothing.
 */
async function getTrackMimeType(store: OfflineStore, trackId: string, filePath: string): Promise<string> {
  const known = store.trackMimeCache.get(trackId);
  if (known) return known;
  const type =
    inferMimeTypeFromUrl(findTrackSourceUrl(store, trackId) ?? '') ??
    inferMimeTypeFromData(await readStart(filePath)) ??
    'audio/mpeg';
  store.trackMimeCache.set(trackId, type);
  return type;
}

/**
 * Null stands for anything that can't be served, including folders. An empty file gives 0, so
 * callers must compare with null.
 */
async function sizeOf(filePath: string): Promise<number | null> {
  try {
    const found = await stat(filePath);
    return found.isFile() ? found.size : null;
  } catch {
    return null;
  }
}

async function answer(store: OfflineStore, request: Request): Promise<Response> {
  const { host, pathname } = new URL(request.url);
  const isTrack = host === 'tracks';
  const id = pathname.slice(1);
  // Checked before a path is built, so an id that fails never reaches the file system.
  if ((!isTrack && host !== 'images') || !isSafeId(id)) return new Response(null, { status: 403 });

  const filePath = safeJoin(isTrack ? store.tracksPath : store.imagesPath, id);
  const size = await sizeOf(filePath);
  if (size === null) return new Response(null, { status: 404 });

  const range = isTrack ? parseRange(request.headers.get('range'), size) : undefined;
  if (range === 'unsatisfiable') {
    return new Response(null, { status: 416, headers: { 'Content-Range': `bytes */${size}` } });
  }
  // For an empty file `end` is -1, which makes the content length 0. The body is then null, and
  // nothing is read.
  const { start, end } = range ?? { start: 0, end: size - 1 };
  const headers = new Headers({
    'Content-Type': isTrack ? await getTrackMimeType(store, id, filePath) : 'image/jpeg',
    'Content-Length': String(end + 1 - start),
  });
  if (isTrack) {
    headers.set('Accept-Ranges', 'bytes');
    headers.set('Cache-Control', 'no-store');
  }
  if (range) headers.set('Content-Range', `bytes ${start}-${end}/${size}`);
  const body = size ? readRange(filePath, { start, end }, isTrack) : null;
  return new Response(body, { status: range ? 206 : 200, headers });
}

/** Serves downloaded tracks and covers. */
export async function handleOfflineRequest(store: OfflineStore, request: Request): Promise<Response> {
  try {
    // Without `await`, a rejection would pass by this catch. Errors while the body is being read
    // come later and end the stream instead.
    return await answer(store, request);
  } catch (error) {
    console.error('Protocol Error:', error);
    return new Response(null, { status: 500 });
  }
}

export function registerProtocol(store: OfflineStore) {
  protocol.handle(offlineScheme.scheme, request => handleOfflineRequest(store, request));
}
