/*
 * Holds the host's own URL schemes and answers requests for them. Privileges have to be registered
 * before the app is ready and handlers added after that; `answerScheme` then picks the handler by
 * the URL's scheme.
 */
import { app } from './app';

type Handler = (request: Request) => Response | Promise<Response>;
type Scheme = { scheme: string; privileges?: Record<string, boolean> };

export const schemes = new Map<string, Record<string, boolean>>();
const handlers = new Map<string, Handler>();

export const protocol = {
  registerSchemesAsPrivileged(list: readonly Scheme[]) {
    if (app.isReady())
      throw new Error('protocol.registerSchemesAsPrivileged should be called before app is ready');
    for (const { scheme, privileges = {} } of list) schemes.set(scheme, privileges);
  },
  handle(scheme: string, handler: Handler) {
    app.needsReady('a protocol handler');
    if (handlers.has(scheme)) throw new Error(`The scheme '${scheme}' has a handler already`);
    handlers.set(scheme, handler);
  },
  isProtocolHandled: (scheme: string) => handlers.has(scheme),
  unhandle: (scheme: string) => void handlers.delete(scheme),
};

/** The host's response to a page's request for `url`. */
export async function answerScheme(url: string, headers: Record<string, string> = {}) {
  const handler = handlers.get(new URL(url).protocol.replace(':', ''));
  return handler ? handler(new Request(url, { headers })) : new Response(null, { status: 404 });
}
