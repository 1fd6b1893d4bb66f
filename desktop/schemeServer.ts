import { randomUUID } from 'node:crypto';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { Readable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import { answerScheme } from './scheme';

/**
 * Chromium supports range requests over HTTP only. So requests for the host's own scheme are redirected to this server,
 * which calls the host's handler. The page doesn't notice.
 */
export async function startSchemeServer() {
  const secret = `/${randomUUID()}/`;
  const server = createServer(async (request, response) => {
    if (!request.url?.startsWith(secret)) return void response.writeHead(403).end();
    const { range } = request.headers;
    try {
      const url = decodeURIComponent(request.url.slice(secret.length));
      const answer = await answerScheme(url, range === undefined ? {} : { range });
      response.writeHead(answer.status, Object.fromEntries(answer.headers));
      if (answer.body) await pipeline(Readable.fromWeb(answer.body as never), response);
      else response.end();
    } catch {
      // The page has aborted the request, or the host's stream has failed.
      response.destroy();
    }
  });
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve));
  const root = `http://127.0.0.1:${(server.address() as AddressInfo).port}${secret}`;
  return { root, addressOf: (url: string) => root + encodeURIComponent(url) };
}

export type SchemeServer = Awaited<ReturnType<typeof startSchemeServer>>;
