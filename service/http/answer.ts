import type { OutgoingHttpHeaders, ServerResponse } from 'node:http';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { setTimeout as pause } from 'node:timers/promises';

/** A response. `part` returns bytes of its body, so that sound is only generated while it is sent. */
export interface Answer {
  status: number;
  headers: OutgoingHttpHeaders;
  size: number;
  part: (from: number, to: number) => Uint8Array; // `to` excluded
}

const PART_BYTES = 64 * 1024;
const PACE_MS = 50;

export function bytes(content: Uint8Array, headers: OutgoingHttpHeaders, status = 200): Answer {
  return { status, headers, size: content.length, part: (from, to) => content.subarray(from, to) };
}

export const text = (content: string, type: string, status = 200, headers: OutgoingHttpHeaders = {}) =>
  bytes(Buffer.from(content), { 'Content-Type': `${type}; charset=utf-8`, ...headers }, status);

export const html = (content: string, status = 200) =>
  text(content, 'text/html', status, { 'Cache-Control': 'no-cache' });

export async function send(response: ServerResponse, answer: Answer, bytesPerSecond = Infinity) {
  if (response.destroyed) return;
  const { status, headers, size, part } = answer;
  const isBodyless = status === 204 || status === 304;
  response.writeHead(status, isBodyless ? headers : { ...headers, 'Content-Length': size });
  if (isBodyless || response.req.method === 'HEAD') response.end();
  else if (size <= PART_BYTES && bytesPerSecond === Infinity) response.end(part(0, size));
  else await sendInParts(response, answer, bytesPerSecond);
}

async function sendInParts(response: ServerResponse, { size, part }: Answer, bytesPerSecond: number) {
  const step = Math.min(PART_BYTES, Math.max(1, Math.round((bytesPerSecond * PACE_MS) / 1000)));
  async function* parts() {
    const start = Date.now();
    for (let from = 0; from < size; from += step) {
      const wait = start + (from / bytesPerSecond) * 1000 - Date.now();
      if (wait > 0) await pause(wait);
      yield part(from, Math.min(from + step, size));
    }
  }
  // Players abort the request when the user seeks. That is no error.
  await pipeline(Readable.from(parts()), response).catch(() => response.destroy());
}
