/*
 * Takes in the HTTP requests of the service and passes each to one of three paths: control routes,
 * logged API and file routes, or pages. Handlers return plain values or an `Answer`, or throw a
 * `Refusal`, and `answerWith` turns all of these into an `Answer`. Logged requests also pass
 * through the rules, which can replace, delay, hold or drop the response. State lives in the
 * `ServiceState` that is passed in; its `live` world can be replaced between requests.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { setTimeout as pause } from 'node:timers/promises';
import { accountRoutes, noteRequest, openAccountRoutes } from '../api/account';
import { billingRoutes, openBillingRoutes } from '../api/billing';
import { extraRoutes } from '../api/extras';
import { locationRoutes } from '../api/locations';
import { playbackRoutes } from '../api/playback';
import { playlistRoutes } from '../api/playlists';
import { scheduleRoutes } from '../api/schedules';
import { searchRoutes } from '../api/search';
import { stationRoutes } from '../api/stations';
import { trackRoutes } from '../api/tracks';
import { zoneRoutes } from '../api/zones';
import { advanceImports } from '../imports';
import { findPerson, type Person } from '../runningWorld';
import { REQUESTS } from '../requests';
import { FILES_ORIGIN } from '../world';
import { findExternalPage } from './externalPages';
import { send, text, type Answer } from './answer';
import type { SignedInRequest, OpenRequest, OpenRoutes, Routes } from './request';
import { readBody, type ReadBody } from './body';
import { controlRoutes, type ServiceState } from './control';
import { fileRoutes } from './files';
import { localSettings, servePage } from './page';
import { Refusal, refuse } from './refusal';
import { readQuery } from './requestLog';
import { makeRouter } from './routes';
import type { Rule } from './rules';
import { makeSparse } from './sparse';
import { makeStrict } from './strict';

const openRoutes: OpenRoutes = { ...openAccountRoutes, ...openBillingRoutes };
const signedInRoutes: Routes = {
  ...accountRoutes,
  ...zoneRoutes,
  ...playbackRoutes,
  ...trackRoutes,
  ...playlistRoutes,
  ...stationRoutes,
  ...scheduleRoutes,
  ...searchRoutes,
  ...locationRoutes,
  ...billingRoutes,
  ...extraRoutes,
};

type Handler = (request: OpenRequest, person: Person | undefined) => unknown;

/**
 * `refuse` never returns, so `person` is certain to be set below it. Imports are advanced before
 * the handler runs, which therefore sees their current state.
 */
const forSignedIn =
  (handler: (request: SignedInRequest) => unknown): Handler =>
  (request, person) => {
    if (!person) refuse(401, 'Sign in first: the access token is missing, unknown or expired.');
    advanceImports(request.live);
    noteRequest({ ...request, ...person });
    return handler({ ...request, ...person });
  };

/** Finds API endpoints and files. Their requests are logged, and rules can change their responses. */
const findHandler = makeRouter<Handler>({
  ...strictly(openRoutes, handler => handler),
  ...strictly(signedInRoutes, forSignedIn),
  ...fileRoutes,
});
/**
 * Holds the file routes alone, to tell files from API endpoints when headers are chosen.
 */
const findFile = makeRouter(fileRoutes);
const findControl = makeRouter(controlRoutes);

function strictly<A>(
  routes: Record<string, (request: A) => unknown>,
  map: (handler: (request: A) => unknown) => Handler,
) {
  return Object.fromEntries(
    Object.entries(routes).map(([key, handler]) => {
      // Built once per route when the module loads. `check` runs before the handler and thus
      // before the sign-in test of `forSignedIn`, so an error that it throws comes before the 401.
      const check = makeStrict(key, REQUESTS[key] ?? {});
      const answer = map(handler);
      const answerPoorly = makeSparse(key, answer);
      const checked: Handler = (request, person) => {
        check(request);
        return request.live.answers === 'sparse' ? answerPoorly(request, person) : answer(request, person);
      };
      return [key.replace(' ', ' /api'), checked];
    }),
  );
}

/**
 * The lookahead keeps the slash: "/api/zones" becomes "/zones", while "/apis" stays as it is.
 */
const withoutApi = (path: string) => path.replace(/^\/api(?=\/)/, '');

