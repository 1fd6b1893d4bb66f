/*
 * Runs an HTTPS server on the local machine for tests. Each request is logged first, then answered
 * by the test's own function for that URL, if there is one, or else with generated audio or a
 * cover. Other requests are recorded as reports and get an empty JSON list. Tests read and change
 * the same collections that the server uses.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { createServer } from 'node:https';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import { generate } from 'selfsigned';
import { vi } from 'vitest';

type Answer = (request: IncomingMessage, response: ServerResponse) => void;
type Reported = { method: string | undefined; path: string | undefined; body: unknown };

/**
 * Starts with "ID3", as an MP3 may, and differs for each id. For "t1" it is 16 bytes repeated 5000
 * times, so 80,000 bytes.
 */
export const soundOf = (id: string) => Buffer.from(`ID3 sound of ${id} `.repeat(5000));

/** A small HTTPS server that has a file for every track. `answers` can replace the response for a path. */
export async function startTestService() {
  // Node would otherwise refuse the self-signed certificate. It also emits a warning about this
  // setting, which the next line silences.
  vi.stubEnv('NODE_TLS_REJECT_UNAUTHORIZED', '0');
  vi.spyOn(process, 'emitWarning').mockImplementation(() => {});
  const { private: key, cert } = await generate([{ name: 'commonName', value: 'localhost' }]);
  const answers = new Map<string, Answer>();
  const requests: string[] = [];
  const reports: Reported[] = [];

  const server = createServer({ key, cert }, async (request, response) => {
    const url = request.url ?? '';
    requests.push(url);
    // The key is the exact request URL, including any query.
    const own = answers.get(url);
    if (own) return own(request, response);
    if (url.startsWith('/audio/')) return response.end(soundOf(path.basename(url, '.mp3')));
    if (url.startsWith('/covers/')) return response.end('cover');
    let body = '';
    for await (const text of request) body += text;
    // A request without a body is recorded with an empty string, which JSON.parse would reject.
    reports.push({ method: request.method, path: url, body: body && JSON.parse(body) });
    response.end('[]');
  });
  // Port 0 lets the system choose a free port, which is known only once the server is listening.
  await new Promise<void>(resolve => server.listen(0, '127.0.0.1', resolve));
  const origin = `https://localhost:${(server.address() as AddressInfo).port}`;

  return {
    origin,
    answers,
    requests,
    reports,
    options: { userId: 'u1', authToken: 'token', apiBase: `${origin}/api` },
    track: (id: string) => ({ id, title: `Title of ${id}`, file: `${origin}/audio/${id}.mp3` }),
    /** Sends only the beginning of this file. The returned function sends the rest. */
    hold(url: string) {
      const sound = soundOf(path.basename(url, '.mp3'));
      const held: ServerResponse[] = [];
      answers.set(url, (_request, response) => {
        response.write(sound.subarray(0, 1000));
        held.push(response);
      });
      return () => {
        // Removed first, so that later requests get the complete file at once.
        answers.delete(url);
        for (const response of held) response.end(sound.subarray(1000));
      };
    },
    stop() {
      // Held responses would otherwise keep their connections open, and the server wouldn't finish
      // closing.
      server.closeAllConnections();
      server.close();
    },
  };
}
