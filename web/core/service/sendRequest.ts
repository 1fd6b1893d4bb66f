import { AppConfig } from '../config';
import { ApiError } from './apiError';
import { trackRequest } from './network';
import { TIMEOUT_MS } from './timeouts';

type ParamValue = string | number | boolean | null | undefined;
export type Params = Record<string, ParamValue | readonly ParamValue[]>;

export type RequestDetails = {
  method: string;
  /** Relative to `AppConfig.API_URL`. */
  path: string;
  params?: Params;
  body?: unknown;
  headers?: Record<string, string>;
  signal?: AbortSignal;
  /** Uses a longer timeout, as uploads always do. */
  isLongWork?: boolean;
};

/**
 * Sends one request, without retries. Resolves to the parsed response, or throws an `ApiError`. Successful responses
 * that aren't JSON, such as "OK", resolve to undefined.
 */
export async function sendRequest({
  method,
  path,
  params,
  body,
  headers,
  signal,
  isLongWork,
}: RequestDetails) {
  const isForm = body instanceof FormData || body instanceof URLSearchParams;
  const isJson = body !== undefined && !isForm;
  const isLong = isLongWork || body instanceof FormData;
  const timeout = createTimeoutSignal(isLong ? TIMEOUT_MS.longWork : TIMEOUT_MS.request, signal);
  let response: Response;
  let text: string;
  try {
    const request = fetch(AppConfig.API_URL + path + toQuery(params), {
      method,
      headers: {
        Accept: 'application/json',
        ...(isJson && { 'Content-Type': 'application/json' }),
        ...headers,
      },
      body: isJson ? JSON.stringify(body) : isForm ? body : undefined,
      credentials: 'omit',
      // Cached responses would outlive the session. Also, browsers queue requests for the same URL if they may be
      // cached.
      cache: 'no-store',
      signal: timeout.signal,
    });
    response = await trackRequest(request, signal);
    text = await response.text();
  } catch (error) {
    // Aborted by the caller: not a failure of the service.
    if (signal?.aborted) throw error;
    throw new ApiError({ method, path });
  } finally {
    timeout.clear();
  }
  // HTML comes from a proxy or the guest network of a hotel, not from the service. So it counts as a network error,
  // whatever its status.
  if (text.trimStart().startsWith('<')) throw new ApiError({ method, path });
  const data = parseBody(text);
  if (response.ok) return data;
  throw new ApiError({ method, path, status: response.status, data, headers: response.headers });
}

/** Returns a signal that aborts after a timeout, or together with the caller's. */
function createTimeoutSignal(ms: number, signal: AbortSignal | undefined) {
  const controller = new AbortController();
  const abort = () => controller.abort(signal?.reason);
  const timer = setTimeout(abort, ms);
  // Removes the listener after the request, because the caller's signal may be used for as long as the page is open.
  signal?.addEventListener('abort', abort, { signal: controller.signal });
  if (signal?.aborted) abort();
  const clear = () => {
    clearTimeout(timer);
    controller.abort();
  };
  return { signal: controller.signal, clear };
}

function toQuery(params: Params = {}): string {
  const query = new URLSearchParams();
  for (const [name, value] of Object.entries(params)) {
    const values = Array.isArray(value) ? value : [value];
    const key = Array.isArray(value) ? `${name}[]` : name;
    for (const each of values) if (each !== undefined && each !== null) query.append(key, String(each));
  }
  return query.size > 0 ? `?${query}` : '';
}

function parseBody(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}