const EVERY_ORIGIN = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Expose-Headers': 'Retry-After',
};
/**
 * Browsers ask for this before cross-origin requests with such methods or headers. A new custom
 * header of the page has to be listed here, or the browser blocks the request. The result may be
 * cached for 600 seconds.
 */
const PREFLIGHT = {
  'Access-Control-Allow-Methods': 'GET, POST, PUT, PATCH, DELETE',
  'Access-Control-Allow-Headers': 'Authorization, Content-Type, X-App-Platform, X-App-Version, X-Platform',
  'Access-Control-Max-Age': '600',
};

interface ServiceAddress {
  origin: string; // of page and API
  filesOrigin: string; // of sound, covers and the sign-in form
  pageDir: string;
}

/** Handles all requests of a running service. */
export function makeService(service: ServiceState, address: () => ServiceAddress) {
  // Replaces the origin in the finished JSON text, which reaches nested values too. `address` is
  // called for each response, so nothing here keeps an old origin. Null and undefined both become
  // `{}`.
  const json = (value: unknown, status = 200) => {
    const content = JSON.stringify(value ?? {}).replaceAll(FILES_ORIGIN, address().filesOrigin);
    return text(content, 'application/json', status, { 'Cache-Control': 'no-store' });
  };

  /** A `Refusal` becomes a response with its status. Any other error is a bug in this service. */
  const answerWith = async (work: () => unknown): Promise<Answer> => {
    try {
      // The `await` keeps a rejected promise inside this `try`; without it, a `Refusal` from an
      // async handler would escape.
      const result = await work();
      return isAnswer(result) ? result : json(result);
    } catch (error) {
      if (error instanceof Refusal) return json(error.body, error.status);
      console.error(error);
      return json({ message: 'The local service failed; its output says where.' }, 500);
    }
  };

  // `live` defaults to the world at the time of the call. `answerLogged` passes the one it noted
  // on arrival instead.
  const makeRequest = (
    { headers }: IncomingMessage,
    { searchParams }: URL,
    read: ReadBody,
    param: OpenRequest['param'],
    live = service.live,
  ): OpenRequest => ({
    ...read,
    headers,
    query: searchParams,
    param,
    live,
    world: live.world,
    now: live.now(),
  });

  // Logs the request before reading its body, so that an entry exists even if the client
  // disconnects midway. Its status stays 0 until `finish` runs.
  const answerLogged = async (request: IncomingMessage, response: ServerResponse, url: URL) => {
    const isFile = !url.pathname.startsWith('/api/');
    // A HEAD request for a file is routed, logged and matched with rules as GET.
    const method = isFile && request.method === 'HEAD' ? 'GET' : (request.method ?? '');
    const path = withoutApi(url.pathname);
    const { live } = service; // a reset may replace `service.live` while the request arrives
    const person = findPerson(live.world, live.sessions.userOf(readBearer(request)));
    const entry = service.log.add({
      method,
      path,
      query: readQuery(url.searchParams),
      headers: request.headers,
      user: person && (person.account.seed ?? person.me.id),
    });
    // A refused body is kept as a value instead of being thrown, so that a rule can still answer
    // the request. `work` throws it later, after the 404 for an unknown route.
    const read = await readBody(request).catch((error: unknown) => {
      if (error instanceof Refusal) return error;
      throw error; // the client has closed the connection
    });
    if (!(read instanceof Refusal)) entry.body = read.body;
    const found = findHandler(method, url.pathname);
    const work = () => {
      if (!found) return refuse(404, `The service has no ${method} ${path}.`);
      if (read instanceof Refusal) throw read;
      return found.handler(makeRequest(request, url, read, found.param, live), person);
    };

    // `take` uses up one of the rule's `times`, so it must be called once per request. Without a
    // route, the path itself serves as the pattern, which lets rules answer addresses that no
    // route has.
    const rule = service.rules.take(method, path, withoutApi(found?.pattern ?? url.pathname));
    // If the rule supplies a response, `work` is never called and the world stays unchanged by the
    // handler.
    const answer = (rule && ruledAnswer(rule)) ?? (await answerWith(work));
    // A dropped request leaves here before its status is set, so the log keeps 0. The rule's
    // headers are spread last and replace those of the answer with the same spelling.
    const finish = async () => {
      if (rule?.drop) return void request.socket.destroy();
      entry.status = answer.status;
      await send(
        response,
        { ...answer, headers: { ...answer.headers, ...rule?.headers } },
        rule?.bytesPerSecond,
      );
    };
    // The delay comes before the hold: a release during the delay doesn't include this response.
    // Once it is held, this function ends while the response is still open.
    if (rule?.delayMs) await pause(rule.delayMs);
    if (rule?.hold) service.rules.hold(rule.hold, finish);
    else await finish();
  };

  // These requests are neither logged nor subject to rules, so a rule can't block the controls.
  // The body is read inside `answerWith`, which turns its refusal into a response too.
  const answerControl = (request: IncomingMessage, url: URL) =>
    answerWith(async () => {
      const { method = '' } = request;
      const found =
        findControl(method, url.pathname) ?? refuse(404, `There is no ${method} ${url.pathname}.`);
      return found.handler(service, makeRequest(request, url, await readBody(request), found.param));
    });

  const answerPage = async (request: IncomingMessage, url: URL) => {
    const { origin, filesOrigin, pageDir } = address();
    // Compares host names without ports. External pages are looked up first on the files host;
    // anything else falls through to the built page.
    const isFilesHost = url.hostname === new URL(filesOrigin).hostname;
    const found = isFilesHost ? findExternalPage(request.method ?? '', url.pathname) : undefined;
    if (found) {
      return answerWith(async () =>
        found.handler(makeRequest(request, url, await readBody(request), found.param), origin),
      );
    }
    const settings = localSettings(origin, filesOrigin);
    return servePage(pageDir, url.pathname, request.headers.accept ?? '', settings);
  };

  // The shared headers are set before any branch can send the response, since they can't be added
  // afterwards.
  return async (request: IncomingMessage, response: ServerResponse) => {
    for (const [name, value] of Object.entries(EVERY_ORIGIN)) response.setHeader(name, value);
    const url = readAddress(request);
    if (service.live.answers === 'sparse') {
      if (request.method === 'HEAD') return void response.writeHead(405).end();
      // Imitates servers that send `Cross-Origin-Resource-Policy` with everything except images and sounds.
      if (!findFile('GET', url?.pathname ?? ''))
        response.setHeader('Cross-Origin-Resource-Policy', 'same-origin');
    }
    // The order matters. Preflights are answered without a route or log entry. All other "/api/"
    // paths go to `answerLogged`, even unknown ones, so they are logged and open to rules. Asking
    // for "GET" lets HEAD requests for files through as well.
    if (request.method === 'OPTIONS') response.writeHead(204, PREFLIGHT).end();
    else if (!url) await send(response, text('This is no valid address.', 'text/plain', 400));
    else if (url.pathname.startsWith('/control/')) await send(response, await answerControl(request, url));
    else if (url.pathname.startsWith('/api/') || findHandler('GET', url.pathname))
      await answerLogged(request, response, url);
    else await send(response, await answerPage(request, url));
  };
}

/**
 * A function can't come from JSON data, so `part` tells a finished answer from a plain value that
 * still has to be serialized.
 */
const isAnswer = (value: unknown): value is Answer =>
  typeof value === 'object' && value !== null && 'part' in value && typeof value.part === 'function';

/** Returns the response that the rule defines, or undefined if the rule keeps the service's own response. */
function ruledAnswer({ status, body, drop }: Rule) {
  // A rule with just a delay, a hold, headers or a speed limit ends here and keeps the service's
  // own response. With `drop`, the content built below is never sent, but its presence stops the
  // handler from running.
  if (status === undefined && body === undefined && !drop) return undefined;
  const content = typeof body === 'string' ? body : JSON.stringify(body ?? {});
  return text(content, 'application/json', status);
}

const readBearer = ({ headers }: IncomingMessage) => headers.authorization?.replace(/^Bearer /, '') ?? '';

/**
 * `request.url` usually holds just the path, so the host header completes it. Checking first
 * avoids the exception that `new URL` throws for a malformed host; the caller answers undefined
 * with a 400.
 */
function readAddress({ url, headers }: IncomingMessage) {
  const address = `http://${headers.host ?? 'localhost'}${url ?? '/'}`;
  return URL.canParse(address) ? new URL(address) : undefined;
}
